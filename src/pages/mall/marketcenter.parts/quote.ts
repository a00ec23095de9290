import { $substring } from '@/services/format/text'
import type { Quote } from '@/types/quotes/quote.api'

/** The name in the room that is left of its cell; the brand stands beside it, so it is taken out of it. */
export function shortName({ name, brand }: Pick<Quote, 'name' | 'brand'>): string {
  if (!brand) return $substring(name, 6)
  const literal = brand.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&')
  return $substring(String(name ?? '').replace(new RegExp(`\\(*${literal}[牌 )]*`), ''), 4)
}

/** The rate of change with one sign, which is that of the change; none where nothing changed. */
export function rateText({ price, dprice, rateprice = 0 }: Pick<Quote, 'price' | 'dprice' | 'rateprice'>): string {
  if (!price) return `${rateprice ?? 0}%`
  const sign = Number(dprice) > 0 ? '+' : Number(dprice) < 0 ? '-' : ''
  return `${sign}${String(rateprice ?? 0).replace(/^[+-]/, '')}%`
}

/** A column goes through its order, the reverse and none; a tap on another column first ends the order. */
export const nextOrder = (orderby: string, column: string): string => (orderby ? (orderby === column ? `-${column}` : '') : column)
