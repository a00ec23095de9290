import { formatMoney, type Amount } from '@/services/format/money'
import type { BigOrder, Order, OrderItem } from '@/types/orders/order'
import { ITEM_TYPES } from '@/types/product/product'

const DAY = 86_400_000
const SCAN_DAYS = 15
const SHIPMENT_DAYS = 10

/** ms from now until the day of a big order begins in UTC, below 0 for the past; NaN without a day. A time behind the day
    is cut off: not every browser reads it. */
const untilDay = ({ date }: Pick<BigOrder, 'date'>, now: number) => Date.parse(String(date?.date).slice(0, 10)) - now

/** Whether the bundles of a big order may be checked by scanning: not long before its day, or after it. */
export const isScanDue = (big: Pick<BigOrder, 'date'>, now = Date.now()): boolean => untilDay(big, now) <= SCAN_DAYS * DAY

/** Carriers tell the way of a parcel for some days only. */
export const isOnItsWay = (big: Pick<BigOrder, 'date' | 'logisticsv2'>, now = Date.now()): boolean =>
  !!big.logisticsv2?.logisticnum && -untilDay(big, now) <= SHIPMENT_DAYS * DAY

/** "普通" needs no mention. */
export const specialKind = ({ itemtype_text }: Pick<Order, 'itemtype_text'>): string =>
  itemtype_text && itemtype_text !== '普通' ? itemtype_text : ''

export const canReceive = ({ xpackaged, sent, aftersales_id, received }: Order): boolean =>
  !!xpackaged && !!sent && !aftersales_id && !received

/** An amount as orders show it; one that the record lacks stays empty. */
export const amountText = (amount: Amount): string => ((amount ?? '') === '' ? '' : formatMoney(amount))
export const yuan = (amount: Amount): string => `￥${amountText(amount)}`

/** The page of what a line sold. */
export const productLink = ({ pid, itemtype }: Pick<OrderItem, 'pid' | 'itemtype'>): string =>
  `/pages/mall/detail?pid=${pid}${itemtype === ITEM_TYPES.collects ? '&itemtype=collects' : ''}`
