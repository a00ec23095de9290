import { asksToCancel, GRAB, statusOf } from '@/features/transfer-hall/order'
import { $substring } from '@/services/format/text'
import type { Side, TransOrder } from '@/types/transfer-hall/order'
import { GRABBED } from '@/types/transfer-hall/states'

/** What one side has to know while the order waits for its delivery. */
export function noticeOf(order: TransOrder, side: Side): string {
  if (statusOf(order) !== GRABBED) return ''
  const [other, reason] = side === GRAB ? ['卖家', order.cancel_reason] : ['买家', order.reason]
  if (order.applycancel) return `${other}因为“${$substring(reason, 15)}”申请了撤销订单`
  return side === GRAB && !asksToCancel(order) ? '发货需上传成品照片作为发货凭证' : `亲，由于订单已生成，取消订单需要征求${other}同意`
}
