import { asList } from '@/services/format/list'
import type { Headline, HourSupplier, IndexData } from '@/types/home/home'

export type TickerLine = Headline & { type: 'notice' | 'news' }

/** Notices and news by turns, a notice first; what is left of the longer list follows. */
export function headlines(lists: IndexData['newsandnotice']): TickerLine[] {
  const notices = asList(lists?.notice).map((item): TickerLine => ({ ...item, type: 'notice' }))
  const news = asList(lists?.news).map((item): TickerLine => ({ ...item, type: 'news' }))
  return Array.from({ length: Math.max(notices.length, news.length) }, (_, i) => [notices[i], news[i]])
    .flat()
    .filter((item) => !!item)
}

/** Only the first supplier is shown. Where there is a coupon it takes the place of the fourth product. */
export function firstHourSupplier(hours: HourSupplier[] | null | undefined): HourSupplier | undefined {
  const [first] = asList(hours)
  if (!first) return
  const products = asList(first.products)
  return { ...first, products: first.coupon?.id ? products.filter((_, place) => place !== 3) : products }
}
