import { asList } from '@/services/format/list'
import { $round } from '@/services/format/number'
import type { MarketItem, MarketPrices } from '@/types/home/home'

export interface QuotedItem extends MarketItem {
  /** change in per cent of yesterday's price */
  rateprice: number
  /** the prices of the last days */
  course: number[]
}

const quoted = (item: MarketItem): QuotedItem => ({
  ...item,
  rateprice: Number(item.yprice) ? $round((100 * Number(item.dprice)) / Number(item.yprice), 2) : 0,
  course: asList(item.items?.ydata).map(Number),
})

/** Prices that rise and prices that fall; nothing unless there are both lists and something in them. */
export function quotedMarket({ upitems, downitem }: MarketPrices): { up: QuotedItem[]; down: QuotedItem[] } | undefined {
  if (!Array.isArray(upitems) || !Array.isArray(downitem)) return
  const [up, down] = [upitems, downitem].map((items) => asList(items).map(quoted)) as [QuotedItem[], QuotedItem[]]
  return up.length + down.length ? { up, down } : undefined
}
