/*
 * Sets the rounding helpers side by side, since they treat halves, negative numbers and missing
 * values differently.
 */
import { expect, test } from 'vitest'
import { $m, $parseFloat, $round, $splitPrice, roundText, truncate } from './number'

test.each([
  [5, '5.0'],
  [5.5, 5.5],
  [5.256, 5.26],
  ['12.30', 12.3],
  [-0.001, '0.0'],
  [undefined, '0.0'],
  ['面议', '0.0'],
])('the amount %s is shown as %s', (amount, shown) => {
  expect($m(amount)).toBe(shown)
})

test('numbers are rounded and cut as each service promises', () => {
  // 1.005 * 100 is held as slightly less than 100.5 and gives 1; -12.5 rounds upward to -12.
  expect([$round(1.005, 2), $round(-0.125, 2), $round(0.125, 2)]).toEqual([1, -0.12, 0.13])
  expect([$splitPrice(12), $splitPrice(0.5), $splitPrice(12.05)]).toEqual([['12'], ['0', '5'], ['12', '05']])
  expect([roundText(1.005), roundText(5), roundText(-1.2345, 3)]).toEqual(['1.01', '5.00', '-1.234'])
  // Cutting goes downward, so -12.5 becomes -13; zero decimals are out of range and leave the
  // number alone.
  expect([truncate(-1.25, 1), truncate(1.29, 1), truncate(1.29, 0)]).toEqual([-1.3, 1.2, 1.29])
  expect([$parseFloat('3.14159元', 2), $parseFloat('元')]).toEqual([3.14, 0])
})
