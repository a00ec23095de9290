/*
 * Pins down the price tiers and quantity bounds of a product, using small records that override a
 * common base. Numbers appear as text in places, since records may carry them either way.
 */
import { expect, test } from 'vitest'
import type { Product } from '@/types/product/product'
import { isSoldOut, leastQuantity, quantityLimit } from './bounds'
import { hasTiers, listedPrice, priceAt } from './tiers'

const product = (fields: object) => ({ id: 1, price: 20.1, nprice: '22', stock: 30, ...fields }) as unknown as Product
const bulk = [
  { quantity: 10, reduce: 0.5 },
  { quantity: 20, reduce: 1 },
]

test('a tier counts from its quantity on, the last one reached before all others', () => {
  const discounted = product({ bulkable: true, bulk })
  // From 20.1 the tier at 10 takes off 0.5 and the tier at 20 takes off 1; 9 reaches neither.
  expect([9, 10, '19', 20, 25].map((quantity) => priceAt(discounted, 'price', quantity))).toEqual([20.1, 19.6, 19.6, 19.1, 19.1])
  // The order of the list must not matter with several tiers reached: here the one for 10 stands
  // last and gives 22 - 0.5.
  expect(priceAt(product({ bulkable: true, bulk: [...bulk].reverse() }), 'nprice', 25)).toBe(21.5)
  expect(listedPrice(product({ bulkable: true, bulk, stock: 12 }), 'price')).toBe(19.6)
})

test('promotions that are switched off, empty or missing change nothing', () => {
  for (const fields of [{ bulkable: false, bulk }, { bulkable: true, bulk: null }, { freefillable: true, freefill: [] }, {}]) {
    expect([hasTiers(product(fields)), listedPrice(product(fields), 'price')]).toEqual([false, 20.1])
  }
})

// Each row gives the fields, the largest quantity, its message, the least quantity and whether it
// is sold out. Stock 9 with a minimum of 10 counts as sold out.
test.each([
  [{ stock: 30, maxquantity: 0 }, 30, '库存不足', 1, false],
  [{ stock: 3, maxquantity: 5 }, 3, '库存不足', 1, false],
  [{ stock: '30', maxquantity: '5', minquantity: '2' }, 5, '已达到最大限购量', 2, false],
  [{ stock: 0, maxquantity: 5 }, 0, '库存不足', 1, true],
  [{ stock: 9, minquantity: 10 }, 9, '库存不足', 10, true],
  [{ stock: null }, 0, '库存不足', 1, true],
])('%j: bounds and what they say', (fields, most, message, least, soldOut) => {
  const limited = product(fields)
  expect([quantityLimit(limited), leastQuantity(limited), isSoldOut(limited)]).toEqual([{ most, message }, least, soldOut])
})
