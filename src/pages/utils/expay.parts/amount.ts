import { addMoney, formatMoney } from '@/services/format/money'
import type { ProxyOrderSummary } from '@/types/confirm/proxy-order.api'

/** What a proxy order costs, whatever the payment asked for it says. */
export const proxyOrderAmount = ({ sumprice, buyercomm, transfee }: ProxyOrderSummary): string =>
  formatMoney(addMoney(sumprice, buyercomm, transfee))
