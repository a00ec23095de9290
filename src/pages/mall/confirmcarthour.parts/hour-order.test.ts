/*
 * Checks the totals, the payment form and the line text on one order that holds both flowers and
 * supplies.
 */
import { expect, test } from 'vitest'
import { hourPayment, shopLines, totalOf, type HourOrder } from './hour-order'

const part = {
  shopseller: { id: 3 },
  sumprice: 19.9,
  weight: 0.1,
  transfee: 6,
  logistics: 0,
  items: [{ id: 8, quantity: 2, price: 9.95, product: { name: '丝带' }, skudata: { 颜色: '红', 宽: '', 长: '5m', price: 9.95, stock: 4 } }],
}
const order: HourOrder = {
  mall: { cartids: [1], sumprice: 100, buyercomm: 1.5, scpmoney: 12, weight: 0.2, count: 1, quantity: 5 },
  shop: [part],
  rule: { id: 4, typeid: 2, transfee: 8 },
}

test('flowers and supplies are charged together; each part carries its own price', () => {
  // 100 + 19.9 makes 119.9; with the fees 8 and 6 and less 12 it is 121.90. The quantity is 5 + 2.
  expect(totalOf(order)).toEqual({ goods: 119.9, discount: '12.00', sumprice: '121.90', weight: '0.30', count: 2, quantity: 7 })
  const address = { id: 7, receiver: '林', telphone: '138', address: '斗南路' }
  const { money, data } = hourPayment(order, { address, remark: '', userlockshopids: [3] })
  const { mallorder, shoporder } = (data as any).orderdata
  // The mall's own price is 100 + 1.5 + 8 = 109.50, without the 12 taken off.
  expect([money, mallorder.money, mallorder.cartids]).toEqual(['121.90', '109.50', [1]])
  expect(JSON.parse(shoporder.supdata[0])).toMatchObject({ price: 19.9, cartids: '8', ltypeid: 0, id: 3, receiver: '林' })
  // The empty 宽 and the excluded price and stock leave two values.
  expect(shopLines(part)[0]!.text).toBe('红 5m')
})
