import { asList } from '@/services/format/list'
import type { OrderDetail } from '@/types/orders/order'

/** A sub-order of which one line is looked at: its figures are the line's. */
export function asLineDetail(order: OrderDetail): OrderDetail {
  const [line] = asList(order.items)
  return line
    ? { ...order, count: 1, quantity: line.quantity, totalprice: line.sumprice, finalprice: line.sumprice }
    : { ...order, count: 1 }
}
