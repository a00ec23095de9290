import type { PayForm } from '@/types/pay/pay'

/** The buyer's orders of supplies. */
export const ORDER_LIST = '/pages/shop/order/orderlist'

/** What is paid for orders of supplies that have been made. */
export const ordersPayment = (data: { finalprice: number; orderids?: number[]; [more: string]: unknown }): PayForm => ({
  title: '支付旗舰店订单费用',
  payfor: 'shoporder',
  result: ORDER_LIST,
  money: data.finalprice,
  data,
  goods: { orderids: data.orderids },
})
