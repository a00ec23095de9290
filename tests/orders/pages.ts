import type { Sample } from '../support/samples'
import { pastOrder } from './sample-orders'

export const samples: Sample[] = [
  { address: '/pages/me/order/biglist', as: 'buyer', shows: '待收货' },
  { address: '/pages/me/order/detail?id={id}', as: 'buyer', shows: '订单编号', prepare: (server) => pastOrder(server, 'sent') },
]
