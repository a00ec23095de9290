import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/home/me', as: 'buyer', shows: '春天里花艺', still: true },
  { address: '/pages/other/login', shows: '用户登录', still: true },
  { address: '/pages/other/pwdlogin', shows: '密码登录', still: true },
  { address: '/pages/me/welcome', as: 'newcomer', shows: '我所在的城市', still: true },
]
