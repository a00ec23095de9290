/*
 * Turns one order that has its data, address and rule into what the server receives: a check, the
 * buyer's payment, a proxy order in one of two shapes, and the payment for such a proxy order. The
 * functions only read the order and build objects; the calls are made by whoever passes a
 * ReadyOrder in. The proxy shapes share one base, which also travels inside the proxy payment, so
 * a field added there reaches all three.
 */
import { addMoney, formatMoney } from '@/services/format/money'
import type { ConfirmData } from '@/types/confirm/confirm'
import type { LogisticsRule } from '@/types/confirm/delivery'
import type { ApiRequest } from '@/types/contract'
import type { PayForm } from '@/types/pay/pay'
import type { ReceivingAddress } from '@/types/places/address'
import type { Confirmation } from './confirmation'
import { addressFields, ORDER_LIST, ORDER_TITLE } from './paying'
import { addedRemark, composeRemark } from './remark'

/** A confirmed order that has all it needs. */
export interface ReadyOrder extends Pick<Confirmation, 'channel' | 'chosen' | 'sums' | 'ids'> {
  data: ConfirmData
  address: ReceivingAddress
  /**
   * The same rule as chosen.rule, but with null ruled out, so the builders need no check of their
   * own.
   */
  rule: LogisticsRule
}

/** The pay request of an order; the server places the order from it once it is paid. */
export function orderPayment({ channel, data, chosen, sums, ids, address, rule }: ReadyOrder, dropShipBlock = ''): PayForm {
  const { coupon, remark, logistpackremark, productremark, returntype } = chosen
  // Still holds the coupons, unlike the outer amount: goods of 80, freight of 20 and a coupon of
  // 10 give 100 here and 90 in sums.payable.
  const money = formatMoney(sums.ordered)
  // The order of the spreads matters: data.orderdata comes last, so a key that the server sends
  // there replaces the one built here. A station order sends newsellerrate in place of
  // rebatemoney, and without consolidation the site goes out as 0.
  const orderdata = {
    ...addressFields(address),
    cartids: data.cartids,
    prids: data.prids,
    money,
    addremark: addedRemark(remark, data.bigorder?.remark ?? ''),
    logistpackremark,
    productremark,
    remark: dropShipBlock + composeRemark(chosen),
    ltype: rule.typeid,
    advanceruleid: rule.id,
    price: money,
    whid: data.warehouse?.id,
    returntype,
    signature: data.signature,
    ...(channel.isStation ? { newsellerrate: true } : { rebatemoney: sums.rebate }),
    pickupsite_id: (chosen.isConsolidated && chosen.site?.id) || 0,
    ruleversion: 'V5',
    newprice: true,
    forceid: data.forceid ?? '',
    ...(ids.scpids && { scpids: ids.scpids }),
    ...data.orderdata,
  }
  return {
    title: ORDER_TITLE,
    payfor: channel.payfor,
    result: ORDER_LIST,
    once: true,
    money: formatMoney(sums.payable),
    data: {
      depositdata: { depositday: '' },
      paytype: 'immediate',
      money,
      orderdata,
      ...(coupon && { discountmoney: sums.discount, coupon_id: coupon.id }),
    },
  }
}

/**
 * The cart ids are those of the page, not the ones in the server's answer that the payment uses.
 */
export const checkRequest = ({ data, ids, address, rule }: ReadyOrder) => ({
  addressid: address.id,
  whid: data.warehouse?.id,
  cartids: ids.cartids ?? '',
  ltype: rule.typeid,
  ...data.orderdata,
})

/**
 * The remark goes out as typed, with the wishes in fields of their own, whereas orderPayment joins
 * all three into one text.
 */
export const proxyOrderRequest = ({ data, chosen, address, rule }: ReadyOrder): ApiRequest<'mall/doMakeOrder'> => ({
  whid: data.warehouse?.id,
  cartids: data.cartids ?? '',
  prids: data.prids,
  addressid: address.id,
  rulefee: chosen.rulefee,
  receiver: address.receiver,
  telphone: address.telphone,
  advanceruleid: rule.id,

  productremark: chosen.productremark,
  logistpackremark: chosen.logistpackremark,
  remark: chosen.remark,
  returntype: chosen.returntype,
  pickupsiteid: chosen.site?.id ?? '',
})

export function stationProxyRequest(ready: ReadyOrder): ApiRequest<'mall/doMakeOrderPfm'> {
  // Both are taken out of the shared request because they change on the way: cartids is sent as
  // cids, and a fee of 0 becomes undefined.
  const { cartids, rulefee, ...request } = proxyOrderRequest(ready)
  return { ...request, cids: cartids, zrid: 'collects', rulefee: rulefee || undefined }
}

/** The customer pays the full price: coupons and rebate money are the own ones of whoever pays. */
export const proxyPayment = (ready: ReadyOrder, dkxdkey: string): PayForm => ({
  title: ORDER_TITLE,
  payfor: 'dkxd',
  typekey: 'expay',
  once: true,
  money: formatMoney(addMoney(ready.data.sumprice, ready.data.buyercomm, ready.rule.transfee)),
  data: { dkxdkey },
  // each key stands for the order as it was then: a changed one is not paid through an earlier link
  goods: { ...proxyOrderRequest(ready), key: dkxdkey },
})
