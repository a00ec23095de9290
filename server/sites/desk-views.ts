/*
 * Turns stored big orders into what the desk of a pickup site shows: a row in a list, the details,
 * a sheet for scanning and a printed receipt. The orders themselves are not changed here. What
 * keepers add is kept apart in siteNotes, shared within a market, and all views but the scanning
 * sheet read it afresh, so a new fee or missing bundle shows the next time.
 */
import { formatMoney } from '../../src/services/format/money'
import type { SiteOrder, SiteOrderDetail, SiteOrderItem, SiteScanOrder } from '../../src/types/sites/desk.api'
import type { Account } from '../core/accounts'
import { marketSlice, type Device } from '../core/devices'
import { barcodesOf, linesOf } from '../orders/bundles'
import type { MarketOrder } from '../orders/market-orders'
import { basicsOf, propertiesOf } from '../orders/order-views'
import type { StoredBigOrder, StoredItem, StoredOrder } from '../orders/stored-order'

/** What keepers have noted: fees by big order, missing bundles by order item. */
export const siteNotes = marketSlice(() => ({ fees: new Map<number, number>(), missing: new Map<number, number>() }))

/**
 * A weight of 0 counts as not weighed yet, and the estimate takes its place. With neither the
 * result is 0, so sums stay numbers.
 */
export const weightOf = (big: StoredBigOrder): number => big.weight || big.possibleweight || 0

const buyerOf = ({ user, phone }: Account) => ({ showname: user.name ?? '', phone })
/**
 * An order without a supplier gives undefined instead of an object with empty names.
 */
const sellerOf = ({ supplier }: StoredOrder) => supplier && { id: supplier.id, name: supplier.name, showname: supplier.name }

/** `ofDay`: all orders of its site and day, among which it has its share of the weight. */
export function listed(device: Device, { buyer, big }: MarketOrder, ofDay: MarketOrder[]): SiteOrder {
  const { id, bigordernum, date, feedback, bigordermark, weight, possibleweight } = big
  // The share is a percentage of this sum: an order of 5 in a day of 20 gets 25. When nothing has
  // a weight, the division below is by 1 and the share is 0. An ofDay without the order itself
  // would make the share wrong, even above 100.
  const dayWeight = ofDay.reduce((sum, each) => sum + weightOf(each.big), 0)
  return {
    id,
    bigordernum,
    date,
    feedback,
    bigordermark,
    weight,
    possibleweight,
    buyer: buyerOf(buyer),
    advancerule_text: big.logisticsmsg,
    sentdate: big.orders.some(({ sent }) => sent) ? date.date : '',
    possiblepickupsiterate: Number(formatMoney((weightOf(big) * 100) / (dayWeight || 1))),
    pickupsite_fee: siteNotes(device).fees.get(id) ?? 0,
    logisticsname: big.logisticsv2?.logisticsname,
  }
}

export function detailOf(device: Device, big: StoredBigOrder): SiteOrderDetail {
  // Used for both the flat list and the orders below, so an item shows the same missing count in
  // both. Nothing noted means 0.
  const itemOf = (item: StoredItem): SiteOrderItem => ({
    ...basicsOf(item),
    pickupsitereason: { qh: siteNotes(device).missing.get(item.id) ?? 0 },
  })
  // One flat list across all sellers, for going through the whole delivery; the orders further
  // down keep the items under their seller.
  const items = linesOf(big).map(({ order, item }) => ({
    supplier: sellerOf(order),
    pproduct: { name: item.name },
    attribute: item.attribute,
    quantity: item.quantity,
    item: itemOf(item),
  }))
  return {
    remark: big.remark,
    orderstat: { items, sum: { quantity: items.reduce((sum, { quantity }) => sum + quantity, 0) } },
    orders: big.orders.map((order) => {
      const { status_text, created, quantity, totalprice } = order
      return { supplier: sellerOf(order), status_text, created, quantity, totalprice, items: order.items.map(itemOf) }
    }),
  }
}

/**
 * Gives a line the barcodes of all its bundles, so that a scanned label can be matched to its
 * item. The total is summed from these lines and so agrees with what is listed.
 */
export function withLabels({ buyer, big }: MarketOrder): SiteScanOrder {
  const items = linesOf(big).map(({ order, item }) => ({
    id: item.id,
    name: item.name,
    attribute: item.attribute,
    quantity: item.quantity,
    seller_text: order.supplier?.name,
    barcodes: barcodesOf(item).map((code) => ({ code })),
  }))
  return {
    buyer: buyerOf(buyer),
    bigordermark: big.bigordermark,
    bigorderquantity: items.reduce((sum, { quantity }) => sum + quantity, 0),
    items,
  }
}

export function receiptOf(device: Device, { buyer, big }: MarketOrder): string {
  const { fees, missing } = siteNotes(device)
  // The shortage is added only where a keeper noted one above 0: an item with 2 missing ends in
  // 缺货×2, a complete one just in its quantity.
  const lines = linesOf(big).map(
    ({ item }) => `${item.name} ${propertiesOf(item)} ×${item.quantity}${missing.get(item.id) ? ` 缺货×${missing.get(item.id)}` : ''}`,
  )
  // One text with a line per entry, in the order in which it is to be read: the order, its buyer
  // and mark, the goods, and the fee last.
  return [
    big.bigordernum,
    `买家：${buyer.user.name}`,
    `货位号：${big.bigordermark}`,
    ...lines,
    `接货配送费：${formatMoney(fees.get(big.id))}`,
  ].join('\n')
}
