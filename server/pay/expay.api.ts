/*
 * Handles payments that one person makes for another, and the orders that staff make for a
 * customer. Opening a payment of purpose 'dkxd' writes its key on the proxy order. When the
 * customer then pays by himself, the effect of that purpose uses the key to settle the payment
 * staff had asked for.
 */
import { addMoney, multiplyMoney } from '../../src/services/format/money'
import { addProxyOrder, proxyOrderOf } from '../confirm/proxy-orders'
import type { Device } from '../core/devices'
import { Refusal, handle } from '../core/handlers'
import { steerings } from '../core/steer'
import { priceAt, products } from '../product/products'
import { onPaid, payOrder, payOrderByKey } from './pay-orders'

/** What the person sees who pays for another. */
handle({
  'pay/readyExPay': ({ key }) => {
    const order = payOrderByKey(key)
    if (!order) throw new Refusal('代付不存在或已失效')
    if (order.paid) throw new Refusal('已经有人付过了')
    const { money, expiry, payfor, title, data } = order
    // The effect below reads this key. Opening another payment for the same proxy order replaces
    // it.
    const proxyOrder = payfor === 'dkxd' && proxyOrderOf(data?.dkxdkey)
    if (proxyOrder) proxyOrder.payment = key
    return { key, money, expiry, data: { payfor, title, data } }
  },
  'mall/newconfirmMakeorder': ({ key }, { device }) => {
    const order = proxyOrderOf(key)
    if (!order) throw new Refusal('代客订单不存在')
    const { customer, payment: _payment, paid: _paid, ...summary } = order
    // `loginuser` tells whether the signed-in account is the customer. An order without a customer
    // gives false, and the customer's id stays out of the answer.
    return { ...summary, isvip: !!device.account?.user.vipflag, loginuser: !!customer && customer === device.account?.id }
  },
})

/** The customer's own payment settles the one that staff have asked for: they learn of it, and nobody pays again. */
onPaid('dkxd', (_context, { data }) => {
  const order = proxyOrderOf(data?.dkxdkey)
  if (!order || order.paid) throw new Refusal(order ? '已经有人付过了' : '代客订单不存在')
  const asked = data.logined && payOrderByKey(order.payment)
  // `payOrder` runs the asked payment's own effect, so this call returns without placing the order
  // itself.
  if (asked) return payOrder(asked).payres
  // Placed before it is marked: if placing throws, the proxy order stays unpaid.
  order.place?.()
  order.paid = true
})

/** Staff make an order of a few products; `customer` is the account that it is for. Answers its key. */
steerings.proxyOrder = (device: Device, { customer, ...more }: { customer?: number } = {}) => {
  // Takes the products at positions 0, 8 and 16 with 10, 20 and 30 bundles. The fixed
  // `totalquantity` of 60 is their sum, which needs at least 17 products.
  const cartitems = [...products(device).values()]
    .filter((_, index) => index % 8 === 0)
    .slice(0, 3)
    .map((product, index) => {
      const quantity = 10 * (index + 1)
      const attrtext = Object.values(product.attribute ?? {})
        .map(({ value }) => value)
        .join(' ')
      return { productname: product.name, attrtext, suppliername: product.supplier?.name, quantity, price: priceAt(product, quantity) }
    })
  const sumprice = addMoney(...cartitems.map(({ price, quantity }) => multiplyMoney(price, quantity)))
  return addProxyOrder({
    count: cartitems.length,
    totalquantity: 60,
    weight: 48.5,
    sumprice,
    buyercomm: 12.6,
    transfee: 35,
    advanceruledata: {},
    cartitems,
    zrid: 12,
    customer,
    ...more,
  })
}
