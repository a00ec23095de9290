/*
 * Sample pages of the zone, all opened as zone, with a text that each has to show; the edit page
 * takes rule 1.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/zone/index', as: 'zone', shows: '交易额' },
  { address: '/pages/zone/order', as: 'zone', shows: '收益合计' },
  { address: '/pages/zone/user', as: 'zone', shows: '客服备注' },
  { address: '/pages/zone/rule', as: 'zone', shows: '成都主城包邮' },
  { address: '/pages/zone/edit?id=1', as: 'zone', shows: '运费规则设置' },
  { address: '/pages/zone/dashboard', as: 'zone', shows: '客单价' },
]
