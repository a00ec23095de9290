/*
 * Checks the sums and the selection rules of a purchase list with small carts made in memory. The
 * builders make lines, supplier groups and platform offers, and casts let them leave out what the
 * code under test does not read. Most sums go through one helper that ticks everything unless a
 * test hands in its own selection, and returns price, bundles, entries and weight in that order.
 */
import { expect, test } from 'vitest'
import type { CartGroup, CartLine, GroupProrder, PlatformProrder } from '@/types/purchase-list/cart'
import * as sets from './selection'
import { shortFee, totalsOf } from './totals'

const line = (id: number, price: number, quantity: number | string, more: object = {}): CartLine =>
  ({ id, price, quantity, itemtype: 0, product: { id, name: '', is_saling: true, stock: 9, weight: 0.1, ...more } }) as unknown as CartLine
const group = (id: number, items: CartLine[], prorders: Partial<GroupProrder>[] = [], supliertrade = true) =>
  ({ supplier: { id, name: '', supliertrade }, items, prorders }) as CartGroup
const goods = (groups: CartGroup[], platform: Partial<PlatformProrder>[] = []): sets.Goods => ({
  groups,
  platform: platform as PlatformProrder[],
})

const totals = (all: sets.Goods, selection = sets.everything(all)) => {
  const { totalPrice, totalNorm, totalNum, totalWeight } = totalsOf(all, selection)
  return [totalPrice, totalNorm, totalNum, totalWeight]
}

test.each([
  ['cents stay exact', [line(1, 0.1, 3), line(2, 0.2, 1), line(3, 1.005, 2)], [2.51, 6, 3, 0.6]],
  [
    'texts count by the whole number they begin with',
    [line(1, 2, '3.9'), line(2, 2, '2x'), line(3, 2, ''), line(4, 2, '-4')],
    [10, 5, 4, 0.5],
  ],
])('%s', (_, lines, sums) => expect(totals(goods([group(1, lines)]))).toEqual(sums))

// Ten bundles at 9.9 make 99, below the 100 needed, so the five stored ones stay out; at 10 the
// sum is exactly 100 and they count, 15 bundles and 1 + 5 = 6 kg. The stored row is an entry
// either way.
test.each([
  [9.9, 10, 1],
  [10, 15, 1],
])('goods paid for earlier come along from 100 yuan on: ten bundles at %d', (price, bundles) => {
  const stored = { id: 7, needpaymoney: 100, backcount: 5, prestoreproduct: { name: '', weight: 1 } }
  expect(totals(goods([group(1, [line(1, price, 10)], [stored])]))).toEqual([price * 10, bundles, 2, bundles === 15 ? 6 : 1])
})

test('an offer raises the amount that those ticked after it are measured against', () => {
  const give = { id: 1, itemtype: 'give' as const, sellprice: 50, pretotalquantity: 10, backcount: 2, needpaymoney: 95 }
  const system = { id: 2, itemtype: 'system' as const, backcount: 3, needpaymoney: 105 }
  const all = goods([group(1, [line(1, 95, 1)])], [give, system])
  // The give row adds 50 × 2 / 10 = 10 to 95, which just reaches the 105 that the system row
  // needs. Ticked the other way round, system is measured against 95 and drops out with its
  // bundles and its entry.
  expect(totals(all)).toEqual([105, 6, 3, 0.1])
  expect(totals(all, { ...sets.everything(all), platform: [2, 1] })).toEqual([105, 3, 2, 0.1])
})

test.each([
  [1, 9.9, 8],
  [1, 10, 0],
  [0, 0, 0],
])('%d bundles of %d kg cost a fee of %d', (totalNorm, totalWeight, fee) =>
  expect(shortFee({ shortfee: 8, minweight: 10 }, { totalNorm, totalWeight })).toBe(fee),
)

test('what cannot be bought leaves the selection, and what the list no longer holds', () => {
  const all = goods([
    group(1, [line(1, 1, 1), line(2, 1, 1, { stock: 0 }), line(3, 1, 1, { is_saling: false })], [{ id: 1 }]),
    group(2, [line(4, 1, 1)], [], false),
    group(3, [line(5, 1, 1, { stock: 0 })], [{ id: 2 }]),
  ])
  const sellable = sets.withoutUnsellable(sets.everything(all), all)
  // Group 3 goes with its only line, although its prorder 2 was ticked as well.
  expect(sellable.groups).toEqual([{ id: 1, lines: [1], prorders: [1] }])
  expect(sets.stillListed(sets.everything(all), goods([group(1, [line(3, 1, 1)]), group(2, [])])).groups).toEqual([
    { id: 1, lines: [3], prorders: [] },
  ])
  expect([sets.covers(sets.everything(all), sellable), sets.covers(sellable, sets.everything(all))]).toEqual([true, false])
})

test('the last entry of a supplier takes the supplier along', () => {
  const all = group(1, [line(1, 1, 1), line(2, 1, 1)])
  let selection = sets.toggleEntry(sets.nothing(), all, 'lines', 2)
  selection = sets.withChanged(selection, all, 1)
  // A changed line that was not ticked yet is ticked, behind those already there.
  expect(selection.groups[0]!.lines).toEqual([2, 1])
  for (const id of [1, 2]) selection = sets.toggleEntry(selection, all, 'lines', id)
  expect(sets.isEmpty(selection)).toBe(true)
})
