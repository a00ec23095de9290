/*
 * Plain data: the addresses of money, card and rebate pages, each with an account name and a text
 * or pattern that belongs to it.
 */
import type { Sample } from '../support/samples'

/**
 * The wallet tests start from the same 2680.50: a recharge of 200 gives 2880.50.
 */
export const samples: Sample[] = [
  { address: '/pages/me/wallet', as: 'buyer', shows: '2680.50' },
  { address: '/pages/me/money', as: 'buyer', shows: '收银台付款 斗南花市' },
  { address: '/pages/me/withdraw', as: 'buyer', shows: '2680.5', still: true },
  { address: '/pages/me/accountanalyse', as: 'buyer', shows: /^消费:/ },
  { address: '/pages/me/deposit/list', as: 'buyer', shows: '冷链周转箱押金' },
  { address: '/pages/rebate/index', as: 'vip', shows: '采购返利' },
  { address: '/pages/me/bankcard', as: 'buyer', shows: '招商银行' },
  { address: '/pages/me/bankcarddetail?id=101', as: 'buyer', shows: '绑定时间' },
  { address: '/pages/me/addbankcard', as: 'buyer', shows: '开户行', still: true },
  { address: '/pages/me/fastpay?id=103', as: 'buyer', shows: '中国建设银行' },
]
