import { addMoney } from '../../src/services/format/money'
import type { Account } from '../core/accounts'
import { now } from '../core/clock'
import { userSlice, type Device } from '../core/devices'
import { Refusal } from '../core/handlers'

export interface WalletEntry {
  title: string
  /** yuan; below 0 when paid out */
  money: number
  /** what the wallet held afterwards */
  balance: number
  at: number
}

/** What went into a user's wallet and out of it, newest first. */
export const walletEntries = userSlice((): WalletEntry[] => [])

export const balanceOf = (account: Account): number => account.user.money ?? 0

export function checkBalance(account: Account, money: number): void {
  if (balanceOf(account) < money) throw new Refusal('余额不足，请先充值')
}

/** Puts money into the wallet, or takes it out (below 0). The user's `money` is the balance. */
export function moveMoney(device: Device, account: Account, money: number, title: string): void {
  checkBalance(account, -money)
  const balance = addMoney(balanceOf(account), money)
  account.user.money = balance
  if (money) walletEntries(device, account).unshift({ title, money, balance, at: now() })
}
