/*
 * Lists pages for agents of pick-up sites: the address to open, the account to open it as, and a
 * text expected on it, such as a site's name.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/me/pickupsite/agent', as: 'zone', shows: '盘龙江自提点' },
  { address: '/pages/me/pickupsite/agentboard', as: 'keeper', shows: '盘龙江站长' },
  { address: '/pages/me/pickupsite/agentgains?key=lastmonth', as: 'zone', shows: '盘龙江自提点' },
  { address: '/pages/me/pickupsite/pickupgains?pid=4&title=盘龙江', as: 'zone', shows: '数量（扎）' },
  { address: '/pages/me/pickupsite/gainsdetail', as: 'zone', shows: '盘龙江自提点拼单' },
  { address: '/pages/me/pickupsite/agentinvite', as: 'zone', shows: '花间集' },
]
