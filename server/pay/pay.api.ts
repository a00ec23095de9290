/*
 * Takes a payment from the question of how to pay to its result. 'pay/getMoneyPayTypes' notes the
 * full price, 'pay/payRequest' makes an order for what the wallet leaves of it, and 'pay/readyPay'
 * starts the chosen channel. A bank card ends with 'pay/fastPayConfirm'. An order that another
 * person is to pay is settled by the 'expay' effect, once that person's own order is paid.
 */
import { addMoney, subtractMoney } from '../../src/services/format/money'
import type { PaidData, PayFields, ReadyData, ReadyRequest } from '../../src/types/pay/pay.api'
import { now } from '../core/clock'
import { deviceSlice } from '../core/devices'
import { Answer, Refusal, signedIn, type Context, handle } from '../core/handlers'
import { sendCode, takeCode } from '../core/sms'
import { steerings } from '../core/steer'
import { balanceOf, checkBalance } from '../wallet/wallet'
import { addPayOrder, lastUnpaid, onPaid, payOrder, payOrderByKey, payOrderOf } from './pay-orders'
import { invoke, payTypesFor } from './pay-types'

const MINUTES_FOR_OTHERS = 30

/** the full price last asked about, by purpose: an order is made for what the wallet leaves of it */
const prices = deviceSlice(() => new Map<string, number>())

/** purposes that put money into the wallet take none out of it */
const usesWallet = (payfor: string) => payfor !== 'recharge'

function orderFields(context: Context, { payfor, title = '', money, datajson, balance }: PayFields) {
  const account = signedIn(context)
  const rest = Number(money)
  // Written as a negation so that NaN is refused as well. Zero is fine except for a recharge.
  if (!(rest >= 0) || (payfor === 'recharge' && !rest)) throw new Refusal('金额不正确')
  // With 100 as the price last asked for this purpose and 70 requested, 30 come from the wallet.
  // The price must have been asked before, on the same device.
  const fromWallet = balance && usesWallet(payfor) ? Math.max(0, subtractMoney(prices(context.device).get(payfor), rest)) : 0
  return { account, payfor, title, money: rest, fromWallet, data: datajson ? JSON.parse(datajson) : undefined }
}

function ready({ poid, ptid, kwargs }: ReadyRequest, context: Context): ReadyData | Answer<ReadyData> {
  const order = payOrderOf(context, poid)
  // Checked before the channel starts, so that nobody is sent to pay outside while the wallet
  // cannot cover its part. `payOrder` checks again, as the balance may have changed by then.
  checkBalance(order.account, order.fromWallet)
  const invocation = invoke(order, context, ptid, kwargs ?? {})
  // No invocation means that `payOrder` has run, so `paid` is set.
  if (!invocation) return order.paid!
  // the text of a code goes the way of all codes: not into the data
  if (invocation.invoketype !== 'code') return { ready: invocation }
  const { data: msg, ...rest } = invocation
  return new Answer({ msg, data: { ready: rest } })
}

handle({
  'pay/getMoneyPayTypes': ({ money, payfor }, context) => {
    const { account } = context.device
    // Overwrites the earlier price for this purpose; `orderFields` works with the last one.
    prices(context.device).set(payfor, Number(money))
    return {
      types: payTypesFor(context, payfor, Number(money)),
      money: account ? balanceOf(account).toFixed(2) : 0,
      balance: !!account && usesWallet(payfor) && Number(money) > 0 && balanceOf(account) > 0,
    }
  },
  'pay/payRequest': (request, context) => {
    const { id, title, money } = addPayOrder(context, orderFields(context, request))
    return { id, title, paymoney: money }
  },
  'pay/readyPay': ready,
  'pay/readyPayFast': ready,
  'pay/fastPaySendSms': ({ poid }, context) => {
    const order = payOrderOf(context, poid)
    return new Answer({ msg: sendCode(context.device, `pay-${order.id}`, order.account.phone), data: { kwargs: { serial: order.key } } })
  },
  'pay/fastPayConfirm': ({ poid, kwargs }, context) => {
    const order = payOrderOf(context, poid)
    // The code must be accepted before the order is paid. It goes by the name under which
    // `startBankCard` and 'pay/fastPaySendSms' file it.
    if (!takeCode(context.device, `pay-${order.id}`, kwargs.code)) throw new Refusal('验证码不正确')
    payOrder(order)
    return { success: true }
  },
  'pay/checkPayResult': ({ poid }, context) => payOrderOf(context, poid).paid ?? {},
  'pay/createExPay': (request, context) => {
    // In Unix seconds: 30 minutes add 1,800.
    const expiry = Math.floor(now() / 1000) + MINUTES_FOR_OTHERS * 60
    // The wallet is left out, so the other person is asked for the full amount.
    const { key, money } = addPayOrder(context, { ...orderFields(context, { ...request, balance: false }), expiry })
    return { key, expiry, total: money.toFixed(2) }
  },
  'pay/checkExPay': ({ key }) => payOrderByKey(key)?.paid ?? {},
})

// `data.key` names the order that was asked for; `money` and `fromWallet` are those of the payer's
// own order.
onPaid('expay', (_context, { data, money, fromWallet }) => {
  const order = payOrderByKey(data?.key)
  if (!order || order.paid) throw new Refusal(order ? '已经有人付过了' : '代付不存在')
  // Both parts count: 70 from outside and 30 from the wallet settle an order of 100.
  if (addMoney(money, fromWallet) !== order.money) throw new Refusal('金额不正确')
  // Runs before the payer's own order is booked. If the asked order has expired, the refusal
  // leaves the payer's order unpaid too.
  return payOrder(order).payres
})

/** the money of the device's newest unpaid order has come in */
steerings.confirmPay = (device): PaidData | null => {
  const order = lastUnpaid({ device })
  return order ? payOrder(order) : null
}
