import type { Account } from '../core/accounts'
import type { Device } from '../core/devices'
import { bigOrdersOf } from '../orders/orders'

/** Ids of the products that a user keeps out of the lists; they travel in the user's record. */
export const blockedProducts = ({ user }: Account): number[] => (user.userexcludesuplierpproduct ?? []) as number[]

/** Blocks a product or lets it in again; the lines of the user's orders show it too. */
export function setBlocked(device: Device, account: Account, pid: number, blocked: boolean): void {
  const others = blockedProducts(account).filter((id) => id !== pid)
  account.user.userexcludesuplierpproduct = blocked ? [...others, pid] : others
  const lines = bigOrdersOf(device, account).flatMap(({ orders }) => orders.flatMap(({ items }) => items))
  for (const line of lines) if (line.pid === pid) line.ishidepproduct = blocked ? { id: line.id } : undefined
}
