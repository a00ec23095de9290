import { addMoney } from '@/services/format/money'
import { $monitor } from '@/services/monitor'
import { ENDED, NOT_STARTED, RUNNING, type ListedSale } from '@/types/flash-sales/sale.api'

/** What the buyer sees and pays for a bundle. */
export const priceOf = ({ price, addprice }: ListedSale): number => addMoney(price, addprice)

/** The state at a time in ms. A start or an end that has passed since the record came counts. */
export function stateAt({ status, starttime, endtime }: Pick<ListedSale, 'status' | 'starttime' | 'endtime'>, time: number): number {
  const loaded = parseInt(String(status), 10)
  if (Number(endtime?.timestamp) * 1000 <= time) return ENDED
  return loaded === NOT_STARTED && Number(starttime?.timestamp) * 1000 <= time ? RUNNING : loaded
}

/** Begins a purchase: the record for the pick-product sheet. It is a copy, so the card keeps its own price. */
export function startBuying(sale: ListedSale): ListedSale {
  void $monitor({ content: `立即秒杀: ${sale.id}`, id: sale.id })
  return { ...sale, images: sale.images || sale.firstimg, price: priceOf(sale), quantity: Number(sale.quantity) || sale.minquantity }
}
