/*
 * Checks that tiers stay joined, that faulty ranges are named and that the default entry stays
 * last.
 */
import { expect, test } from 'vitest'
import type { RuleEntry } from '@/types/zone/rule.api'
import { DEFAULT_ENTRY, rangeFaults, withChange, withEntries, withTier } from './tiers'

const tiersOf = (text: string) =>
  text.split(' ').map((range, key) => ({ min: range.split('~')[0]!, max: range.split('~')[1]!, exp: '', key }))

// 1.5 and 1.50 meet because bounds are compared as numbers. The bound x parses to NaN, which is
// never greater, so it yields no fault.
test.each([
  ['0~10 10~', []],
  ['0~10 12~20', ['0~10和12~20不连贯']],
  ['0~8 10~5', ['10~5设置错误', '0~8和10~5不连贯']],
  ['1.5~1.2', ['1.5~1.2设置错误']],
  ['~1.5 1.50~9', []],
  ['0~ 0~9', ['0~和0~9不连贯']],
  ['x~5', []],
])('the tiers %s have the faults %j', (tiers, faults) => {
  expect(rangeFaults(tiersOf(tiers))).toEqual(faults)
})

test('a tier begins where the one before ends, and follows it', () => {
  const tiers = withTier(withTier(tiersOf('0~10')))
  expect(tiers[1]!.min).toBe('10')
  // Both tiers may be added within one millisecond, and their keys must still differ.
  expect(new Set(tiers.map(({ key }) => key)).size).toBe(3)
  expect(withChange(tiers, 0, { max: '12' }).map(({ min }) => min)).toEqual(['0', '12', ''])
})

test('new entries go before the default, and none twice', () => {
  const entry = (id: number): RuleEntry => ({ model: 'Classify', id, key: `Classify:${id}`, text: '' })
  expect(withEntries([entry(1), DEFAULT_ENTRY], [entry(2), entry(1), entry(3)]).map(({ id }) => id)).toEqual([1, 2, 3, 0])
})
