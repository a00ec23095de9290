import { addMoney, subtractMoney } from '../../src/services/format/money'
import { ORDER_STATUS } from '../../src/types/orders/order'
import { marketSlice, type Device } from '../core/devices'
import { marketOrders, type MarketOrder } from './market-orders'
import type { StoredBigOrder, StoredItem, StoredOrder } from './stored-order'

/** The bar codes on the bundles of a line, one for each: "OI10045-1", "OI10045-2" … */
export const barcodesOf = ({ id, quantity }: StoredItem): string[] => Array.from({ length: quantity }, (_, at) => `OI${id}-${at + 1}`)

/** The lines of a big order that are delivered, each with its sub-order. */
export const linesOf = ({ orders }: StoredBigOrder): { order: StoredOrder; item: StoredItem }[] =>
  orders.filter(({ status }) => status !== ORDER_STATUS.cancelled).flatMap((order) => order.items.map((item) => ({ order, item })))

/** What a line has cost in the end: without what its claims have brought back. */
export const keptValue = ({ sumprice, aftersales, secaftersales }: StoredItem): number =>
  subtractMoney(sumprice, aftersales?.uservalue, secaftersales?.uservalue)

/** What the goods of a big order have cost in the end: those that were cancelled nothing. */
export const keptGoods = (big: StoredBigOrder): number => addMoney(...linesOf(big).map(({ item }) => keptValue(item)))

/** What a bar code belongs to. */
export function bundleOf(device: Device, code: string): (MarketOrder & { order: StoredOrder; item: StoredItem }) | undefined {
  const itemId = Number(/^OI(\d+)-/.exec(code)?.[1])
  for (const { buyer, big } of marketOrders(device)) {
    const line = linesOf(big).find(({ item }) => item.id === itemId && barcodesOf(item).includes(code))
    if (line) return { buyer, big, ...line }
  }
}

/** The bar codes that have been read: at the pickup site, and by the buyer. */
export const scannedCodes = marketSlice(() => ({ site: new Set<string>(), buyer: new Set<string>() }))
