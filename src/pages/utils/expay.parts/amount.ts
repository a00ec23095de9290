import { addMoney, formatMoney } from '@/services/money'
import type { ProxyOrderSummary } from '@/types/api/proxy-order'

/** What a proxy order costs, whatever the payment asked for it says. */
export const proxyOrderAmount = ({ sumprice, buyercomm, transfee }: ProxyOrderSummary): string =>
  formatMoney(addMoney(sumprice, buyercomm, transfee))
