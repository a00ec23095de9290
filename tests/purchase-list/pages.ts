import type { Sample } from '../support/samples'

export const samples: Sample[] = [{ address: '/pages/mall/shopcart', as: 'vip', shows: '全选' }]
