/*
 * Knows the ways to pay, which of them a purpose may use and how each goes on. `payTypesFor` lists
 * them for the client, and `invoke` starts the one that was picked by its id. A channel either
 * pays at once and returns nothing, or returns an instruction for the client while the order stays
 * unpaid until `payOrder` is called for it.
 */
import type { PayInvocation, PayType } from '../../src/types/pay/pay.api'
import { Refusal, type Context } from '../core/handlers'
import { sendCode } from '../core/sms'
import { balanceOf } from '../wallet/wallet'
import { payOrder, type PayOrder } from './pay-orders'

interface Channel extends PayType {
  /** how a payment goes on; nothing when it is done at once */
  invoke?: (order: PayOrder, context: Context, steps: Record<string, unknown>) => PayInvocation | void
}

/**
 * The page finds the order by this key alone, so it also opens outside the device that made the
 * order.
 */
const cashier = (order: PayOrder, { origin }: Context) => `${origin}/pay/cashier?key=${order.key}`

function startBankCard(order: PayOrder, { device }: Context, steps: Record<string, unknown>): PayInvocation {
  // The first step must say that a card has been chosen; no code is sent before.
  if (!steps.fastpay) throw new Refusal('请选择银行卡')
  // The code is filed under `pay-` and the order's id. 'pay/fastPayConfirm' takes it by the same
  // name, so the two must change together.
  return { invoketype: 'code', data: sendCode(device, `pay-${order.id}`, order.account.phone), kwargs: { serial: order.key } }
}

/**
 * Ids must differ across both lists, because `invoke` searches them as one. 'expay' has no
 * `invoke` and cannot be started that way: a request to another person is made by
 * 'pay/createExPay'.
 */
const channels: Channel[] = [
  { id: 0, key: 'balance', name: '余额支付', invoke: (order) => void payOrder(order, true) },
  {
    id: 1,
    key: 'wxpay',
    name: '微信支付',
    invoke: (order) => ({ invoketype: 'ewxa', data: { path: `/pages/pay/index?key=${order.key}` } }),
  },
  { id: 2, key: 'alipay', name: '支付宝', invoke: (order) => ({ invoketype: 'app', orderInfo: order.key }) },
  { id: 3, key: 'bankweb', name: '网银支付', invoke: (order, context) => ({ invoketype: 'url', url: cashier(order, context) }) },
  { id: 4, key: 'bankcard', type: 'fastpay', name: '银行卡', invoke: startBankCard },
  {
    id: 5,
    key: 'transfer',
    name: '线下转账',
    invoke: (order) => ({ invoketype: 'offline', data: `请转账并备注 ${order.id}，到账后自动完成` }),
  },
  { id: 6, key: 'expay', name: '找人代付' },
]

/** offered for test payments only */
const testChannels: Channel[] = [
  { id: 7, key: 'wxa', name: '小程序', invoke: (order) => ({ invoketype: 'wxa', path: `/pages/pay/index?key=${order.key}` }) },
  {
    id: 8,
    key: 'jdpay',
    name: '聚合支付',
    invoke: (order, context) => ({ invoketype: 'jdwxa', data: { jdwxaurl: cashier(order, context) } }),
  },
  { id: 9, key: 'handover', name: '跳转支付', goto: '/pages/utils/wxapay' },
]

/** what some purposes may be paid with; the others with all */
const allowed: Record<string, string[]> = {
  recharge: ['wxpay', 'alipay', 'bankweb', 'bankcard', 'transfer'],
  expay: ['balance', 'wxpay', 'alipay', 'bankweb', 'bankcard'],
  fastorder: ['bankweb'],
}

export function payTypesFor({ device, origin }: Context, payfor: string, money: number): PayType[] {
  // A purpose without an entry in `allowed` keeps the whole list. With 20 in the wallet and 50 to
  // pay, the balance stays in it but carries a tip and a link; without an account there is no tip.
  const all = payfor === 'test' ? [...channels, ...testChannels] : channels
  return all
    .filter(({ key }) => allowed[payfor]?.includes(key) ?? true)
    .map(({ invoke: _invoke, ...type }) => ({
      ...type,
      logo: `${origin}/pay/logo/${type.key}`,
      ...(type.key === 'balance' &&
        device.account &&
        balanceOf(device.account) < money && { tips: '余额不足，是否前往充值？', url: '/pages/me/withdraw' }),
    }))
}

/** Begins to pay an order; nothing comes back when it is paid with that. */
export function invoke(order: PayOrder, context: Context, typeId: unknown, steps: Record<string, unknown>): PayInvocation | void {
  // Compared as text, so 1 and '1' pick the same channel.
  const channel = [...channels, ...testChannels].find(({ id }) => String(id) === String(typeId))
  if (!channel?.invoke) throw new Refusal('不支持该支付方式')
  // With nothing left to pay outside, as when the wallet covers the price, the order is paid at
  // once whichever channel was picked. One already paid keeps its result.
  if (order.paid || !order.money) return void payOrder(order)
  return channel.invoke(order, context, steps)
}
