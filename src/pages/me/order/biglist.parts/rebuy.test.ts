/*
 * Checks the rules for buying goods again: the starting quantity, what can be chosen, the limits
 * on stepping and typing, and the totals. The dialogs are replaced by a mock, so that a refused
 * quantity can be recognised by its message. The products are small variations of one sample with
 * a stock of 12.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { $toast } from '@/services/dialogs/dialogs'
import type { RebuyGroup, RebuyProduct } from '@/types/orders/order.api'
import { chooseAll, choosable, isAllChosen, offer, step, totalOf, type } from './rebuy'

// vi.mock is hoisted above the imports, so rebuy.ts gets the mocked $toast as well.
vi.mock('@/services/dialogs/dialogs', () => ({ $toast: vi.fn() }))
// Cases that expect no message read the last call, which would otherwise be left over from the
// case before.
beforeEach(() => void vi.clearAllMocks())

const rose = (fields: object) => ({ id: 1, stock: 12, is_saling: true, price: 2.5, quantity: 3, ...fields }) as RebuyProduct
const group = (items: RebuyProduct[], supliertrade = true) => ({ supplier: { id: 1, name: '花田', supliertrade }, items }) as RebuyGroup

test('lines begin with what was bought, else with the least that is sold', () => {
  // One line for each way to begin: the 3 that were bought, the minimum of 5 in place of 0, and 1
  // when neither is given.
  const [offered] = offer([group([rose({}), rose({ quantity: 0, minquantity: 5 }), rose({ quantity: undefined })])])
  expect(offered!.items.map(({ quantity }) => quantity)).toEqual([3, 5, 1])
  expect(offer(null)).toEqual([])
})

test('what is sold out, off sale or of a resting supplier cannot be chosen, and does not count for "all"', () => {
  const open = group([rose({}), rose({ stock: 0 }), rose({ is_saling: false })])
  const products = [open, group([rose({})], false)].flatMap(choosable)
  // Three of the four products drop out, each for a reason of its own; the last fails only through
  // its supplier.
  expect(products).toEqual([open.items[0]])
  chooseAll(products)
  expect([isAllChosen(products), isAllChosen([])]).toEqual([true, false])
})

// With a stock of 12, a limit of 10 is met first and named, while a limit of 20 is never reached
// and the stock is named instead.
test.each([
  ['more than the limit', { maxquantity: 10, quantity: 10 }, 1, 10, '该商品限购10'],
  ['more than the stock', { maxquantity: 20, quantity: 12 }, 1, 12, '库存不足'],
  ['less than the least', { minquantity: 5, quantity: 5 }, -1, 5, '不能减少了'],
  ['one more', {}, 1, 4, undefined],
] as const)('a step to %s', (_what, fields, by, quantity, said) => {
  const product = rose(fields)
  step(product, by)
  expect([product.quantity, vi.mocked($toast).mock.lastCall?.[0]]).toEqual([quantity, said])
})

// Both "0" and the unreadable "x" end at the least quantity without a message; only exceeding the
// maximum is announced.
test.each([
  [{ minquantity: 5 }, '0', 5, undefined],
  [{}, 'x', 1, undefined],
  [{ maxquantity: 10 }, '11', 10, '该商品限购10'],
  [{}, '7', 7, undefined],
])('%j: typed %s', (fields, text, quantity, said) => {
  const product = rose(fields)
  type(product, text)
  expect([product.quantity, vi.mocked($toast).mock.lastCall?.[0]]).toEqual([quantity, said])
})

test('a changed number has the price of its own tier', () => {
  const product = rose({ bulkable: true, bulk: [{ quantity: 10, reduce: 0.5 }] })
  // 9 × 2.50 = 22.50, but 10 reaches the tier and costs 10 × 2.00 = 20.00. Going back to 9 shows
  // that the lower price does not stick.
  const prices = ['9', '10', '9'].map((text) => (type(product, text), totalOf([product]).price))
  expect(prices).toEqual(['22.50', '20.00', '22.50'])
})

test('the sum is exact to the cent', () => {
  // 2.50 × 3 + 4 × 2 = 15.50 and 1.2 × 3 + 0.5 × 2 = 4.60; the quantity given as text must be
  // counted as a number.
  const chosen = [rose({ weight: 1.2 }), rose({ price: 4, quantity: '2', weight: 0.5 })]
  expect(totalOf(chosen)).toEqual({ price: '15.50', quantity: 5, weight: '4.60', count: 2 })
})
