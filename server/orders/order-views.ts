import { addMoney, formatMoney } from '../../src/services/format/money'
import type { BigOrder, LogisticsEvent, OrderDetail, OrderStatRow } from '../../src/types/orders/order'
import { now } from '../core/clock'
import { DAY } from '../core/handlers'
import { ARRIVES_AFTER, orderItemOf } from './orders'
import type { StoredBigOrder, StoredItem, StoredOrder } from './stored-order'

/** What every view tells of a line. */
export function basicsOf({ id, name, image, attribute, price, quantity, sumprice }: StoredItem) {
  return { id, name, image, attribute, price, quantity, sumprice }
}

export const propertiesOf = ({ attribute }: StoredItem) =>
  Object.values(attribute ?? {})
    .map(({ value }) => value)
    .join(' ')

/** What was bought of each variety. */
export function statsOf({ orders }: StoredBigOrder): BigOrder['orderstat'] {
  const stats = orders.flatMap(({ supplier, items }) =>
    items.map((item): OrderStatRow => ({
      name: item.name,
      at_text: propertiesOf(item),
      supplier_text: supplier?.name ?? '',
      quantity: item.quantity,
      sumprice: item.sumprice,
      meanprice: item.price,
    })),
  )
  const sumquantity = stats.reduce((sum, { quantity }) => sum + quantity, 0)
  const sumprice = addMoney(...stats.map((row) => row.sumprice))
  return { stats, sumstat: { sumquantity, sumprice, meanprice: Number(formatMoney(sumprice / (sumquantity || 1))) } }
}

/** A sub-order as its own page shows it, or with one of its lines alone. */
export function detailOf({ big, order }: { big: StoredBigOrder; order: StoredOrder }, itemId?: number | string): OrderDetail {
  const items = itemId ? [orderItemOf(order, itemId)] : order.items
  const claimed = items.find(({ aftersales, secaftersales }) => aftersales ?? secaftersales)
  return {
    ...order,
    items,
    receiver: `${big.addr?.receiver ?? ''} ${big.addr?.telphone ?? ''}`.trim(),
    addr: big.addr,
    afxuser: { phone: '0871-65000011' },
    trade_text: '全天场 18:00 截单',
    aftersales: claimed?.aftersales,
    secaftersales: claimed?.secaftersales,
  }
}

const HOUR = DAY / 24
const way: [hours: number, status: string, event: string, phone?: string][] = [
  [2, '已打包', '花材已在昆明斗南分拨中心完成打包'],
  [4, '已揽收', '冷链车已装货，从昆明发出'],
  [13, '运输中', '已到达目的地转运中心，正在分拣'],
  [20, '派送中', '派送员李师傅正在为您派送，请保持电话畅通', '13888001234'],
]
const SIGNED = [21, '已签收', '花材已送达，请及时核单验收'] as const

/** Where a shipment has been so far, the newest first. One that has arrived within minutes was as quick on its whole way. */
export function shipmentEvents({ date, xdelivered }: StoredBigOrder): LogisticsEvent[] {
  const paid = date.timestamp * 1000
  const isQuick = xdelivered && now() < paid + SIGNED[0] * HOUR
  const hour = isQuick ? ARRIVES_AFTER / SIGNED[0] : HOUR
  const text = (at: number) => new Date(at).toLocaleString('sv-SE')
  return (xdelivered ? [...way, SIGNED] : way)
    .map(([hours, status, event, phone]) => ({ at: paid + hours * hour, status, event, phone }))
    .filter(({ at }) => at <= now())
    .map(({ at, ...event }) => ({ ...event, time: text(at) }))
    .reverse()
}

/** Spreadsheets know a table's characters by the mark at the beginning. */
export const csvOf = (rows: unknown[][]): Buffer => Buffer.from(`\uFEFF${rows.map((row) => row.join(',')).join('\r\n')}\r\n`)

/** The table of a big order for the buyer's books. */
export function exportOf(big: StoredBigOrder): Buffer {
  const rows = statsOf(big)!.stats!.map((row) => [row.name, row.at_text, row.supplier_text, row.quantity, row.sumprice, row.meanprice])
  return csvOf([['名称', '属性', '卖家', '数量', '总价', '均价'], ...rows])
}
