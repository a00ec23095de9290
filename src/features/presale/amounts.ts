import { addMoney, multiplyMoney } from '@/services/format/money'
import { $parseInt } from '@/services/format/number'
import type { PresellDate, PresellProduct } from '@/types/presale/presale'

/** a day can be reserved until 0.3 days before it begins, ms */
const CLOSES = 25_920_000

/** Why a date cannot be reserved at a time (ms); "" where it can. */
export function whyClosed({ date, stock }: PresellDate, time: number): string {
  if ($parseInt(stock) <= 0) return '已售罄'
  const begins = new Date(String(date).replaceAll('-', '/')).getTime()
  return begins - Math.floor(time / 1000) * 1000 < CLOSES ? '已过期' : ''
}

/** What a bundle of a date costs, with the product's surcharge. */
export const priceOn = ({ price }: PresellDate, { addprice }: Pick<PresellProduct, 'addprice'>): number => addMoney(price, addprice)

export function presellSums(price: number, quantity: number, buyerrate: number | undefined, transfee: number) {
  const service = multiplyMoney(price, quantity, buyerrate, 0.01)
  return { service, total: addMoney(multiplyMoney(price, quantity), service, transfee) }
}
