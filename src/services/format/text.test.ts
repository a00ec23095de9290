/*
 * Checks cutting and masking of texts by what a reader sees as characters, and the validators by
 * lists of good and bad input.
 */
import { expect, test } from 'vitest'
import { $maskPhone, $stringLast, $substring } from './text'
import { $checkBankNum, $checkIdNum, $checkMoney, $checkNum, $checkPhone } from './validate'

test('texts are cut and phone numbers masked', () => {
  expect([$substring('红玫瑰', 3), $substring('红玫瑰花', 3), $substring('红玫瑰花', 2, ''), $substring(null, 2)]).toEqual([
    '红玫瑰',
    '红玫瑰...',
    '红玫',
    '',
  ])
  // Masking needs at least eleven digits in a row: three kept, four or more hidden, four kept.
  // "0871-1234" has no such run and stays.
  expect([$maskPhone(13800000001), $maskPhone('电话 13800000001 王'), $maskPhone('0871-1234'), $maskPhone('')]).toEqual([
    '138***0001',
    '电话 138***0001 王',
    '0871-1234',
    '',
  ])
})

test.each(['🌹', '👍🏽', '👨‍👩‍👧', '🇨🇳', '❤️', '1️⃣', '𠮷'])('no cut falls into %s', (sign) => {
  // The text counts three characters however many code units the sign takes, so a limit of 2 cuts
  // between the signs and 3 keeps it whole.
  const text = `花${sign}${sign}`
  expect([$substring(text, 2), $substring(text, 3), $stringLast(text, 1)]).toEqual([`花${sign}...`, text, sign])
})

test.each([
  [$checkNum, ['0', 12], ['', '1.0', '12a', null]],
  [$checkPhone, ['13800000001', 19912345678], ['12800000001', '138000000011', ' 13800000001']],
  [$checkIdNum, ['53010219900307123x'], ['530102199013071234', '53010218990307123X', '5301021990030712']],
  [$checkBankNum, ['6222000000000000', '6222000000000000123'], ['0222000000000000', '62220000000000001']],
  [$checkMoney, ['12', '0.5', 12.25], ['12.', '.5', '1.234', '-1', '']],
])('%o accepts only what it should', (check, good, bad) => {
  // Comparing the wrongly judged values with an empty list makes a failure name them.
  expect(good.filter((value) => !check(value))).toEqual([])
  expect(bad.filter((value) => check(value))).toEqual([])
})
