/*
 * Opens the share page for one product, packed into the address by the program's own $encodeData.
 */
import { $encodeData } from '../../src/services/format/encode'
import type { Sample } from '../support/samples'

const rose = {
  title: '卡罗拉 A级 20枝/扎 当日采摘',
  path: '/pages/mall/detail?pid=1',
  model: 'Product',
  objid: 1,
  image: '/pictures/rose-red.webp',
}

export const samples: Sample[] = [{ address: `/pages/other/share?data=${$encodeData(rose)}`, as: 'buyer', shows: '复制链接', still: true }]
