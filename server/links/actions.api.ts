/*
 * Answers three actions that start from a link or code: a sign-in request, a payment to be made
 * later and a form for paying by code. They all need a signed-in user and the one key, and refuse
 * otherwise. The answer to the sign-in request is kept per device, the delayed pay order per user.
 */
import { marketSlice, userSlice } from '../core/devices'
import { handle, Refusal, signedIn } from '../core/handlers'
import { addPayOrder, type PayOrder } from '../pay/pay-orders'
import { payTypesFor } from '../pay/pay-types'

/** The one key that every kind of link works with here. */
const KEY = 'sample'
const fee = { payfor: 'test', title: '冷链运费补差', money: 36.5 }

const signIn = marketSlice(() => ({ answered: false }))
const delayed = userSlice((): { order?: PayOrder } => ({}))

handle({
  'user/doAuthAction': ({ key, action }, context) => {
    signedIn(context)
    const asked = signIn(context.device)
    if (key !== KEY || asked.answered) throw new Refusal('登录请求已失效')
    // The action "ready" leaves the request open; another action answers it, and after that even
    // "ready" is refused.
    asked.answered = action !== 'ready'
    return { city: '云南省昆明市' }
  },
  'pay/getDelay': ({ key }, context) => {
    const account = signedIn(context)
    if (key !== KEY) throw new Refusal('支付单不存在')
    // The pay order is made on the first call and kept, so opening the link again gives the same
    // id instead of a second order.
    const { id, title, money } = (delayed(context.device, account).order ??= addPayOrder(context, {
      ...fee,
      account,
      fromWallet: 0,
      data: undefined,
    }))
    const paytype = payTypesFor(context, fee.payfor, money).find((type) => type.key === 'bankweb')!
    return { payorder: { id, title, paymoney: money }, paytype, paykey: key }
  },
  'pay/doCodePayAction': ({ key, action }, context) => {
    signedIn(context)
    if (key !== KEY) throw new Refusal('收款码已失效')
    return action === 'ready' ? { payform: fee } : {}
  },
})
