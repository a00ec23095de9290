/*
 * Checks the bounds of a cart line's quantity, for steps and for typed numbers, and which lines
 * get marked or locked.
 */
import { expect, test } from 'vitest'
import { bounded, marked, stepped, stepRefusal, type Line } from './lines'

/**
 * By default 5 pieces with a least of 2, a stock of 20 and no purchase limit. The first argument
 * changes the product, the second the line itself.
 */
const line = (product: object, more: object = {}) =>
  ({ id: 1, price: 2, quantity: 5, product: { status: 10, stock: 20, minquantity: 2, ...product }, ...more }) as Line

// The variant's stock goes before the product's 20. Numbers may come as strings, and a limit of
// "0" means none.
test.each([
  [line({}, { skudata: { stock: 0 } }), 'add', '库存不足'],
  [line({ maxquantity: 5 }), 'add', '此商品限购5件'],
  [line({ maxquantity: 9, stock: 5 }), 'add', '库存不足'],
  [line({ minquantity: 5 }), 'sub', '不能再减少了'],
  [line({ minquantity: 0 }, { quantity: 1 }), 'sub', '不能再减少了'],
  [line({}), 'add', undefined],
  [line({ maxquantity: '0', stock: '20' }), 'add', undefined],
  [line({ maxquantity: '5', stock: '20' }), 'add', '此商品限购5件'],
] as const)('step %#', (given, key, why) => expect(stepRefusal(given, key)).toBe(why))

// An empty field counts as 0 and goes up to the least, 2. Typing exactly the limit keeps the
// number but still gives the message.
test.each([
  [line({}, { typed: '' }), [2, '不能低于起购量2件']],
  [line({}, { typed: '7' }), [7]],
  [line({}, { typed: '99', skudata: { stock: 8 } }), [8, '库存不足']],
  [line({ maxquantity: 6 }, { typed: '6' }), [6, '此商品限购6件']],
])('typed quantity %#', (given, answer) => expect(bounded(given)).toEqual(answer))

// 999 less 1 is 998, which is cut to 20 with a message. Stepping from 5 to 6 lands on the limit
// itself and says nothing.
test.each([
  [line({ maxquantity: 20, stock: 5000 }, { typed: '999' }), -1, [20, '此商品限购20件']],
  [line({ minquantity: 5 }, { typed: '1' }), 1, [5, '不能低于起购量5件']],
  [line({ maxquantity: 6 }), 1, [6]],
  [line({ minquantity: 4 }), -1, [4]],
])('a step stays within the bounds, also just after typing %#', (given, by, answer) => expect(stepped(given, by)).toEqual(answer))

test('only what can be bought is marked; the rest can be marked for deleting only', () => {
  const items = [line({}), line({ status: 0 }), line({ stock: 0 }), line({}, { skudata: { stock: 0 } })]
  const groups = [0, 1].map((status) => ({ id: status, name: '', status, items }))
  // One string for each group, one digit for each line: "1000" means that only the first line has
  // the flag. Group 0 is open, group 1 closed.
  const flags = (isEdit: boolean, flag: 'selected' | 'disabled') =>
    marked(groups, isEdit).map((group) => group.items.map((each) => Number(each[flag])).join(''))
  expect([flags(false, 'selected'), flags(false, 'disabled'), flags(true, 'disabled')]).toEqual([
    ['1000', '0000'],
    ['0111', '1111'],
    ['0000', '0000'],
  ])
})
