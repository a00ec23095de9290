import { addMoney } from '@/services/format/money'
import { $monitor } from '@/services/monitor'
import type { ListedSale } from '@/types/flash-sales/sale.api'

/** What the buyer sees and pays for a bundle. */
export const priceOf = ({ price, addprice }: ListedSale): number => addMoney(price, addprice)

export const statusOf = ({ status }: ListedSale): number => parseInt(String(status), 10)

/** Begins a purchase: the record for the pick-product sheet. It is a copy, so the card keeps its own price. */
export function startBuying(sale: ListedSale): ListedSale {
  void $monitor({ content: `立即秒杀: ${sale.id}`, id: sale.id })
  return { ...sale, images: sale.images || sale.firstimg, price: priceOf(sale), quantity: Number(sale.quantity) || sale.minquantity }
}
