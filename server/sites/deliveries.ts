import type { Account } from '../core/accounts'
import type { Device } from '../core/devices'
import type { MarketOrder } from '../orders/market-orders'
import { isZoneAgent, zoneOrders } from '../zone/zone-orders'
import { ordersAt } from './customers'
import { siteOf } from './pickup-sites'

/** What a user delivers by his own right: an agent the orders of the zone, a keeper those of his site. Nothing for others. */
export function ownDeliveries(device: Device, account: Account): MarketOrder[] | undefined {
  if (isZoneAgent(account)) return zoneOrders(device)
  const site = siteOf(device, account)
  return site && ordersAt(device, site)
}

/** Those of one day for some sites; for all, when none is named. */
export const deliveriesOf = (orders: MarketOrder[], { date, pickupsites }: { date: string; pickupsites: number[] }): MarketOrder[] =>
  orders.filter(({ big }) => big.date.date === date && (!pickupsites.length || pickupsites.includes(big.pickupsite?.id ?? 0)))
