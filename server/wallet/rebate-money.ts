import { addMoney, multiplyMoney } from '../../src/services/format/money'
import type { Account } from '../core/accounts'
import { userSlice, type Device } from '../core/devices'
import { daysAgo } from '../core/handlers'

const entry = (money: number, days: number, order?: number) => ({
  order,
  rtype_text: money < 0 ? '订单抵扣' : '采购返利',
  reason: money < 0 ? '下单时使用返还金' : '订单完成，按实付花款返还',
  money,
  created: daysAgo(days),
})

/** What a user has earned by buying and what was taken off orders, newest first. */
export const rebateLog = userSlice(({ user }) =>
  user.vipflag ? [entry(38.6, 1), entry(-25, 1.2), entry(52.3, 3.4), entry(46.5, 9.1), entry(74, 33)] : [],
)

/** What is left of it for the next orders, yuan. */
export const rebateMoney = (device: Device, account: Account): { readonly money: number } => ({
  // a refund may have come after it was spent
  money: Math.max(0, addMoney(...rebateLog(device, account).map(({ money }) => money))),
})

export function spendRebate(device: Device, account: Account, money: number): void {
  if (money) rebateLog(device, account).unshift(entry(-money, 0))
}

/** A finished order brings what its confirmation has promised. */
export const rebateFor = (goods: number): number => multiplyMoney(goods, 0.01)

export function earnRebate(device: Device, account: Account, order: number, goods: number): void {
  if (rebateFor(goods)) rebateLog(device, account).unshift(entry(rebateFor(goods), 0, order))
}

/** After a refund it has brought less. */
export function correctRebate(device: Device, account: Account, order: number, goods: number): void {
  for (const earned of rebateLog(device, account)) if (earned.order === order) earned.money = rebateFor(goods)
}

/** How much of it one order may use. */
export const REBATE_RATE = 0.2
