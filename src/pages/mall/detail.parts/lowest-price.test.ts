/*
 * Runs a table of offers through `lowestPrice` at a price of 20, where the last step of each list
 * is the one that counts.
 */
import { expect, test } from 'vitest'
import type { Product } from '@/types/product/product'
import { lowestPrice } from './lowest-price'

const bulk = (quantity: number, reduce: number) => ({
  bulkable: true,
  bulk: [
    { quantity: 1, reduce: 0.5 },
    { quantity, reduce },
  ],
})
const gift = (quantity: number, freequantity: number) => ({
  freefillable: true,
  freefill: [
    { quantity: 2, freequantity: 1 },
    { quantity, freequantity },
  ],
})

// Five paid and one free give 20 × 5/6 = 16.67; with 2 off first it is 18 × 5/6 = 15.
test.each([
  ['no offers', {}, 0],
  ['a discount', bulk(10, 2), 18],
  ['a gift', gift(5, 1), 16.67],
  ['both, the discount first', { ...bulk(4, 2), ...gift(5, 1) }, 15],
  ['both, the gift first', { ...bulk(30, 2), ...gift(5, 1) }, 15],
  ['a discount without steps', { bulkable: true, bulk: null }, 0],
  ['steps that do not count', { ...bulk(10, 2), bulkable: false }, 0],
])('%s', (_name, offers, price) => expect(lowestPrice({ price: 20, ...offers } as unknown as Product)).toBe(price))
