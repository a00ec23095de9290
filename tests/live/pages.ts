import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/live/list', as: 'buyer', shows: '直播讲解中' },
  { address: '/pages/live/live?rid=3', as: 'buyer', shows: '进入了房间~' },
]
