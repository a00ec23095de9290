import { subtractMoney } from '@/services/format/money'
import { $parseInt, roundText } from '@/services/format/number'
import { SLOTS, type ListedSale, type Slot } from '@/types/flash-sales/sale.api'

/** A slot's start or end. */
export type Moment = `${Slot}${'St' | 'Et'}`
/** Unix seconds, of the slots that have been shown */
export type Moments = Partial<Record<Moment, number>>

const MOMENTS = SLOTS.flatMap((slot): Moment[] => [`${slot}St`, `${slot}Et`])

export const slotAt = (hour: number): Slot => (hour >= 12 && hour < 17 ? 'second' : hour >= 17 && hour < 23 ? 'third' : 'first')

/** The first moment of the day that is still to come. */
export const nextMoment = (known: Moments, now: number): Moment | undefined => MOMENTS.find((moment) => known[moment]! * 1000 > now)

/** What a bundle saves, and how much of the offer is taken. */
export function figuresOf({
  product_price,
  price,
  stock,
  hotsaleinfo,
}: Pick<ListedSale, 'product_price' | 'price' | 'stock' | 'hotsaleinfo'>) {
  const saved = subtractMoney(product_price, price)
  const sold = $parseInt(hotsaleinfo?.quantity)
  const total = $parseInt(stock) + sold
  return { saveprice: saved > 0 ? roundText(saved, 1) : 0, percent: total ? Math.floor((sold * 100) / total) : 0, sold, total }
}
