import { DEMAND_STATUS, type DemandOrder } from '@/types/sourcing/demand'

type Tag = [text: string, tone: 'plain' | 'danger' | 'warn' | 'brand']

const STATUS_TONES: Record<number, Tag[1]> = { [DEMAND_STATUS.confirmed]: 'danger', [DEMAND_STATUS.finished]: 'brand' }

/** How far an order has come. */
export function progressOf(order: DemandOrder): Tag[] {
  const tags: Tag[] = [[order.status_text ?? '', STATUS_TONES[order.status] ?? 'plain']]
  if (order.bigorder) {
    tags.push(
      (order.seatcount ?? 0) <= 0 ? ['已入位', 'warn'] : ['待入位', 'plain'],
      order.xpackager ? ['已打包', 'warn'] : ['待打包', 'plain'],
      order.xdeliveryman ? ['已交货', 'brand'] : ['待交货', 'plain'],
    )
  }
  if (!order.bigorder || !order.sumcompletion) tags.push(['待采购', 'plain'])
  return tags
}
