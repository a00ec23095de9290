import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/me/order/biglist', as: 'buyer', shows: '待收货' },
  { address: '/pages/me/order/detail?id=3', as: 'buyer', shows: '订单信息' },
]
