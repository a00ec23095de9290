/*
 * Serves the checkout pages: it prices what is about to be ordered, checks it, lists the ways to
 * send it, and has the orders placed once they are paid. The confirmation keeps its checkout for
 * the device under a new key, and the logistics call reads it back by that key, so it has to come
 * second. The checks work the checkout out again from the request instead. At the end, three
 * payment purposes are tied to placeOrder, each with its own channel.
 */
import { randomUUID } from 'node:crypto'
import type { ConfirmData } from '../../src/types/confirm/confirm'
import type { CheckRequest, ConfirmLogisticsData, ConfirmRequest, RuleGroup } from '../../src/types/confirm/confirm.api'
import { deviceSlice } from '../core/devices'
import { Refusal, signedIn, handle, type Context } from '../core/handlers'
import { unused } from '../coupons/coupons'
import { onPaid } from '../pay/pay-orders'
import { addressOf } from '../places/addresses'
import { phoneOf, warehouses } from '../product/catalogue/sellers'
import { hasVipPrices, stationOf } from '../product/products'
import { makeUsual, sitesFor } from '../sites/pickup-sites'
import { REBATE_RATE, rebateFor, rebateMoney } from '../wallet/rebate-money'
import { checkoutOf, checkStock, linesOf, vipSaving, type Channel, type Checkout } from './checkout'
import { isNearMarket, usualRules } from './logistics'
import { placeOrder } from './place-order'
import { proxyOrderOf } from './proxy-orders'

/** What each order can be sent with, by the key that its confirmation has named. */
const offered = deviceSlice(() => new Map<string, Checkout>())

/**
 * These are typekey values from logistics.ts; a key renamed there has to be renamed here, or its
 * rule moves out of the recommended list.
 */
const RECOMMENDED = ['free', 'coldchain', 'self']
/**
 * In each entry the first string is the heading and the others are its lines, so an entry may have
 * more than one line, as the delivery times do.
 */
const TOUR_NOTES = [
  ['配送范围', '昆明主城区及呈贡的花店，送到店门口。'],
  ['配送时间', '上午单 14 点前送达', '下午单次日 8 点前送达'],
  ['短运费', '未达到包邮重量的订单，需要支付短运费。'],
]
const CARRIER_NOTES = [
  ['运费', '按预估重量预收，发货后按实际重量多退少补。'],
  ['提货', '除配送到店外，提货、转货和配送费由收货人支付。'],
]

/**
 * Shared by both confirmation pages, so that they report the same totals under the same names. The
 * count is the number of rows, while the quantity is the number of bundles.
 */
const sumsOf = ({ rows, bundles, kg, goods, commission, supplierDiscount }: Checkout) => ({
  count: rows.length,
  quantity: bundles,
  weight: kg,
  sumprice: goods,
  buyercomm: commission,
  scpmoney: supplierDiscount,
})

function confirmData(request: ConfirmRequest, context: Context, channel: Channel): ConfirmData {
  const account = signedIn(context)
  const { device } = context
  const checkout = checkoutOf(device, account, request, channel)
  const { rows, goods, address, sites, site, sharable, rules, supplierDiscount } = checkout
  const [isvip, saved] = [hasVipPrices(account), vipSaving(account, checkout)]
  // Each confirmation gets a key of its own, so a page opened earlier still finds the checkout it
  // was shown, not that of a later one.
  const rulecachekey = `${channel === 'collects' ? 'pfmrule' : 'rule'}-${randomUUID()}`
  offered(device).set(rulecachekey, checkout)
  // Counts a coupon only if it is tied to no subid or shop, has a usedarea, and its minimum is met
  // by the goods after the supplier's discount. With goods of 100 and a discount of 20, a minimum
  // of 80 counts and one of 90 does not.
  const usable = unused(device, account).filter(
    ({ subid, shop, usedarea, minconsume = 0 }) => !subid && !shop && usedarea && minconsume <= goods - supplierDiscount,
  )
  // Without an address the key is held back, so the client has nothing to ask the logistics call
  // with. An unknown whid falls back to the first warehouse, and commdata is sent only if there is
  // a saving to show.
  return {
    warehouse: warehouses.find(({ id }) => id === Number(request.whid)) ?? warehouses[0],
    address,
    pickupsite: sites,
    allowpickupsite: sharable,
    selectpickupsite: site,
    userpickupsite: sites.find((each) => each.default),

    advanceruledata: { rule: rules.find((rule) => rule.default), rules },
    rulecachekey: address && rulecachekey,
    signature: randomUUID(),
    cartids: rows.map(({ id }) => id).join(','),
    prids: request.prids ?? '',
    ...sumsOf(checkout),
    details: rows.map(({ product, quantity }) => ({ image: product.images?.split(';')[0], quantity })),
    otherinfo: proxyOrderOf(request.otherinfokey)?.remarks,
    commdata: saved ? { isvip, cur: { save: saved } } : undefined,

    sumrbtmoney: rebateFor(goods),
    rebatemoney: rebateMoney(device, account).money,
    rebaterate: REBATE_RATE,
    cpcount: usable.length,
  }
}

/**
 * The address is tested before the stock, so a request that lacks both is told about the address.
 * Passing settles nothing for later: placeOrder runs checkStock again when the payment arrives.
 */
function check(request: CheckRequest, context: Context) {
  const { rows, address } = checkoutOf(context.device, signedIn(context), request)
  if (!address) throw new Refusal('请选择收货地址')
  checkStock(context.device, rows)
  return { checked: true }
}

handle({
  'mall/getConfirmCart': (request, context) => confirmData(request, context, 'market'),
  'pfm/getConfirmCart': (request, context) => confirmData(request, context, 'collects'),
  'mall/getCartitemDetail': ({ cartids }, context) => linesOf(checkoutOf(context.device, signedIn(context), { cartids })),

  'mall/checkConfirmCart': check,
  'pfm/checkConfirmCart': check,

  'mall/getHourConfirmCart': (request, context) => {
    const checkout = checkoutOf(context.device, signedIn(context), request, 'hours')
    const { rows, address, rules } = checkout
    // The lines have to follow the order of rows one for one, because the products below are
    // paired with them by index.
    const lines = linesOf(checkout)
    // Station, supplier name and phone all come from the first row, so there must be at least one
    // row, and the page speaks for that row's seller.
    return {
      mall: {
        cartids: rows.map(({ id }) => id),
        warehouse: stationOf(rows[0]!.product),
        signature: randomUUID(),
        supname: rows[0]!.product.supplier?.name,
        supphone: phoneOf(rows[0]!.product.supplier!),
        products: rows.map(({ id, product }, at) => ({ id, product: { images: product.images }, cartitem: lines[at]! })),
        ...sumsOf(checkout),
        address,
        hoursable: isNearMarket(address),
        advanceruledata: { rules },
      },
    }
  },

  'mall/getConfirmLogitics': ({ rulecachekey }, { device }): ConfirmLogisticsData => {
    // The map belongs to one device, so a key that was given to another device is not found and
    // ends in the refusal below.
    const checkout = offered(device).get(rulecachekey)
    if (!checkout) throw new Refusal('物流信息已过期，请返回重新进入')
    const { rules, rows, bundles, kg } = checkout
    // A rule without a typekey lands in the second list but matches no group there, so it is not
    // shown at all.
    const [near, others] = [
      rules.filter(({ typekey }) => RECOMMENDED.includes(typekey!)),
      rules.filter(({ typekey }) => !RECOMMENDED.includes(typekey!)),
    ]
    // Picks from the rules that are not recommended. A new typekey has to be added to some group's
    // keys to appear, and a group without matches is still sent, with empty items.
    const group = (typename: string, icon: string, typenameinfo: string[][], keys: string[]): RuleGroup => ({
      typename,
      icon,
      typenameinfo,
      items: others.filter(({ typekey }) => keys.includes(typekey!)),
    })
    return {
      recadvancerule: near,
      newadvancerule: [
        group('空运快递', 'airplane', CARRIER_NOTES, ['air', 'express']),
        group('到付与代发', 'bus', [...CARRIER_NOTES, ...TOUR_NOTES], ['bus', 'sendthird']),
      ],
      advanceruledata: { count: rows.length, quantity: bundles, weight: kg },
    }
  },

  'mall/setDefaultRule': ({ addressid, ruleid }, context) => {
    // The address is stored as a number and the rule as text, because rulesFor looks up by
    // address.id and compares with String(rule.id). Other types would leave no rule marked as
    // default.
    usualRules(context.device, signedIn(context)).set(Number(addressid), String(ruleid))
    return { ruleid }
  },

  'user/getAddressPickupsitelist': ({ addressid }, context) => {
    const account = signedIn(context)
    const address = addressOf(context.device, account, addressid)
    return address ? sitesFor(context.device, account, address, 12) : []
  },

  'mall/setPickupDefault': ({ pid }, context) => {
    makeUsual(context.device, signedIn(context), pid)
    return { pid }
  },
})

onPaid('cartitems', (context, order) => placeOrder(context, order, order.data?.orderdata, 'market'))
onPaid('pfmorder', (context, order) => placeOrder(context, order, order.data?.orderdata, 'collects'))
// The order data of this purpose sits one level deeper, under mallorder. If it is absent,
// placeOrder gets undefined and refuses.
onPaid('hoursorder', (context, order) => placeOrder(context, order, order.data?.orderdata?.mallorder, 'hours'))
