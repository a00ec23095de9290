/*
 * One sample page, opened as vip with a date in storage.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/mall/wholesale', as: 'vip', shows: '已售:', storage: { 'hide-wholesale-tips': String(new Date()) } },
]
