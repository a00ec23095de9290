import { ref } from 'vue'
import type { PageActions } from '@/services/actions/page-actions'
import type { PayForm } from '@/types/pay/pay'
import type { ReceivingAddress } from '@/types/places/address'

export const CHECKING = '检测交易中，请稍后'
export const NO_ADDRESS = '请选择地址'
export const NO_RULE = '请先选择物流方式再提交,若没物流方式选择，请找客服确认所在城市是否有快递可以到达'
export const ORDER_TITLE = '支付订单费用'
export const ORDER_LIST = '/pages/me/order/biglist'

/** What an order tells of its address. */
export const addressFields = ({ address, id: addressid, areanames, receiver, telphone }: ReceivingAddress) => ({
  address,
  addressid,
  areanames,
  receiver,
  telphone,
})

/** Has the server check an order and the buyer pay it; true once it is paid. `check` answers what to pay, or nothing. */
export async function checkAndPay(
  { $busy, $startPay }: PageActions,
  check: () => Promise<PayForm | undefined>,
  busyText?: string,
): Promise<boolean> {
  const payment = await $busy(check, busyText)
  return !!payment && !!(await $startPay(payment))
}

/** Of the ways to place an order only one runs at a time, and none while the price is being worked out. */
export function useSubmitting(isPricing: () => boolean) {
  const isSubmitting = ref(false)
  const once = (submit: () => Promise<void>) => async () => {
    if (isSubmitting.value || isPricing()) return
    isSubmitting.value = true
    await submit().finally(() => (isSubmitting.value = false))
  }
  return { isSubmitting, once }
}
