/*
 * Covers how names are cut with and without a brand, how the sign follows dprice, and how a
 * column's order turns. The brand "A+(" checks that regular expression characters are taken
 * literally.
 */
import { expect, test } from 'vitest'
import { nextOrder, rateText, shortName } from './quote'

test.each([
  ['多头橙色芭比玫瑰', '', '多头橙色芭比...'],
  ['雪山(云秀牌)', '云秀', '雪山'],
  ['蜜桃雪山玫瑰(A+(牌)', 'A+(', '蜜桃雪山...'],
])('%s of the brand "%s"', (name, brand, shown) => expect(shortName({ name, brand })).toBe(shown))

test.each([
  [1, 5, '+5%'],
  [-1, -5, '-5%'],
  [-1, 5, '-5%'],
  [0, 0, '0%'],
])('a change of %s at a rate of %s', (dprice, rateprice, text) => expect(rateText({ price: 20, dprice, rateprice })).toBe(text))

test('an order, its reverse, none', () => {
  expect(['', 'tprice', '-tprice', 'rateprice'].map((order) => nextOrder(order, 'tprice'))).toEqual(['tprice', '-tprice', '', ''])
})
