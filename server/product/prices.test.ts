// @vitest-environment node
import { expect, test } from 'vitest'
import { accounts } from '../core/accounts'
import { deviceOf, enter, newMarket } from '../core/devices'
import { handlers } from '../core/handlers'
import { accountIn } from '../core/session'
import '../core/server'
import { send } from '../orders/order-states'
import { createBigOrders } from '../orders/orders'
import { rebateMoney } from '../wallet/rebate-money'
import { priceFor, productOf } from './products'

/** A phone in a market of its own. */
function phoneOf(name: string) {
  // A fresh id and a new market for each phone keep stock and purchase lists of one case out of
  // the next.
  const device = deviceOf(crypto.randomUUID(), 'http://localhost')
  enter(device, newMarket())
  const account = (device.account = accountIn(device, accounts[name]!))
  // Calls the handler directly, without a request over HTTP, so the fields arrive with the types
  // written in the test.
  const call = (api: string, fields: object = {}): any =>
    handlers.get(api)!(fields as Record<string, unknown>, { device, origin: device.origin })
  return { device, account, call }
}

test.each(['buyer', 'vip'])('where one price is named, a %s finds it on the purchase list', (name) => {
  const { call } = phoneOf(name)
  const named: Record<string, { id: number; price: number; kind?: string }> = {
    category: { id: 1010, price: call('mall/getMallClassify', { q__classify_id: '1', size: -1 }).items[0].priceranges.max },
    'fast order': { id: 1010, price: call('mall/getFastMallProducts', { pproductid: 101 }).pres.avgprice },
    search: call('mall/getSupplierSearch', { keyword: '卡罗拉' }).sups[0].product[0],
    'live room': call('live/getLiveRoomList').items[0].products[0],
  }
  // Sale entries carry the product's id plus 70,000, so 71010 stands for product 1010. They go on
  // the list as seckill, for which putOnList takes the sale price.
  const sales = call('mall/getIndexData').secres.map(({ id, price }: any) => ({ id: id - 70_000, price, kind: 'seckill' }))
  for (const { id, price, kind = 'normal' } of [...Object.values(named), ...sales]) {
    // Without autoadd the quantity is set and not added to, so product 1010, which is named twice,
    // is at 5 both times.
    expect(call('user/addShopCart', { product_id: id, quantity: 5, itemtype: kind }).item.price, `${kind} ${id}`).toBe(price)
  }
})

const ROSE = 1011
/** of another seller, at the same sub-station */
const LISIANTHUS = 2010

/** What a VIP has bought, earned and saved by an order of roses that held other flowers besides. */
function gained(others: 'none' | 'cancelled' | 'refunded, then received' | 'received, then refunded') {
  // Each call has its own phone and market, so the figures of one fate can be compared with those
  // of another.
  const { device, account, call } = phoneOf('vip')
  const rows = (others === 'none' ? [ROSE] : [ROSE, LISIANTHUS]).map((id) => {
    const product = productOf(device, id)
    return { id, product_id: id, itemtype: 0, quantity: 10, price: priceFor(account, product, 10), product }
  })
  const [big] = createBigOrders(device, account, { rows })
  // The second order holds the other seller's flowers. With 'none' it is undefined, and none of
  // the branches below that use it is taken.
  const [, order] = big!.orders
  const refund = () => {
    const [item] = order!.items
    const datajson = { quantity: 1000, describe: '花头受损', expect: '退款' }
    const { id } = call('user/saveApply', { tag: 'aftersales', subid: order!.id, itemid: item!.id, aftersalestype: 1, datajson })
    call('user/actionApplyAftersales', { apid: id })
  }
  // The order of these steps is what the fates differ in: cancelling comes before sending, and a
  // refund comes either between sending and receipt or after receipt. The start and the end of the
  // fate's name decide which, so a new name must fit both checks.
  if (others === 'cancelled') call('user/doOrdersAction', { ids: order!.id, action: 'cancel' })
  send(big!)
  if (others.startsWith('refunded')) refund()
  call('user/doBigorderReceive', { bid: big!.id })
  if (others.endsWith('refunded')) refund()
  const { user_vip_save_money: saved, monthsumproductfee: bought } = call('user/getUserNewInfo')
  return { saved, bought, rebate: rebateMoney(device, account).money }
}

test.each(['cancelled', 'refunded, then received', 'received, then refunded'] as const)(
  'goods that are %s count for no level, rebate or saving',
  (fate) => {
    // The ten roses are the same in both calls, so a difference could come only from the flowers
    // that were cancelled or refunded.
    expect(gained(fate)).toEqual(gained('none'))
  },
)

test('only a VIP reads that he is one, on an order that staff have made', () => {
  const staff = phoneOf('staff')
  // Rows 1 and 2 need no adding: who has VIP prices, as staff do, starts with a seeded list whose
  // ids count from 1.
  const key = staff.call('mall/doMakeOrder', { cartids: '1,2', whid: 1, advanceruleid: 101 })
  // Each reader is on a phone in another market than the staff's, so the key alone must lead to
  // the order, and isvip must follow the reader.
  const readBy = (name: string) => phoneOf(name).call('mall/newconfirmMakeorder', { key }).isvip
  expect(['buyer', 'vip'].map(readBy)).toEqual([false, true])
})
