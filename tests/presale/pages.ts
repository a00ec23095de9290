/*
 * Lists the presale pages as samples, each with its account and a text to show; the store order is
 * opened as a VIP.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/premall/index', as: 'buyer', shows: '秒杀截止倒计时：' },
  { address: '/pages/premall/index?tab=presell', as: 'buyer', shows: '已预售' },
  { address: '/pages/premall/solitaire?tag=prestore&pid=301', as: 'buyer', shows: '88**10' },
  { address: '/pages/premall/storeorder', as: 'vip', shows: '商品总价' },
  { address: '/pages/premall/sellorder', as: 'buyer', shows: '取消订单' },
]
