import { DEMAND_STATUS, type DemandOrder } from '@/types/sourcing/demand'

/** a step that is still to come has no fill */
type Tag = [text: string, fill?: string]

const [RED, ORANGE, GREEN] = ['!bg-danger !text-white', '!bg-warn-fill !text-ink', '!bg-brand !text-white']

const STATUS_FILLS: Record<number, string> = { [DEMAND_STATUS.confirmed]: RED, [DEMAND_STATUS.finished]: GREEN }

/** How far an order has come. */
export function progressOf(order: DemandOrder): Tag[] {
  const tags: Tag[] = [[order.status_text ?? '', STATUS_FILLS[order.status]]]
  if (order.bigorder) {
    tags.push(
      (order.seatcount ?? 0) <= 0 ? ['已入位', ORANGE] : ['待入位'],
      order.xpackager ? ['已打包', ORANGE] : ['待打包'],
      order.xdeliveryman ? ['已交货', GREEN] : ['待交货'],
    )
  }
  if (!order.bigorder || !Number(order.sumcompletion)) tags.push(['待采购'])
  return tags
}
