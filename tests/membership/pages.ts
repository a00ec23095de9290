/*
 * Lists the membership and promotion pages to be sampled, the user to sign in as where one is
 * needed, and a text that must appear.
 */
import type { Sample } from '../support/samples'

/**
 * `/pages/me/vip` is there twice because it depends on the user: 8 benefits for `vip`, 3 for
 * `buyer`. A changed text on a page has to be changed here too.
 */
export const samples: Sample[] = [
  { address: '/pages/me/vip', as: 'vip', shows: '8项权益' },
  { address: '/pages/me/vip?rebateuid=5002', as: 'buyer', shows: '3项权益' },
  { address: '/pages/me/vip/level', as: 'vip', shows: '还需消费' },
  { address: '/pages/me/proxy', as: 'vip', shows: '您当前为' },
  { address: '/pages/me/vip/buyvip?rebateuid=5002', as: 'buyer', shows: '锦绣鲜花批发邀您升级为VIP' },
  { address: '/pages/me/vip/invite', as: 'vip', shows: '累计奖励总佣金' },
  { address: '/pages/me/vip/record', as: 'vip', shows: '+38.6' },
  { address: '/pages/me/vip/record?tab=inviter', as: 'vip', shows: '花间小筑' },
  { address: '/pages/me/promote/index?ruid=2', as: 'vip', shows: '分享邀请了6位花店好友' },
  { address: '/pages/me/promote/record?userid=2', as: 'vip', shows: '好友花间小筑下单返利' },
  { address: '/pages/other/promote?userid=1', shows: '您目前已推广', still: true },
]
