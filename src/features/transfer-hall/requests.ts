import type { PageActions } from '@/services/actions/page-actions'
import type { ApiResult } from '@/types/contract'

/** Makes a call under the busy overlay; what a successful reply brought. */
export async function succeeded<T>({ $doing, $done }: PageActions, send: () => Promise<ApiResult<T> | null>): Promise<T | undefined> {
  $doing()
  const reply = await send()
  $done()
  return reply?.data
}

export const payForTransfer = (
  { $startPay }: PageActions,
  money: string,
  data: { trans_id: number; accept_item?: 1; bargin_id?: number },
) => $startPay({ title: '支付转单费用', payfor: 'transorder', money, data })
