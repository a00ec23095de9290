import type { PageActions } from '@/services/actions/page-actions'
import { $sleep } from '@/services/timing/sleep'

/** ms for which the word of a payment stands; the order list that follows would wipe it out with its busy overlay */
const TOLD = 1000

/** Lets the buyer pay orders of supplies; answers as the pay sheet does. */
export async function payOrders({ $startPay }: PageActions, data: { finalprice: number; [more: string]: unknown }) {
  const paid = await $startPay({ title: '支付旗舰店订单费用', payfor: 'shoporder', money: data.finalprice, data })
  if (paid) await $sleep(TOLD)
  return paid
}
