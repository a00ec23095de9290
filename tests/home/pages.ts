/*
 * Lists sample pages of the home section, each with its address, the role that visits it and a
 * text it shows.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/home/home', as: 'buyer', shows: '交易大厅' },
  { address: '/pages/home/placeorder', as: 'buyer', shows: '玫瑰' },
  { address: '/pages/home/classify', as: 'buyer', shows: '玫瑰' },
  { address: '/pages/home/gotocart', as: 'vip', shows: '全选' },
  { address: '/pages/home/gocollect', as: 'buyer', shows: '集采', still: true },
]
