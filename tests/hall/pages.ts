/*
 * Lists three hall pages, opened as the buyer, with text each must show.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/mall/index', as: 'buyer', shows: '玫瑰' },
  { address: '/pages/mall/brands?id=1', as: 'buyer', shows: '销量:' },
  { address: '/pages/mall/warehouse', as: 'buyer', shows: '中心站' },
]
