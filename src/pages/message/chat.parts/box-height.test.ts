/*
 * Checks the height at the edges of a line, for empty text and at the cap.
 */
import { expect, test } from 'vitest'
import { boxHeight } from './box-height'

// Eleven full-width commas count in both terms, 11/17 + 11/31, just over one line.
test.each([
  ['', 0, 80],
  ['花', 17, 80],
  ['花', 18, 120],
  ['a', 31, 80],
  ['a', 32, 120],
  ['，', 11, 120],
  ['花', 200, 360],
])('"%s" %i times takes %i rpx', (character, times, height) => expect(boxHeight(character.repeat(times))).toBe(height))
