/*
 * Checks padding and limits: 26 hours wrap to 02 within a day, negative and NaN spans give zeros.
 */
import { expect, test } from 'vitest'
import { clockParts } from './clock-parts'

test.each([
  [3_903_999, false, '01:05:03'],
  [100 * 3_600_000, false, '100:00:00'],
  [26 * 3_600_000, true, '02:00:00'],
  [-5000, false, '00:00:00'],
  [NaN, false, '00:00:00'],
])('%s ms, within a day: %s', (ms, withinDay, text) => expect(clockParts(ms, withinDay).join(':')).toBe(text))
