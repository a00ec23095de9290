/*
 * Checks the arithmetic of picks and totals, the price texts, the colour chips and the attribute
 * groups with plain objects, without a page or a server. Small builders supply products, and each
 * table row gives the input followed by the expected result.
 */
import { expect, test } from 'vitest'
import type { DataDic } from '@/types/app/reference'
import type { Product } from '@/types/product/product'
import { attributeGroups, getBgColor, presetsOf } from './attributes'
import { demandTotal, quantityAction, stillToPick, tierMessage } from './picks'

const product = (fields: Partial<Product>) => ({ id: 1, price: 3, stock: 50, minquantity: 5, ...fields }) as Product
/**
 * Ids count up from 1, so `picked(3, 4)` is product 1 with 3 and product 2 with 4.
 */
const picked = (...counts: number[]) => counts.map((quantity, at) => product({ id: at + 1, quantity }))
const received = {
  surtostock: 5,
  pickrecord: [
    { pid: '1', quantity: 4 },
    { pid: 99, quantity: 7 },
  ],
}

// In the row with "10", product 1 is listed and its earlier 4 count, while the 7 of product 99 do
// not: 5 + 4 + 2 = 11, which exceeds 10. The typed 12 is above 11 and stays.
test.each([
  ['', [3, 4], {}, 7],
  ['5', [3, 4], {}, 7],
  ['0', [3], {}, 3],
  ['12', [2], received, 12],
  ['10', [2], received, 11],
  ['1.5', [], {}, '数量不正确'],
  ['0', [], {}, '输入数量必须大于0'],
  ['', [], {}, '请输入数量'],
])('a total of "%s" with picks %j and %j gives %s', (typed, counts, line, total) =>
  expect(demandTotal(typed, picked(...counts), line)).toBe(total),
)

test('a line that is saved again picks only what its lost save has not', () => {
  const records = (...counts: number[]) =>
    counts.map((quantity, at) => ({ productid: at + 1, quantity, price: 3, supplier: '', pickrecord: true }))
  const picks = [4, 6, 2].map((quantity, at) => ({ pid: at + 1, quantity }))
  // Product 1 needs 4 - 7 + 3 = 0 and drops out, product 2 needs 6 - 5 = 1, and product 3 has no
  // record, so its 2 remain.
  expect(stillToPick(picks, records(7, 5), records(3))).toEqual([
    { pid: 2, quantity: 1 },
    { pid: 3, quantity: 2 },
  ])
})

// The first step jumps to the minimum of 5, or to the stock if that is lower. A step down from 5
// empties the field, and "all" takes the stock of 50 despite a maximum of 20.
test.each([
  ['add', {}, 5],
  ['sub', {}, 5],
  ['add', { stock: 3 }, 3],
  ['add', { quantity: 5 }, 6],
  ['add', { quantity: 50 }, 50],
  ['add', { quantity: 20, maxquantity: 20 }, 20],
  ['sub', { quantity: 6 }, 5],
  ['sub', { quantity: 5 }, ''],
  ['all', { maxquantity: 20 }, 50],
] as const)('%s on %j gives "%s"', (action, fields, count) => expect(quantityAction(product(fields), action)).toBe(count))

test('tier prices are told to the cent', () => {
  const bulk = [
    { quantity: 10, reduce: 0.55 },
    { quantity: 20, reduce: 1 },
  ]
  const tiered = product({ bulkable: true, bulk, freefillable: true, freefill: [{ quantity: 10, freequantity: 1 }] })
  // 3 - 0.55 keeps both decimals as 2.45, while 3 - 1 is 2.00 and loses one zero.
  expect(tierMessage(tiered)).toBe('满10单价2.45元 \n满20单价2.0元 \n满10送1扎 \n')
})

// Patterns with ^ and $ demand exactly that fill; the others only ask that the colour occurs in
// it.
test.each([
  ['白色', /^whitesmoke$/],
  ['乳白色', /^#d3d7d4$/],
  ['多彩', /#00DBDE/],
  ['粉红', /^pink$/],
  ['红边白底', /^#a7324a$/],
  ['玫瑰金', /#ee609c/],
])('the chip of %s', (name, fill) => expect(getBgColor(name)).toMatch(fill))

test('only an attribute with one allowed id is preset', () => {
  expect(presetsOf({ id: 1, name: '', norms: '7', levels: '1,2', colors: '' })).toEqual({ norm_id: 7 })
})

test('groups stand in their fixed order, with the allowed words that the dictionary has', () => {
  const [a, b] = [
    { id: 1, value: 'A' },
    { id: 2, value: 'B' },
  ]
  const datadic = { level: [a, b], level_map: { 1: a, 2: b }, flaw: [a] } as unknown as DataDic
  // Id 9 has no word and is left out, and the allowed order 2, 1 is kept. An empty list for `norm`
  // gives an empty group, whereas leaving it out throws below.
  const groups = attributeGroups(datadic, { level: '2,9,1', norm: [] }, ['flaw', 'norm', 'level'])
  expect(groups.map(({ title, choices }) => [title, choices.map(({ v }) => v)])).toEqual([
    ['等级', [2, 1]],
    ['规格', []],
    ['瑕疵', [1]],
  ])
  expect(() => attributeGroups(datadic, {}, ['norm'])).toThrow('Not datadic of: norm')
})
