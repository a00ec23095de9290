/*
 * Turns a checkout into big orders, either when a payment arrives or later on behalf of a
 * customer. placeOrder works the checkout out afresh, compares its price with what was paid, and
 * only then spends coupons and rebate and updates the counts. keepForCustomer puts the same last
 * step, makeOrders, into a function that the proxy order carries until it is run. Both take their
 * logistics rule through ruleOf, which refuses an id that the checkout does not offer.
 */
import { addMoney, subtractMoney } from '../../src/services/format/money'
import type { ProxyOrderChoices } from '../../src/types/confirm/confirm.api'
import { FREE_SHIPPING, type LogisticsRule } from '../../src/types/confirm/delivery'
import type { Account } from '../core/accounts'
import type { Device } from '../core/devices'
import { Refusal, type Context } from '../core/handlers'
import { spend, unused } from '../coupons/coupons'
import { countSales } from '../flash-sales/sales'
import { createBigOrders } from '../orders/orders'
import type { Purchase, StoredBigOrder } from '../orders/stored-order'
import type { PayOrder } from '../pay/pay-orders'
import { countReturns } from '../presale/prestores'
import { productOf, purchaseList } from '../product/products'
import { spendRebate, rebateMoney } from '../wallet/rebate-money'
import { checkoutOf, checkStock, linesOf, type Channel, type Checkout } from './checkout'
import { isNearMarket } from './logistics'
import { addProxyOrder } from './proxy-orders'

/** Places the order that was paid. Everything is checked first: a refusal leaves all as it was. */
export function placeOrder({ device }: Context, { account, data, money, fromWallet }: PayOrder, orderdata: any, channel: Channel) {
  const coupon_id = data?.coupon_id
  if (!orderdata) throw new Refusal('订单信息不完整')
  const { cartids, addressid, pickupsite_id, scpids, advanceruleid, remark } = orderdata
  const checkout = checkoutOf(device, account, { cartids, addressid, pickupsiteid: pickupsite_id, scpids }, channel)
  const { rows, address, goods, commission, supplierCoupons, supplierDiscount } = checkout
  const rule = ruleOf(checkout, advanceruleid)
  if (channel === 'hours' && !isNearMarket(address)) throw new Refusal('当前地址超出卖家配送范围')
  checkStock(device, rows)
  const rebate = addMoney(orderdata.rebatemoney)
  const purse = rebateMoney(device, account)
  // A negative rebate has to be refused as well, since subtracting it would raise the price and
  // the amount spent would be below zero.
  if (rebate < 0 || rebate > purse.money) throw new Refusal('返还金不足')
  const coupon = coupon_id ? unused(device, account).find(({ id }) => id === Number(coupon_id)) : undefined
  if (coupon_id && !coupon) throw new Refusal('优惠券已使用或已过期')
  // The coupon is capped at what the goods still cost, so it never pays for freight or commission.
  // With goods of 100, a supplier discount of 20 and a coupon of 90, the discount is 80.
  const discount = Math.min(coupon?.promotionvalue ?? 0, subtractMoney(goods, supplierDiscount))
  const price = subtractMoney(addMoney(goods, commission, rule.transfee), discount, supplierDiscount, rebate)
  // Cash and wallet together must equal the price exactly. Goods 100, commission 1.5 and freight
  // 27, less a coupon of 10, a supplier discount of 20 and a rebate of 5, come to 93.5; any other
  // sum is refused.
  if (addMoney(money, fromWallet) !== price) throw new Refusal('订单金额已变化，请重新确认订单')

  // Spending begins here, so a new check that can refuse belongs above this line. The coupon may
  // be undefined when none was chosen, hence the test inside the loop.
  for (const each of [coupon, ...supplierCoupons]) if (each) spend(device, account, each.id)
  spendRebate(device, account, rebate)
  countSales(device, rows)
  countReturns(device, account, rows)
  const made = makeOrders(device, account, checkout, rule, { rebate, coupon: addMoney(discount, supplierDiscount), remark })
  return { ids: made.map(({ id }) => id), order_ids: made.flatMap(({ orders }) => orders.map(({ id }) => id)) }
}

/** Takes the goods out of the stock and off the purchase list; answers the big orders. */
function makeOrders(device: Device, account: Account, checkout: Checkout, rule: LogisticsRule, more: Partial<Purchase>): StoredBigOrder[] {
  const { rows, address, site, commission } = checkout
  const freeFreight = rule.id === FREE_SHIPPING
  // Packing is taken out because it is passed on its own as packagefee; a warming fee stays in.
  // For 10 kg by cold chain, 25.5 freight, 6 packing and 3.5 warming make a transfee of 35, which
  // leaves 29 here.
  const freight = subtractMoney(rule.transfee, rule.packfee)
  for (const { product, quantity } of rows) productOf(device, product.id).stock -= quantity
  const list = purchaseList(device, account)
  // Rows are matched by their id, so goods on the list that were not part of this checkout stay on
  // it.
  list.rows = list.rows.filter((row) => !rows.some(({ id }) => id === row.id))
  return createBigOrders(device, account, {
    rows,
    address,
    pickupsite: site,
    buyercomm: commission,
    logistics: rule.logisticsname ?? rule.typename,
    freeFreight,
    ...(freeFreight ? { shortfee: freight } : { transportfee: freight }),
    packagefee: rule.packfee,
    ...more,
  })
}

/** Keeps what staff have confirmed for a customer. */
export function keepForCustomer(
  { device }: Context,
  account: Account,
  request: Partial<ProxyOrderChoices> & { cartids: string; whid?: unknown },
  channel: Channel = 'market',
): string {
  const checkout = checkoutOf(device, account, request, channel)
  const { rows, bundles, kg, goods, commission } = checkout
  const rule = ruleOf(checkout, request.advanceruleid)
  // A fee entered by staff replaces the rule's own, but 0 or an empty one counts as not entered
  // and falls back to the rule.
  const transfee = request.rulefee || rule.transfee
  const { remark, productremark, logistpackremark, returntype, telphone } = request
  // staff may go on with their purchase list; the customer pays for what it held now
  const fixed = { ...checkout, rows: rows.map((row) => ({ ...row })) }
  // Runs after this call has returned, when the stock may have changed, so it is checked again
  // before makeOrders takes anything. The orders are made for the staff account, with the fee
  // fixed above.
  function place(): void {
    checkStock(device, fixed.rows)
    makeOrders(device, account, fixed, { ...rule, transfee }, { remark, paytype: '他人代付' })
  }
  return addProxyOrder({
    whid: Number(request.whid),
    rows,
    count: rows.length,
    totalquantity: bundles,
    weight: kg,
    sumprice: goods,
    buyercomm: commission,
    place,
    telphone,
    remarks: { remark, productremark, logistpackremark, returntype },
    transfee,
    advanceruledata: {},
    cartitems: linesOf(checkout),
  })
}

/**
 * Compares as text, so 101 and "101" find the same rule; a missing id finds none and is refused.
 */
function ruleOf({ rules }: Checkout, id: unknown): LogisticsRule {
  const rule = rules.find((each) => String(each.id) === String(id))
  if (!rule) throw new Refusal('该物流方式已不可用，请重新选择')
  return rule
}
