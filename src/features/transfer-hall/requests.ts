import { dataOf } from '@/services/api/api'
import { $doing, $done } from '@/services/dialogs/dialogs'
import { $startPay } from '@/services/sheets/pay'
import type { ApiResult } from '@/types/contract'

/** Makes a call under the busy overlay; what a successful reply brought. */
export async function succeeded<T>(send: () => Promise<ApiResult<T> | null>): Promise<T | undefined> {
  $doing()
  const reply = await send()
  $done()
  return dataOf(reply)
}

export const payForTransfer = (money: string, data: { trans_id: number; accept_item?: 1; bargin_id?: number }) =>
  $startPay({ title: '支付转单费用', payfor: 'transorder', money, data })
