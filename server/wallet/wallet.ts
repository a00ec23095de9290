import { addMoney, subtractMoney } from '../../src/services/format/money'
import type { Account } from '../core/accounts'
import { now } from '../core/clock'
import { userSlice, type Device } from '../core/devices'
import { DAY, Refusal } from '../core/handlers'
import { pastBookings } from './past-bookings'
import type { Booking, MoneyKind, WalletEntry } from './wallet-entry'

export const balanceOf = (account: Account): number => account.user.money ?? 0

/** What went into a user's wallet and out of it, newest first. The rows add up to the balance. */
export const walletEntries = userSlice((account): WalletEntry[] => {
  const past = balanceOf(account) ? pastBookings(account) : []
  const first = subtractMoney(balanceOf(account), ...past.map(({ money }) => money))
  const entries: WalletEntry[] = []
  if (first) book(entries, { title: '用户充值', kind: 'recharge', money: first, at: (past[0]?.at ?? now() - DAY) - 3_600_000 })
  for (const booking of past) book(entries, booking)
  return entries
})

function book(entries: WalletEntry[], booking: Booking, before = entries[0]?.balance): void {
  entries.unshift({ ...booking, id: entries.length + 1, balance: addMoney(before, booking.money) })
}

export function checkBalance(account: Account, money: number): void {
  if (balanceOf(account) < money) throw new Refusal('余额不足，请先充值')
}

const kindOf = (money: number, title: string): MoneyKind => (money < 0 ? 'pay' : /退|取消|售后/.test(title) ? 'refund' : 'income')

/** Puts money into the wallet, or takes it out (below 0). The user's `money` is the balance. */
export function moveMoney(device: Device, account: Account, money: number, title: string, kind = kindOf(money, title)): void {
  checkBalance(account, -money)
  if (money) book(walletEntries(device, account), { title, kind, money, at: now() }, balanceOf(account))
  account.user.money = addMoney(balanceOf(account), money)
}
