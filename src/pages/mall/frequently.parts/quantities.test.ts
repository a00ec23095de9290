/*
 * Puts products through adding, subtracting and typing, and checks both the message returned and
 * the quantity written onto the item. `item` gives a product that can be bought, and each case
 * changes only what it is about.
 */
import { expect, test } from 'vitest'
import type { FrequentProduct } from '@/types/purchase-list/frequent.api'
import { add, checkTyped, subtract, totalsOf } from './quantities'

const item = (more: Partial<FrequentProduct>) =>
  ({
    id: 1,
    price: 0.1,
    nprice: 0.2,
    stock: 30,
    minquantity: 5,
    weight: 0.7,
    is_saling: true,
    supliertrade: true,
    quantity: '',
    ...more,
  }) as FrequentProduct

// Adding to an empty field starts at the minimum of 5 and subtracting from 5 empties it. A typed 2
// stays, although it is below that minimum.
test.each([
  [add, {}, 5, undefined],
  [add, { stock: 0 }, '', '库存不足'],
  [add, { quantity: 8, maxquantity: 8 }, 8, '该商品限购8'],
  [subtract, { quantity: 5 }, '', undefined],
  [checkTyped, { quantity: '99' }, 30, '库存不足'],
  [checkTyped, { quantity: '2' }, 2, undefined],
  [checkTyped, { quantity: '-2' }, '', undefined],
])('%o of %j gives %j', (step, given, quantity, message) => {
  const changed = item(given)
  expect([step(changed), changed.quantity]).toEqual([message, quantity])
})

test('only what can be bought counts, at the prices of the buyer', () => {
  const items = [
    item({ quantity: '3' }),
    item({ quantity: 5, stock: 0 }),
    item({ quantity: 5, is_saling: false }),
    item({ quantity: 5, supliertrade: false }),
    item({}),
  ]
  // In plain floating point 3 × 0.1 would be 0.30000000000000004.
  expect(totalsOf(items, true)).toEqual({ order: [{ product_id: 1, quantity: 3 }], bundles: 3, weight: 2.1, money: 0.3 })
  expect(totalsOf(items, false).money).toBe(0.6)
})
