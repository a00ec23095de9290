/*
 * Checks that amounts given as numbers or text are calculated in decimals.
 */
import { expect, test } from 'vitest'
import { addMoney, formatMoney, multiplyMoney, subtractMoney } from './money'

test('money is exact to the cent', () => {
  expect(addMoney(0.1, 0.2, '19.9', null)).toBe(20.2)
  expect(multiplyMoney('1.005', 1)).toBe(1.01)
  // The exact product is 50.745, and the half cent goes up.
  expect(multiplyMoney(19.9, 3, 0.85)).toBe(50.75)
  expect(subtractMoney(10, 9.99, 'no number')).toBe(0.01)
  expect(formatMoney(1234.5)).toBe('1234.50')
})
