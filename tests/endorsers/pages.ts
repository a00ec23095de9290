/*
 * Gives the every-page test its endorser addresses; the buyer's page names no user, the others are
 * opened as vip.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/collectpick/buyer/detail?id=1', shows: '立即购买' },
  { address: '/pages/collectpick/spoke/me', as: 'vip', shows: '人已集采' },
  { address: '/pages/collectpick/spoke/set', as: 'vip', shows: '标语' },
  { address: '/pages/collectpick/spoke/detail?id=1', as: 'vip', shows: '收益比例' },
  { address: '/pages/collectpick/spoke/edit?id=1', as: 'vip', shows: '描述' },
]
