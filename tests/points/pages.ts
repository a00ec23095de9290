/*
 * Lists the points shop pages as samples, all opened as the buyer, each with a text that it must
 * show.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/me/score/index', as: 'buyer', shows: '不锈钢花艺剪刀' },
  { address: '/pages/me/score/details?pid=2', as: 'buyer', shows: '商品介绍' },
  { address: '/pages/me/score/confirmorder?pid=2', as: 'buyer', shows: '邮费8元' },
  { address: '/pages/me/score/record', as: 'buyer', shows: '查看物流' },
  { address: '/pages/me/score/list', as: 'buyer', shows: '带图评价' },
]
