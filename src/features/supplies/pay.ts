import type { PayForm } from '@/types/pay/pay'

/** What is paid for orders of supplies that have been made. */
export const ordersPayment = (data: { finalprice: number; [more: string]: unknown }): PayForm => ({
  title: '支付旗舰店订单费用',
  payfor: 'shoporder',
  money: data.finalprice,
  data,
})
