/*
 * Pins down the texts for the time left at the borders between days, hours, minutes and seconds,
 * and the rounding of that time.
 */
import { expect, test } from 'vitest'
import { expiresSoon, remainingText, secondsUntil } from './remaining'

test.each([
  [90_061, '1天1小时'],
  [86_400, '24小时0分'],
  [3600, '60分0秒'],
  [61, '1分1秒'],
  [60, '60秒'],
  [1, '1秒'],
  [0, '已过期'],
  [-5, '已过期'],
])('%d s read as %s', (seconds, text) => {
  expect(remainingText(seconds)).toBe(text)
})

test('a moment is measured in whole seconds; none gives none', () => {
  const end = { timestamp: 1000, date: '' }
  // 1000 s less 900.5 s leaves 99.5, rounded down to 99.
  expect(secondsUntil(end, 900_500)).toBe(99)
  expect(secondsUntil({ timestamp: 0, date: '' }, 0)).toBeUndefined()
  expect(secondsUntil(null, 0)).toBeUndefined()
  expect([86_401, 86_400, -1].map(expiresSoon)).toEqual([false, true, true])
})
