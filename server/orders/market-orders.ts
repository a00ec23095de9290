import type { Account } from '../core/accounts'
import type { Device } from '../core/devices'
import { everybody } from '../core/session'
import { bigOrdersOf } from './orders'
import type { StoredBigOrder } from './stored-order'

export interface MarketOrder {
  buyer: Account
  /** the stored record itself; its `pickupsite` tells where it is collected */
  big: StoredBigOrder
}

/** The big orders of all buyers of a market, newest first: what site keepers, agents and suppliers choose theirs from. */
export const marketOrders = (device: Device): MarketOrder[] =>
  everybody(device)
    .flatMap((buyer) => bigOrdersOf(device, buyer).map((big) => ({ buyer, big })))
    .sort((a, b) => b.big.date.timestamp - a.big.date.timestamp)
