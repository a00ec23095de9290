/*
 * Rows by which the pages of transfer orders are opened: all as the buyer, each with a text that
 * proves its content has come, two of them without anything from the server.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/transferorder/index', as: 'buyer', shows: '直线距离' },
  { address: '/pages/transferorder/orderDetail?order_type=发单&id=6', as: 'buyer', shows: '状态信息' },
  { address: '/pages/transferorder/release?id=6', as: 'buyer', shows: '王女士' },
  { address: '/pages/transferorder/addAddress', as: 'buyer', shows: '详细地址', still: true },
  { address: '/pages/transferorder/orderCancel?order_type=抢单&id=4', as: 'buyer', shows: '母亲生日' },
  { address: '/pages/transferorder/deliver?id=4', as: 'buyer', shows: '发货需上传成品照片作为发货凭证', still: true },
]
