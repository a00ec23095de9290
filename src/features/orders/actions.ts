import { $callapi } from '@/services/api/api'
import { $doing, $done, $query } from '@/services/dialogs/dialogs'
import { $goto } from '@/services/links/goto'
import type { Order } from '@/types/orders/order'
import type { OrderActionRequest } from '@/types/orders/order.api'

const QUESTIONS = { cancel: '确定取消该订单吗？', receive: '确定收货该订单吗？', receiveAll: '确定该订单全部收货吗？' }

/** Has the server act on a sub-order. True when that has changed orders; what it names instead is opened. */
export async function doOrderAction({ id }: Pick<Order, 'id'>, action: OrderActionRequest['action'], itemid?: number): Promise<boolean> {
  $doing()
  const reply = await $callapi('user/doOrdersAction', { ids: `${id},`, issup: false, action, ...(itemid !== undefined && { itemid }) })
  $done()
  if (reply?.code) return false
  if (reply?.data?.orders?.length) return true
  if (reply?.data?.goto) await $goto(reply.data.goto)
  return false
}

export const askOrderAction = (action: keyof typeof QUESTIONS): Promise<boolean> => $query(QUESTIONS[action], '温馨提示')
