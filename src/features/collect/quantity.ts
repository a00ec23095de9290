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
  const [stock, least] = [$parseInt(product.stock), $parseInt(product.minquantity)]
  return least > stock ? 0 : Math.max(least, Math.min(quantity, stock))
}

/** Why nothing can be bought at this hour; "" when it can. A time that cannot be read bars nobody. */
export function closedText({ starttime, endtime }: CollectProduct, now = new Date()): string {
  const today = (time: string | undefined) => new Date(`${formatDate(now, 'yyyy/MM/dd')} ${time}`)
  if (now < today(starttime)) return '即将开始'
  return now > today(endtime) ? '该集采已经结束了' : ''
}
