/*
 * Checks which slot an hour belongs to, which start or end the countdown runs to, and the saving
 * and progress figures of a flash sale.
 */
import { expect, test } from 'vitest'
import { figuresOf, nextMoment, slotAt } from './slots'

test('the slot of an hour', () => {
  expect([0, 11, 12, 16, 17, 22, 23].map(slotAt)).toEqual(['first', 'first', 'second', 'second', 'third', 'third', 'first'])
})

// At 13 the last end is no longer ahead, and an unknown start compares as NaN, so nothing is
// found.
test.each([
  [10, 'secondSt'],
  [12, 'secondEt'],
  [13, undefined],
])('at %s the countdown runs to %s', (now, moment) => {
  expect(nextMoment({ firstSt: 8, firstEt: 9, secondSt: 12, secondEt: 13, thirdSt: undefined }, now * 1000)).toBe(moment)
})

// 29 sold of 100 must give 29: multiplying before dividing avoids 0.29 × 100, which floors to 28.
test.each([
  [{ product_price: 12, price: 10, stock: 30, hotsaleinfo: { quantity: 10 } }, '2.0', 25, 40],
  [{ product_price: 10, price: 10, stock: 71, hotsaleinfo: { quantity: 29 } }, 0, 29, 100],
  [{ price: 10, stock: 0 }, 0, 0, 0],
])('%o', (sale, saveprice, percent, total) => expect(figuresOf(sale)).toMatchObject({ saveprice, percent, total }))
