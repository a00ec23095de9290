/*
 * Lists three sample pages, each with its address, expected text and still flag.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/home/index', shows: 'Vandoro', still: true },
  { address: '/pages/home/blank', shows: '该功能正在开发中', still: true },
  { address: '/pages/utils/test', shows: 'Vandoro', still: true },
]
