/*
 * Pins down three pure helpers of the home page with small literal inputs: how two headline lists
 * are merged, how a coupon displaces a product, and how a price change becomes a percentage. The
 * last two also check when there is no result at all.
 */
import { expect, test } from 'vitest'
import { firstHourSupplier, headlines } from './arrange'
import { quotedMarket } from './market'

test('notices and news take turns', () => {
  const item = (id: number) => ({ id, title: '' })
  const lines = headlines({ notice: [1, 2, 3].map(item), news: [11].map(item) })
  expect(lines.map(({ id, type }) => `${type} ${id}`)).toEqual(['notice 1', 'news 11', 'notice 2', 'notice 3'])
})

test('a coupon takes the place of the fourth product', () => {
  const products = [1, 2, 3, 4, 5].map((id) => ({ id }))
  const shown = (coupon?: { id: number }) => firstHourSupplier([{ coupon, products }, {}])!.products!.map(({ id }) => id)
  expect(shown({ id: 9 })).toEqual([1, 2, 3, 5])
  expect(shown()).toEqual([1, 2, 3, 4, 5])
  expect(firstHourSupplier([])).toBeUndefined()
})

test('a change of price in per cent; no price yesterday is no change', () => {
  const market = quotedMarket({
    upitems: [
      { id: 1, dprice: 1, yprice: 3 },
      { id: 2, dprice: 1, yprice: 0 },
    ],
    downitem: [],
  })!
  // 100 * 1 / 3 is rounded to two places; a yprice of 0 skips the division, which would give
  // Infinity.
  expect(market.up.map(({ rateprice }) => rateprice)).toEqual([33.33, 0])
  expect(quotedMarket({ upitems: [{ id: 1 }] })).toBeUndefined()
  expect(quotedMarket({ upitems: [], downitem: [] })).toBeUndefined()
})
