import { randomUUID } from 'node:crypto'
import { multiplyMoney } from '../../src/services/format/money'
import type { ConfirmLogisticsData, RuleGroup } from '../../src/types/confirm/confirm.api'
import { deviceSlice } from '../core/devices'
import { Refusal, signedIn, handle } from '../core/handlers'
import { unused } from '../coupons/coupons'
import { onPaid } from '../pay/pay-orders'
import { addressOf } from '../places/addresses'
import { warehouses } from '../product/catalogue/sellers'
import { makeUsual, sitesFor } from '../sites/pickup-sites'
import { REBATE_RATE, rebateMoney } from '../wallet/rebate-money'
import { checkoutOf, checkStock, linesOf, vipSaving, type Checkout } from './checkout'
import { usualRules } from './logistics'
import { placeOrder } from './place-order'

/** What each order can be sent with, by the key that its confirmation has named. */
const offered = deviceSlice(() => new Map<string, Checkout>())

const TOUR_NOTES = [
  ['配送范围', '昆明主城区及呈贡的花店，送到店门口。'],
  ['配送时间', '上午单 14 点前送达', '下午单次日 8 点前送达'],
  ['短运费', '未达到包邮重量的订单，需要支付短运费。'],
]
const CARRIER_NOTES = [
  ['运费', '按预估重量预收，发货后按实际重量多退少补。'],
  ['提货', '除配送到店外，提货、转货和配送费由收货人支付。'],
]

handle({
  'mall/getConfirmCart': (request, context) => {
    const account = signedIn(context)
    const { device } = context
    const checkout = checkoutOf(device, account, request)
    const { rows, bundles, kg, goods, commission, address, sites, site, sharable, rules, supplierDiscount } = checkout
    const rulecachekey = `rule-${randomUUID()}`
    offered(device).set(rulecachekey, checkout)
    const usable = unused(device, account).filter(
      ({ subid, shop, usedarea, minconsume = 0 }) => !subid && !shop && usedarea && minconsume <= goods - supplierDiscount,
    )
    return {
      ...{ warehouse: warehouses.find(({ id }) => id === Number(request.whid)) ?? warehouses[0], address, pickupsite: sites },
      ...{ allowpickupsite: sharable, selectpickupsite: site, userpickupsite: sites.find((each) => each.default) },
      ...{
        advanceruledata: { rule: rules.find((rule) => rule.default), rules },
        rulecachekey: address && rulecachekey,
        signature: randomUUID(),
      },
      ...{ cartids: rows.map(({ id }) => id).join(','), prids: request.prids ?? '' },
      ...{ count: rows.length, quantity: bundles, weight: kg, sumprice: goods, buyercomm: commission, scpmoney: supplierDiscount },
      commdata: { isvip: !!account.user.vipflag, cur: { save: vipSaving(checkout) } },
      ...{
        sumrbtmoney: multiplyMoney(goods, 0.01),
        rebatemoney: rebateMoney(device, account).money,
        rebaterate: REBATE_RATE,
        cpcount: usable.length,
      },
    }
  },

  'mall/getCartitemDetail': ({ cartids }, context) => linesOf(checkoutOf(context.device, signedIn(context), { cartids })),

  'mall/checkConfirmCart': (request, context) => {
    const { rows, address } = checkoutOf(context.device, signedIn(context), request)
    if (!address) throw new Refusal('请选择收货地址')
    checkStock(context.device, rows)
    return { checked: true }
  },

  'mall/getConfirmLogitics': ({ rulecachekey }, { device }): ConfirmLogisticsData => {
    const checkout = offered(device).get(rulecachekey)
    if (!checkout) throw new Refusal('物流信息已过期，请返回重新进入')
    const { rules, rows, bundles, kg } = checkout
    const [near, others] = [
      rules.filter(({ typekey }) => typekey === 'free' || typekey === 'coldchain'),
      rules.filter(({ typekey }) => typekey !== 'free' && typekey !== 'coldchain'),
    ]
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

onPaid('cartitems', placeOrder)
