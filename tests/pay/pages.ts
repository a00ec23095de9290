/*
 * Describes two payment pages by address and shown text; the second first creates an order and a
 * payment request for it.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/utils/wxapay?id=7', shows: '正在支付请稍等...', still: true },
  {
    address: '/pages/utils/expay?key={key}',
    as: 'buyer',
    shows: '余额支付',
    async prepare({ steer, api }) {
      const datajson = JSON.stringify({ dkxdkey: await steer('proxyOrder') })
      return api('pay/createExPay', { payfor: 'dkxd', title: '支付订单费用', money: '1.00', datajson })
    },
  },
]
