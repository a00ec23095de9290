import { randomUUID } from 'node:crypto'
import { addMoney } from '../../src/services/format/money'
import type { PaidData } from '../../src/types/pay/pay.api'
import type { Account } from '../core/accounts'
import { now } from '../core/clock'
import { Refusal, timeValue, type Context } from '../core/handlers'
import { orderNumber } from '../orders/orders'
import { checkBalance, moveMoney } from '../wallet/wallet'

export interface PayOrder {
  id: number
  /** names the order to people outside: the payment page, the person who pays for another */
  key: string
  account: Account
  payfor: string
  title: string
  /** what belongs to the purpose */
  data: any
  /** yuan to be paid by other means than the wallet */
  money: number
  /** yuan that leave the wallet when it is paid */
  fromWallet: number
  /** Unix seconds; no end unless given */
  expiry?: number
  paid?: PaidData
}

type Entry = PayOrder & { context: Context }
type Effect = (context: Context, order: PayOrder) => Record<string, any> | void

const MOST_ORDERS = 5000
const orders = new Map<string, Entry>()
let lastId = 20260000

const effects = new Map<string, Effect>()

/**
 * What a paid order of this purpose brings about, in the market of the one who asked for it; the answer goes back as
 * the payment's `payres`. A refusal thrown here leaves the order unpaid and the wallet untouched.
 */
export const onPaid = (payfor: string, effect: Effect): void => void effects.set(payfor, effect)

export function addPayOrder(context: Context, order: Omit<PayOrder, 'id' | 'key'>): PayOrder {
  const entry = { ...order, context, id: ++lastId, key: randomUUID() }
  orders.set(entry.key, entry)
  if (orders.size > MOST_ORDERS) orders.delete(orders.keys().next().value!)
  return entry
}

/** An order of this device. */
export function payOrderOf({ device }: Context, poid: unknown): PayOrder {
  const order = [...orders.values()].find((each) => each.id === Number(poid) && each.context.device === device)
  if (!order) throw new Refusal('支付单不存在')
  return order
}

export const payOrderByKey = (key: unknown): PayOrder | undefined => orders.get(String(key))

/** The order that a device made last and has not paid. */
export const lastUnpaid = ({ device }: Pick<Context, 'device'>): PayOrder | undefined =>
  [...orders.values()].filter((each) => each.context.device === device && !each.paid).at(-1)

/** Marks an order paid, once; `byWallet` takes the whole amount out of the wallet. */
export function payOrder(order: PayOrder, byWallet = false): PaidData {
  if (order.paid) return order.paid
  if (order.expiry && order.expiry * 1000 < now()) throw new Refusal('支付已过期')
  const { context } = orders.get(order.key)!
  const fromWallet = addMoney(order.fromWallet, byWallet ? order.money : 0)
  checkBalance(order.account, fromWallet)
  const payres = effects.get(order.payfor)?.(context, order) ?? undefined
  keepBooks(context, order, fromWallet, byWallet ? 0 : order.money, payres)
  return (order.paid = { paidtime: timeValue(now()), payres })
}

/** What was paid from outside passes through the wallet, so that every payment is a row of the ledger. */
function keepBooks(
  { device }: Context,
  { account, payfor, title }: PayOrder,
  fromWallet: number,
  outside: number,
  payres: PaidData['payres'],
) {
  if (payfor === 'recharge') return moveMoney(device, account, outside, '用户充值', 'recharge')
  const orderId: unknown = payres?.order_ids?.[0]
  const number = orderId ? ` ${orderNumber(timeValue(now()), orderId)}` : ''
  const isDeposit = payfor === 'depositorder'
  moveMoney(device, account, outside, '在线支付转入', 'online')
  moveMoney(
    device,
    account,
    -addMoney(fromWallet, outside),
    (title || (isDeposit ? '支付押金' : '付款')) + number,
    isDeposit ? 'deposit' : 'pay',
  )
}
