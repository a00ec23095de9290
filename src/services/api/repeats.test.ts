/*
 * Checks that an act whose reply was lost counts as perhaps done only for a request that is about
 * the same thing. Each row gives the lost request, one that matches and one that does not.
 */
import { expect, test } from 'vitest'
import type { ApiName } from '@/types/contract'
import { repeatOf } from './repeats'

const stockIn = (...ids: number[]) => ({ items: ids.map((itemid) => ({ itemid, quantity: '3', price: '10', pid: '' })) })
const coupon = (promotionvalue: number) => ({ form: { name: '花店', minconsume: 100, promotionvalue, validates: 3, everyonemax: 1 } })

test.each<[ApiName, lost: object, same: object, other: object]>([
  ['user/doBatchStockOrder', stockIn(1, 2), stockIn(1), stockIn(3)],
  ['shop/addShopCarts', { itemsjson: '[{"product_id":1}]' }, { itemsjson: '[{"product_id":1}]' }, { itemsjson: '[{"product_id":2}]' }],
  ['sup/createSupCoupon', coupon(5), coupon(5), coupon(8)],
  ['trans/doOrderAction', { oid: 1, action: 'copy' }, { oid: 1, action: 'copy' }, { oid: 1, action: 'comfirm' }],
])('%s: one without an answer is told from another', (name, lost, same, other) => {
  // Without a page the acts are kept under APP, so the rows share one set; the API name in each
  // part keeps them apart.
  const by = { page: null }
  const mayBeDone = (request: object) => !!repeatOf(by, name, request)?.isOpen
  repeatOf(by, name, lost)!.settle(false)
  expect([mayBeDone(same), mayBeDone(other)]).toEqual([true, false])
})
