import { randomUUID } from 'node:crypto'
import type { ConfirmData } from '../../src/types/confirm/confirm'
import type { ProxyOrderSummary } from '../../src/types/confirm/proxy-order.api'
import type { CartRow } from '../../src/types/product/product'

/** An order that staff have made for a customer; with a `customer` only that user pays it as their own. */
export interface ProxyOrder extends Omit<ProxyOrderSummary, 'loginuser'> {
  /** account id */
  customer?: number
  /** key of the payment that somebody is asked for */
  payment?: string
  paid?: boolean
  /** the purchase-list rows that staff have chosen, and their sub-station */
  rows?: CartRow[]
  whid?: number
  /** what staff have filled in for the customer, and the phone that they have noted */
  remarks?: ConfirmData['otherinfo']
  telphone?: string
  /** makes the orders, once it is paid */
  place?: () => void
}

const proxyOrders = new Map<string, ProxyOrder>()

/** Keeps a proxy order; the key is what a payment of the purpose "dkxd" carries as `dkxdkey`. */
export function addProxyOrder(order: ProxyOrder): string {
  const key = randomUUID()
  proxyOrders.set(key, order)
  return key
}

export const proxyOrderOf = (key: unknown): ProxyOrder | undefined => proxyOrders.get(String(key))
