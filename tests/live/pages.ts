/*
 * Lists two live pages for a buyer, the second with room 3 put on air first.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/live/list', as: 'buyer', shows: '未开播' },
  { address: '/pages/live/live?rid=3', as: 'buyer', shows: '进入了房间~', prepare: ({ steer }) => steer('putOnAir', 3) },
]
