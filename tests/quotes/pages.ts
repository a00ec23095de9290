/*
 * Pairs three market addresses with a text that each one has to show.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/mall/market?id=101', shows: '去购买卡罗拉' },
  { address: '/pages/mall/market', shows: '玫瑰' },
  { address: '/pages/mall/marketcenter', shows: '卡罗拉' },
]
