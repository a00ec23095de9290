/*
 * Checks the words and the order of the buttons that each side gets. A case names the side and the
 * fields that differ, then the expected buttons of the hall and of the detail page, joined by
 * spaces.
 */
import { expect, test } from 'vitest'
import type { Side, TransOrder } from '@/types/transfer-hall/order'
import { buttonsOf } from './buttons'

test.each<[Side, Partial<TransOrder>, string, string]>([
  ['抢单', { status: 1, quoteway: 1 }, '抢单', '接单'],
  ['抢单', { status: 1, bargin_status: '' }, '还价 抢单', '还价 接单'],
  ['抢单', { status: 1, bargin_status: null }, '还价 抢单', '还价 接单'],
  ['抢单', { status: 1, bargin_status: 0 }, '删除还价 抢单', '删除还价 接单'],
  ['抢单', { status: 1, bargin_status: 100 }, '还价 抢单', '还价 接单'],
  ['抢单', { status: 1, bargin_status: 10 }, '', '接单'],
  ['抢单', { status: 10, applyed_cancel: 1 }, '联系发单方 撤回取消 发货', '联系发单方 撤回取消 联系卖家'],
  ['抢单', { status: 10, applycancel: 1, applyed_cancel: 1 }, '联系发单方 拒绝取消 同意取消', '联系发单方 拒绝取消 同意取消'],
  ['抢单', { status: -1 }, '', ''],
  ['发单', { status: 1 }, '取消 还价信息 编辑', '撤销 编辑'],
  ['发单', { status: 10 }, '联系抢单方 取消', '联系抢单方 撤销'],
  ['发单', { status: -1 }, '', '重新发布'],
])('%s, %o', (side, fields, ...expected) => {
  // Unless a case says otherwise the order takes offers; only the first case, with a `quoteway` of
  // 1, has a fixed price.
  const order = { id: 1, status: 0, quoteway: 10, payment: 1, ...fields }
  const shown = (['hall', 'detail'] as const).map((place) =>
    buttonsOf(order, side, place)
      .map(({ text }) => text)
      .join(' '),
  )
  expect(shown).toEqual(expected)
})
