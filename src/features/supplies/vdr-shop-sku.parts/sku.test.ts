/*
 * Checks attribute choice, tier prices and quantity bounds, first as plain functions and then
 * through `useSingle` and `useBatch`. The default product sells at least 5 and has no limit, and
 * each row of the three variants has 9 in stock.
 */
import { expect, test, vi } from 'vitest'
import type { ShopProduct, SkuRow } from '@/types/supplies/shop-product'
import { dimensionsOf, matchingRows, tapValue } from './attribute-choice'
import { useBatch } from './batch'
import { less, lessOfRow, more, mostAt, moreOfRow, priceAt } from './quantity'
import { useSingle } from './single'

// The bounds speak through toasts, which are replaced here by a function that does nothing.
vi.mock('@/services/dialogs/dialogs', () => ({ $toast: vi.fn() }))

const row = (color: string, size: string): SkuRow => ({ color, size, price: 1, stock: 9 })
const rows = [row('red', 'L'), row('red', 'M'), row('blue', 'L')]
const product = (fields: Partial<ShopProduct> = {}): ShopProduct => ({ id: 1, name: '', price: 12, stock: 100, minquantity: 5, ...fields })

test('a tap greys what does not go with it; a greyed value drops what it does not go with', () => {
  let choice = dimensionsOf({ product: product(), sku: rows })
  const tap = (key: string, value: string) => {
    choice = tapValue(choice, rows, key, value)
    return choice.flatMap(({ values }) => values.map((each) => `${each.value} ${each.state}`)).join(', ')
  }
  // Blue comes in L alone, so M turns 0 while L stays open at 1.
  expect(tap('color', 'blue')).toBe('red 0, blue 2, L 1, M 0')
  // M was greyed, yet the tap chooses it and drops blue, which has no M.
  expect(tap('size', 'M')).toBe('red 1, blue 0, L 0, M 2')
  // Only the size has been tapped, but one row is left, since red alone comes in M.
  expect(matchingRows(rows, choice)).toEqual([rows[1]])
  // A second tap on the chosen value takes the choice back and opens everything again.
  expect(tap('size', 'M')).toBe('red 1, blue 1, L 1, M 1')
})

test('the largest tier that is reached lowers the price', () => {
  const bulk = product({
    bulkable: true,
    bulkset: [
      { quantity: 20, reduce: 3 },
      { quantity: 10, reduce: 1 },
    ],
  })
  // 9 reaches no tier, 15 the one at 10 and 20 both, of which the larger counts although it is
  // listed first.
  expect([9, 15, 20].map((quantity) => priceAt(bulk, 12, quantity))).toEqual([12, 11, 9])
})

test('quantities stay between the least that is sold, the limit and the stock', () => {
  expect([less(product(), 6), less(product(), 5)]).toEqual([[5], [5, '不能低于起订量']])
  expect([more(product(), 5, 6), more(product(), 6, 6), more(product({ maxquantity: 5 }), 5, 9)]).toEqual([
    [6],
    [6, '库存不足'],
    [5, '限购5件'],
  ])
  expect([mostAt(product({ maxquantity: 5 }), 100), mostAt(product(), 3)]).toEqual([
    [5, '限购5件'],
    [3, '库存不足'],
  ])
  // A row at 0 jumps straight to the least of 5 instead of going to 1.
  expect([moreOfRow(product(), 0, rows[0]!), moreOfRow(product(), 9, rows[0]!)]).toEqual([[5], [9, '库存不足']])
  expect([7, 5, 0].map((quantity) => lessOfRow(product(), quantity))).toEqual([6, 0, 0])
})

test('a number typed a moment ago is checked before it is sent', () => {
  const single = useSingle({ product: product({ maxquantity: 15 }) })
  single.type('40')
  // The first check lowers 40 to the limit and clears the typed text, so the second finds nothing
  // to correct.
  expect([single.check(), single.quantity.value, single.typed.value, single.check()]).toEqual([false, 15, undefined, true])
  single.type('40')
  single.less()
  expect(single.quantity.value).toBe(15)
})

test.each([
  ['', 3, 'more', 5],
  ['', 0, 'more', 0],
  ['2', 9, 'more', 5],
  ['99', 9, 'less', 9],
] as const)('a batch row with "%s" typed and %i in stock: a step to %s gives %i', (typed, stock, step, quantity) => {
  const batch = useBatch({ product: product(), sku: [{ price: 1, stock }] })
  const [first] = batch.rows
  batch.type(first!, typed)
  // For the typed 2 and 99 the tap only corrects, to 5 and to 9; for an empty field it steps.
  batch[step](first!)
  expect(first!.quantity).toBe(quantity)
})

test('a row of the batch is summed as typed, and shows what it is brought down to', () => {
  const batch = useBatch({ product: product(), sku: rows })
  const first = batch.rows[0]!
  // The second round types into a row that was already corrected, and its sum must follow the
  // typing again.
  for (const _time of [1, 2]) {
    batch.type(first, '99')
    expect(batch.total.value).toBe(99)
    expect([batch.check(), first.typed ?? first.quantity, batch.total.value]).toEqual([false, 9, 9])
  }
})
