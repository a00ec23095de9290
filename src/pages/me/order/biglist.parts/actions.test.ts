/*
 * Checks which buttons an order and its lines offer in each state, how dates decide on scanning
 * and delivery, and how the fees of a big order are worded. The button tests compare the texts as
 * whole lists, so an extra button or a changed order fails as well. Nothing is pressed: the acts
 * behind the buttons stay unrun.
 */
import { expect, test } from 'vitest'
import { isOnItsWay, isScanDue } from '@/features/orders/order'
import { appActions } from '@/services/actions/page-actions'
import type { BigOrder, Order, OrderItem } from '@/types/orders/order'
import { lineActions, subOrderActions } from './actions'
import type { OrderDesk } from './desk'
import { feesOf } from './facts'

/**
 * Empty objects are enough, because building the lists only wraps desk and big in functions that
 * are not called here.
 */
const desk = {} as OrderDesk
const big = {} as BigOrder
const order = (fields: Partial<Order>) => ({ id: 1, status: 0, ...fields }) as Order

/**
 * The states build on each other: finished keeps the sent and xpackaged flags and replaces status
 * 10 with 1000.
 */
const sent = { sent: true, xpackaged: true, status: 10 }
const finished = { ...sent, received: true, status: 1000 }
const open = { status: 0 }
const handled = { status: 1 }

// The first two rows differ only in cancelabletime: with 0 the order can be cancelled, with -10
// the button goes.
test.each([
  ['can be cancelled', { cancelable: true, cancelabletime: 0 }, ['取消订单', '查看详情']],
  ['too late to cancel', { cancelable: true, cancelabletime: -10 }, ['查看详情']],
  ['on its way', sent, ['查看详情', '确认收货']],
  ['claimed', { ...sent, aftersales_id: 5 }, ['查看详情']],
  ['finished', { ...finished, commentable: true }, ['查看详情', '合并评价']],
])('a sub-order that is %s', (_what, fields, texts) => {
  expect(subOrderActions(appActions, big, order(fields), desk).map(({ text }) => text)).toEqual(texts)
})

// A first claim that is handled gives two buttons, one for a second claim and one for the result.
// Once secaftersales exists, no further claim is offered.
test.each([
  ['not sent', {}, {}, ['详情']],
  ['sent', sent, {}, ['详情', '售后']],
  ['claimed', { ...sent, aftersales_id: 5 }, { aftersales: open }, ['详情', '售后处理中']],
  ['with a handled claim', { ...sent, aftersales_id: 5 }, { aftersales: handled }, ['详情', '售后', '售后已处理']],
  ['claimed twice', { ...sent, aftersales_id: 5 }, { aftersales: handled, secaftersales: open }, ['详情', '售后处理中', '售后已处理']],
  ['finished', finished, {}, ['详情', '评价', '售后']],
  ['finished and commented', finished, { comment: {} }, ['详情', '售后']],
  ['at its end', finished, { comment: {}, secaftersales: handled }, ['详情', '售后已处理']],
])('a line that is %s', (_what, fields, item, texts) => {
  expect(lineActions(appActions, big, order(fields), { id: 2, ...item } as unknown as OrderItem, desk).map(({ text }) => text)).toEqual(
    texts,
  )
})

test('days decide on scanning and on the way of a parcel', () => {
  // Counted from 20 March, scanning is due up to 4 April, 15 days ahead, whatever the time of day;
  // past dates are due and unreadable ones are not. A parcel is on its way 9 days after its date
  // but not after 10, and not without a logistics number.
  const now = Date.parse('2026-03-20T12:00:00Z')
  const on = (date: string, logisticnum = 'SF1') => ({ date: { timestamp: 0, date }, logisticsv2: { logisticnum } })
  const days = ['2026-04-04', '2026-04-04 23:00:00', '2026-04-05', '2020-01-01', 'x']
  expect(days.map((date) => isScanDue(on(date), now))).toEqual([true, true, false, true, false])
  expect([isOnItsWay(on('2026-03-11'), now), isOnItsWay(on('2026-03-10'), now), isOnItsWay(on('2026-03-20', ''), now)]).toEqual([
    true,
    false,
    false,
  ])
})

// The first row would come to 10 - 8 - 5 = -3 and is held at 0.00. The second, 30.3 - 10.1 - 0.1,
// would show the rounding errors of plain floating point if money were not subtracted exactly.
test.each([
  [{ payment: 10, usercounp_money: 8, rebordermoney: 5 }, '实付费用：', '￥0.00', undefined],
  [{ payment: 30.3, usercounp_money: 10.1, rebordermoney: 0.1 }, '实付费用：', '￥20.10', undefined],
  [{ presettlement: 5, settlement: 5 }, '已结金额：', '￥5', '已退款到余额'],
  [{ presettlement: -5, settlement: -5 }, '已结金额：', '￥-5', '余额扣回补款!'],
  [{ presettlement: 5, settlement: 0 }, '已结金额：', '￥5', undefined],
  [{ weight: 0, possibleweight: 7 }, '预估重量：', '7kg', undefined],
  [{ is_free_trans: true, shortfee: 0 }, '实际运费：', '包邮', undefined],
  [{ is_free_trans: true, shortfee: 6 }, '短运费：', '￥6', undefined],
])('%j: %s%s', (fields, name, value, note) => {
  const fact = feesOf(fields as BigOrder).find((each) => each.name === name)
  expect([fact?.value, fact?.note]).toEqual([value, note])
})
