/*
 * Serves the data of an order to somebody who comes with its key: one to be paid for another
 * person, or one that staff made for a customer. Neither handler asks for a sign-in. The steering
 * proxyOrder builds the second kind from market products and stores it through addProxyOrder;
 * mall/newconfirmMakeorder later finds it by key.
 */
import { addMoney, multiplyMoney } from '../../src/services/money'
import { Refusal, type Family } from '../family'
import { priceAt, products } from '../market'
import { payOrderByKey } from '../pay-orders'
import { addProxyOrder, proxyOrderOf } from '../proxy-orders'
import { steerings } from '../steer'
import type { World } from '../world'

/** What the person sees who pays for another. */
export const expay: Family = {
  'pay/readyExPay': ({ key }) => {
    const order = payOrderByKey(key)
    if (!order) throw new Refusal('代付不存在或已失效')
    if (order.paid) throw new Refusal('已经有人付过了')
    const { money, expiry, payfor, title, data } = order
    return { key, money, expiry, data: { payfor, title, data } }
  },
  'mall/newconfirmMakeorder': ({ key }, { world }) => {
    const order = proxyOrderOf(key)
    if (!order) throw new Refusal('代客订单不存在')
    // The customer's account id is held back, and only whether it is the signed-in account goes
    // out. An order without a customer gives false, even when nobody is signed in and both sides
    // would be undefined.
    const { customer, ...summary } = order
    return { ...summary, loginuser: !!customer && customer === world.account?.id }
  },
}

/** Staff make an order of a few products; `customer` is the account that it is for. Answers its key. */
steerings.proxyOrder = (world: World, { customer, ...more }: { customer?: number } = {}) => {
  // Quantities run 10, 20, 30. The fixed totalquantity of 60 below is their sum, so the two have
  // to change together.
  const cartitems = [...products(world).values()].slice(0, 3).map((product, index) => {
    const quantity = 10 * (index + 1)
    const attrtext = Object.values(product.attribute ?? {}).map(({ value }) => value).join(' ')
    return { productname: product.name, attrtext, suppliername: product.supplier?.name, quantity, price: priceAt(product, quantity) }
  })
  const sumprice = addMoney(...cartitems.map(({ price, quantity }) => multiplyMoney(price, quantity)))
  // Spread last, more can override the figures before it.
  return addProxyOrder({
    ...{ count: cartitems.length, totalquantity: 60, weight: 48.5, sumprice, buyercomm: 12.6, transfee: 35 },
    ...{ advanceruledata: {}, isvip: false, cartitems, zrid: 12, customer },
    ...more,
  })
}
