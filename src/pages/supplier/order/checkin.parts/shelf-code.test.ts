/*
 * Checks shelf codes against order marks. Single marks compare as text, so "012" is not "12";
 * ranges compare as numbers, so "012" lies within 10~15.
 */
import { expect, test } from 'vitest'
import { matchesMark } from './shelf-code'

test.each([
  ['W1A12', '12', true],
  ['W1A12', '12-2', true],
  ['W1A12', '10~15', true],
  ['W1A15', '10~15', true],
  ['W1A16', '10~15', false],
  ['W1A12', '120', false],
  ['W1A012', '12', false],
  ['W1A012', '10~15', true],
  ['xw2bc7y', '7', true],
  ['W12A3', '3', false],
  ['W1A12', '12~10', false],
  ['W1A12', '', false],
])('%s at the mark "%s": %s', (code, mark, matches) => expect(matchesMark(code, mark)).toBe(matches))
