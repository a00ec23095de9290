/*
 * Checks the rules for buying together: the tier price, the quantity that can be bought and the
 * hours of sale. `product` supplies a stock of 50, a minimum of 5 and a price of 10, and each test
 * overrides only what it needs.
 */
import { expect, test } from 'vitest'
import type { CollectProduct } from '@/types/collect/collect'
import { bulkprice, closedText, fitQuantity } from './quantity'

const product = (fields: Partial<CollectProduct>): CollectProduct => ({
  id: 1,
  name: '',
  stock: 50,
  minquantity: 5,
  sellprice: 10,
  ...fields,
})
const tiers = [
  { quantity: 10, price: 9 },
  { quantity: 20, price: 8 },
]

test('the last tier that is reached, as they are listed, sets the price', () => {
  expect([5, 10, 19, 20].map((quantity) => bulkprice(product({ bulkset: tiers }), quantity))).toEqual(['10.00', '9.00', '9.00', '8.00'])
  // At 25 both tiers are reached; reversed, the tier for 10 comes last, so 9.00 wins over the
  // lower 8.00.
  expect(bulkprice(product({ bulkset: [...tiers].reverse() }), 25)).toBe('9.00')
})

test('a quantity is brought between the least that is sold and the stock', () => {
  expect([0, 2, 7, 80].map((quantity) => fitQuantity(product({}), quantity))).toEqual([5, 5, 7, 50])
  expect(fitQuantity(product({ stock: 3 }), 3)).toBe(0)
})

test.each([
  ['07:59', '即将开始'],
  ['08:00', ''],
  ['18:30', ''],
  ['18:31', '该集采已经结束了'],
])('at %s: "%s"', (time, text) => {
  const now = new Date(`2026/03/02 ${time}:00`)
  expect(closedText(product({ starttime: '08:00', endtime: '18:30:00' }), now)).toBe(text)
  // An unreadable time becomes NaN, and comparisons with NaN are false, so neither bound closes
  // the sale.
  expect(closedText(product({ starttime: '早上', endtime: undefined }), now)).toBe('')
})

test('a window from the evening to the early morning is open on both sides of midnight', () => {
  // The end, 7200 seconds, is below the start, 72000, so only times between them are closed: 02:01
  // is 7260.
  const night = product({ starttime: '20:00', endtime: '02:00' })
  const texts = ['19:59', '23:30', '01:59', '02:01'].map((time) => closedText(night, new Date(`2026/03/02 ${time}:00`)))
  expect(texts).toEqual(['即将开始', '', '', '即将开始'])
  expect(closedText(product({ starttime: '', endtime: '' }))).toBe('')
})

test('goods without a least quantity begin at 1', () => {
  expect(fitQuantity(product({ minquantity: 0 }), 0)).toBe(1)
})
