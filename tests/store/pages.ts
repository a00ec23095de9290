/*
 * Lists store addresses with the account to open them as and a text they show.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/mall/supplier?id=11', as: 'buyer', shows: '销量:' },
  { address: '/pages/mall/purchaseList', as: 'buyer', shows: '已售:' },
  { address: '/pages/mall/purchaseList?selectType=select', as: 'supplier', shows: '卖家:' },
]
