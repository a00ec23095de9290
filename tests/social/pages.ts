/*
 * Lists the social pages to be sampled as plain data. An entry pairs an address with a text or
 * pattern to be found there and, except for the search page, the account to view it as.
 */
import type { Sample } from '../support/samples'

/**
 * The search entry brings its own stored history, whose first term is the very text expected on
 * the page, so the two must be changed together.
 */
export const samples: Sample[] = [
  { address: '/pages/social/index', as: 'buyer', shows: '+关注' },
  { address: '/pages/social/index?id=23&userId=1&type=detail', as: 'buyer', shows: /\d+浏览/ },
  { address: '/pages/social/list', as: 'buyer', shows: '今早五点' },
  { address: '/pages/social/search', shows: '粉玫瑰', still: true, storage: { 'social-searchHistory': ['粉玫瑰', '包花教程'] } },
  { address: '/pages/social/edit?infoid=[28]', as: 'buyer', shows: '随手拍' },
  { address: '/pages/social/me/index?id=1', as: 'buyer', shows: '开业第三年' },
  { address: '/pages/social/me/follower?id=1', as: 'buyer', shows: '回粉' },
  { address: '/pages/social/me/following?id=1', as: 'buyer', shows: '互相关注' },
  { address: '/pages/social/me/psetting', as: 'buyer', shows: '所有人' },
  { address: '/pages/social/me/setcover', as: 'buyer', shows: '使用中' },
  { address: '/pages/social/me/message', as: 'buyer', shows: '评论了你' },
  { address: '/pages/social/me/reward', as: 'supplier', shows: '视频订单' },
  { address: '/pages/social/me/detailed?tag=rewarding', as: 'buyer', shows: '来源视频' },
]
