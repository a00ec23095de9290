/*
 * Covers the search start page with a stored history, a search with products and the supplier
 * search, the last without sign-in.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  {
    address: '/pages/other/search',
    as: 'buyer',
    shows: '搜索历史',
    still: true,
    storage: { searchHistory_uid_1: ['卡罗拉', '洋桔梗', '绣球 蓝色'] },
  },
  { address: '/pages/other/search?keyword=玫瑰', as: 'buyer', shows: '件商品在售' },
  { address: '/pages/other/searchdetail?keyword=玫瑰', shows: '主营：' },
]
