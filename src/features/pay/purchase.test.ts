/*
 * Checks when an earlier payment counts as the one to be made now. Both sides are built as purpose
 * texts by `purposeOf` and compared by `isSamePurchase`, first by kind, then by ids, or by product
 * and amount where there are no ids.
 */
import { expect, test } from 'vitest'
import { isSamePurchase, purposeOf } from './purchase'

const purpose = (payfor: string, data: object | undefined, money = '8.00') =>
  purposeOf({ payfor, money, balance: false, datajson: data && JSON.stringify(data) })
const order = (cartids: string, more?: object) => purpose('cartitems', { orderdata: { cartids, prids: '', ...more } })
/**
 * Each shop part is JSON within the JSON, as `supdata` holds strings that are parsed one by one.
 */
const hourOrder = (mall: string, shop: string) =>
  purpose('hoursorder', { orderdata: { mallorder: { cartids: mall }, shoporder: { supdata: [JSON.stringify({ cartids: shop })] } } })

// With ids, `true` needs every wanted id and the same sum; a partial overlap gives `perhaps`, so
// 2,3 after 1,2 does. Ids are compared whole, so 12 matches neither 1 nor 2. Without ids even an
// equal sum gives only `perhaps`.
test.each<[string, earlier: string, present: string, boolean | 'perhaps']>([
  ['the same lines, another remark', order('1,2', { remark: 'a' }), order('1,2', { remark: 'b' }), true],
  ['a part of what was paid, for another sum', order('1,2'), purpose('cartitems', { orderdata: { cartids: '2' } }, '3'), 'perhaps'],
  ['one more line', order('1,2'), order('2,3'), 'perhaps'],
  ['other lines for the same sum', order('1,2'), order('3,12'), false],
  ['a stored order with the number of a line', order('1'), order('', { prids: '1' }), false],
  ['a line of the market with the number of one of a shop', hourOrder('1', '2'), hourOrder('2', '1'), false],
  ['the same lines of another kind', order('1'), purpose('pfmorder', { orderdata: { cartids: '1' } }), false],
  [
    'a transfer order whose price was raised',
    purpose('transorder', { trans_id: 6 }),
    purpose('transorder', { trans_id: 6 }, '2'),
    'perhaps',
  ],
  ['an equal top-up', purpose('recharge', undefined), purpose('recharge', undefined), 'perhaps'],
  ['another top-up', purpose('recharge', undefined), purpose('recharge', undefined, '9'), false],
  ['the same VIP, other choices', purpose('viplevel', { tag: 1 }), purpose('viplevel', { tag: 2 }), 'perhaps'],
  ['other goods for points', purpose('scoreorder', { product_id: 1 }), purpose('scoreorder', { product_id: 2 }), false],
])('%s', (_case, earlier, present, isSame) => expect(isSamePurchase(earlier, present)).toBe(isSame))

test('a signature that comes anew leaves the terms as they are', () => {
  // The texts must be equal to the letter, which holds because the signature is dropped while the
  // goods are serialised.
  expect(order('1', { signature: 'x' })).toBe(order('1', { signature: 'y' }))
})
