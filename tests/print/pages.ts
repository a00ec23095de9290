/*
 * Samples the printer list for an account with printers and one without.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/tools/printerlist', as: 'keeper', shows: '前台小票机' },
  { address: '/pages/tools/printerlist', as: 'newcomer', shows: '您暂没添加打印机' },
]
