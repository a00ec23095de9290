/*
 * Turns the raw fields of an order, or of one line being sorted, into a list of step labels and
 * the index of the current step. The delivery type picks the list, and the completed stages move
 * the index along it, so labels and index must be changed together.
 */
import { $formatStamp } from '@/services/format/time'
import type { TimeValue } from '@/types/account/user'

const DELIVERY = 1
const CANCELED = -1

interface OrderStatus {
  status: number
  status_text?: string
  deliverytype: number
  sorted?: unknown
  sent?: unknown
  received?: unknown
  reason?: string
  canceled?: TimeValue | number
}

/** The steps of an order, the one where it stands, and why it was cancelled. */
export function $getOrderStatusInfo(order: OrderStatus): { option: string[]; index: number; desc: string; text: string } {
  const delivered = order.deliverytype === DELIVERY
  const option = delivered
    ? ['未确认', '等待分货', '配送中', '等待收货', '已收货', '已完成']
    : ['未确认', '等待分货', '等待取货', '已取货', '已完成']
  // Orders without delivery have no `sent` stage, which keeps the count in line with their shorter
  // list.
  const stages = delivered ? [order.sorted, order.sent, order.received] : [order.sorted, order.received]
  let index = 0
  // Sorted but not yet sent, with delivery: 1 + 1 = 2, the label 配送中.
  if (order.status === 10) index = 1 + reached(stages)
  else if (order.status === 1000) index = option.length - 1
  const canceled = order.status === CANCELED
  return {
    option,
    index,
    desc: canceled ? `${order.reason ?? ''}${$formatStamp(order.canceled)}` : '',
    text: canceled ? (order.status_text ?? '') : option[index]!,
  }
}

/** How many stages are done before the first that is not. */
function reached(stages: unknown[]): number {
  // A gap ends the count: received without sorted gives 0.
  const open = stages.findIndex((stage) => !stage)
  return open < 0 ? stages.length : open
}

interface SortStatus {
  deliverytype: number
  deliverydemand_id?: unknown
  deliverydemand_orders?: { time2?: unknown }[]
  sorted?: unknown
  sent?: unknown
  received?: unknown
}

/** The same for the sorting of one line. */
export function $getSortItemStatusInfo(item: SortStatus): { option: string[]; index: number } {
  const sorted = item.sorted ? 1 : 0
  if (item.deliverytype !== DELIVERY) return { option: ['待分货', '已分货', '已取货'], index: item.received ? 2 : sorted }
  // `sent` counts only after sorting; otherwise the line stays at 0.
  const sent = item.sorted && item.sent ? 2 : sorted
  if (!item.deliverydemand_id) return { option: ['待分货', '已分货', '配送中', '已收货'], index: item.received ? 3 : sent }
  const orders = item.deliverydemand_orders ?? []
  // The length check is needed because `every` is true for an empty list, which would report a
  // line without orders as arrived.
  const arrived = orders.length && orders.every((order) => order.time2) ? 3 : sent
  return { option: ['待分货', '已分货', '配送中', '已送达', '已收货'], index: item.received ? 4 : arrived }
}
