import { reachedTier } from '@/features/product/tiers'
import { asList } from '@/services/format/list'
import { formatMoney } from '@/services/format/money'
import { $parseInt } from '@/services/format/number'
import { formatDate } from '@/services/format/time'
import type { CollectProduct } from '@/types/collect/collect'

/** The price of a bundle when so many are bought. */
export const bulkprice = ({ bulkset, sellprice }: CollectProduct, quantity: number): string =>
  formatMoney(reachedTier(asList(bulkset), quantity)?.price ?? sellprice)

/** The nearest quantity that can be bought; 0 when there is less than one has to take. */
export function fitQuantity(product: CollectProduct, quantity: number): number {
  const [stock, least] = [$parseInt(product.stock), Math.max(1, $parseInt(product.minquantity))]
  return least > stock ? 0 : Math.max(least, Math.min(quantity, stock))
}

/** A time of day in seconds; NaN for what is none. */
function secondsOf(time: unknown): number {
  const [, hours, minutes, seconds = 0] = /^\s*(\d\d?):(\d\d?)(?::(\d\d?))?\s*$/.exec(String(time)) ?? []
  return Number(hours) * 3600 + Number(minutes) * 60 + Number(seconds)
}

/** Why nothing can be bought at this hour; "" when it can. A time that cannot be read bars nobody. */
export function closedText({ starttime, endtime }: CollectProduct, now = new Date()): string {
  const [start, end, present] = [secondsOf(starttime), secondsOf(endtime), secondsOf(formatDate(now, 'hh:mm:ss'))]
  // a window that crosses midnight is closed between its end and its next start
  if (end < start) return present > end && present < start ? '即将开始' : ''
  if (present < start) return '即将开始'
  return present > end ? '该集采已经结束了' : ''
}
