/*
 * Builds the payment form for the fee of a transfer order.
 */
import type { PayForm } from '@/types/pay/pay'

export const transferPayment = (money: string, data: { trans_id: number; accept_item?: 1; bargin_id?: number }): PayForm => ({
  title: '支付转单费用',
  payfor: 'transorder',
  money,
  data,
})
