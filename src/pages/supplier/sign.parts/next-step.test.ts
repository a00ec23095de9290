/*
 * Checks that a sign-out later than the sign-in calls for a new sign-in, unless it was made just
 * now; equal times do not.
 */
import { expect, test } from 'vitest'
import { nextStep } from './next-step'

test.each([
  ['', '09:00', false, '签到'],
  ['08:30', '', false, '签退'],
  ['08:30', '09:00', false, '签到'],
  ['08:30', '08:30', false, '签退'],
  ['08:30', '09:00', true, '签退'],
])('in at "%s", out at "%s", just now %s: %s', (signtime, sigouttime, finished, step) =>
  expect(nextStep(signtime, sigouttime, finished)).toBe(step),
)
