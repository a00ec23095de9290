/*
 * Lists the news pages to be sampled, with a text expected on them.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/news/list', shows: '斗南今日到货' },
  { address: '/pages/news/detail?id=1', shows: '斗南' },
]
