import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/me/address/list', as: 'buyer', shows: '默认' },
  { address: '/pages/me/address/edit?id=1001', as: 'buyer', shows: '保存' },
]
