/*
 * Checks the tidying of typed amounts, including 1.005, which must round up to 1.01.
 */
import { expect, test } from 'vitest'
import { normalised } from './amount'

test.each([
  ['100', '100'],
  ['12.', '12'],
  ['12.5', '12.5'],
  ['12.50', '12.50'],
  ['3.456', '3.46'],
  ['1.005', '1.01'],
  ['.', '0'],
])('%s becomes %s', (typed, amount) => expect(normalised(typed)).toBe(amount))
