import type { Product } from '../../src/types/product/product'
import type { Account } from '../core/accounts'
import type { Device } from '../core/devices'
import { bigOrdersOf } from '../orders/orders'
import { products } from '../product/products'

/** What a user has bought and the market still lists, the latest first. */
export function boughtProducts(device: Device, account: Account): Product[] {
  const ids = bigOrdersOf(device, account).flatMap(({ orders }) => orders.flatMap(({ items }) => items.map(({ pid }) => pid)))
  return [...new Set(ids)].flatMap((id) => products(device).get(Number(id)) ?? [])
}

/** Keeps a product out of the user's lists, or lets it in again. */
export function switchBlocked({ user }: Account, pid: number): object {
  const blocked = (user.userexcludesuplierpproduct ?? []) as number[]
  user.userexcludesuplierpproduct = blocked.includes(pid) ? blocked.filter((id) => id !== pid) : [...blocked, pid]
  return {}
}
