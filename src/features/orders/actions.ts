import type { PageActions } from '@/services/actions/page-actions'
import type { Order } from '@/types/orders/order'
import type { OrderActionRequest } from '@/types/orders/order.api'

const QUESTIONS = { cancel: '确定取消该订单吗？', receive: '确定收货该订单吗？', receiveAll: '确定该订单全部收货吗？' }

/** Has the server act on a sub-order. True when that has changed orders; what it names instead is opened. */
export async function doOrderAction(
  { $goto, $send }: PageActions,
  { id }: Pick<Order, 'id'>,
  action: OrderActionRequest['action'],
  itemid?: number,
): Promise<boolean> {
  const reply = await $send('user/doOrdersAction', { ids: `${id},`, issup: false, action, ...(itemid !== undefined && { itemid }) })
  if (reply?.data?.orders?.length) return true
  if (reply?.data?.goto) await $goto(reply.data.goto)
  return false
}

export const askOrderAction = ({ $query }: PageActions, action: keyof typeof QUESTIONS): Promise<boolean> =>
  $query(QUESTIONS[action], '温馨提示')
