/*
 * Checks how rows at the desk get their first quantity, how they are priced and totalled, which of
 * them are sent, and how the next parked list is named. The cases override single fields of one
 * shared, sellable row.
 */
import { expect, test } from 'vitest'
import { firstQuantity, itemsOf, nextName, totalsOf, type DeskRow } from './rows'

const row = (more: Partial<DeskRow>) =>
  ({ id: 1, price: 6, stock: 50, minquantity: 5, supplier_trade: true, quantity: 1, ...more }) as DeskRow
const tiers = [
  { quantity: 10, reduce: 0.5 },
  { quantity: 20, reduce: 1 },
]

test.each([
  [{}, 1, 5],
  [{ stock: 3 }, 1, 0],
  [{ stock: 3 }, 5, 3],
  [{ supplier_trade: false }, 2, 0],
])('%j, asked for %d times, comes with %d', (product, count, quantity) => expect(firstQuantity(row(product), count)).toBe(quantity))

// Tiers in rising order give 25 × (6 - 1) = 125; reversed, the tier for 10 is the last one
// reached, so 25 × 5.5 = 137.5. The last two cases need decimal arithmetic: in floats 0.29 × 100
// falls just below 29 and would be cut to 28.99.
test.each([
  ['the last tier reached counts', { quantity: 25, bulkable: true, bulk: tiers }, 125],
  ['in the order of the list', { quantity: 25, bulkable: true, bulk: [...tiers].reverse() }, 137.5],
  ['a set price goes before tiers', { quantity: 25, bulkable: true, bulk: tiers, setprice: 4 }, 100],
  ['parts of a cent are cut', { setprice: 3.336 }, 3.33],
  ['but no whole one', { price: 0.29, quantity: 100 }, 29],
  ['not even of 4.35', { price: 4.35 }, 4.35],
])('%s', (_, given, money) => expect(totalsOf([row(given)]).money).toBe(money))

test('what cannot be sold is neither counted nor sent', () => {
  // Only the first and last rows count: 2 + 6 = 8. The second has stock but quantity 0, so it adds
  // nothing and is not sent.
  const rows = [row({ setprice: 2 }), row({ id: 2, quantity: 0 }), row({ id: 3, supplier_trade: false }), row({ id: 4 })]
  expect(totalsOf(rows)).toEqual({ bundles: 2, money: 8 })
  expect(itemsOf(rows).map(({ product_id, setprice }) => [product_id, setprice])).toEqual([
    [1, 2],
    [4, 0],
  ])
})

test('the next name follows the highest number', () => expect(nextName([{ msg: '2' }, { msg: '7号' }, { msg: '乙' }])).toBe('8'))
