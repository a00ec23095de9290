/*
 * Checks what sharing and favouriting send out, with the server call, the share call and the toast
 * replaced by mocks. Sharing is judged by the last payload handed over, favourites by the
 * requests, the record's mark and the toasts together.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { $toast } from '@/services/dialogs/dialogs'
import type { FlashSale, Product } from '@/types/product/product'
import { unitPage } from '../../../tests/support/unit-page'
import { collection, invite, repost, repostOfSupplier } from './list-actions'

// Only the toast is replaced; the other dialog functions stay real.
vi.mock('@/services/dialogs/dialogs', async (load) => ({ ...(await load<object>()), $toast: vi.fn() }))
vi.mock('@/services/monitor', () => ({ $monitor: vi.fn() }))

const [$send, $share] = [vi.fn(), vi.fn()]
const { actions } = unitPage({ $send, $share })
const rose = {
  id: 3,
  name: '卡罗拉',
  price: 10.5,
  firstimg: 'a.jpg',
  attribute: { level: { id: 1, value: 'A' }, norm: { id: 1, value: '20枝' } },
} as Product
const shared = () => $share.mock.lastCall![0]

// Calls are cleared between tests, so the toast count of 0 below covers that test alone.
beforeEach(() => void vi.clearAllMocks())

test('what is shared tells the price and leads to the goods', () => {
  repost(actions, rose)
  expect(shared()).toMatchObject({ title: '卡罗拉A级 20枝 ￥10.5 ', content: ' ', path: '/pages/mall/detail?pid=3', model: 'Product' })
  repostOfSupplier(actions, { ...rose, supplier: { id: 1, name: '玫瑰园' } })
  expect(shared().content).toBe('玫瑰园 卡罗拉A级 20枝 ￥10.5 ')
  // Prices sent as text have to be added as numbers: "10.5" and "2" give 12.5, not "10.52".
  invite(actions, { ...rose, price: '10.5', addprice: '2', attribute_dict: { level: 'A', norm: '20枝' } } as unknown as FlashSale)
  expect(shared()).toMatchObject({ title: '卡罗拉A级 20枝 ￥12.5 ', path: '/pages/mall/seckill?id=3', model: 'SeckillProduct' })
  repost(actions, { id: 8, name: '早市' }, 'live')
  expect(shared()).toMatchObject({ title: '直播间早市', path: '/pages/mall/index?expand=true&keyword=P8', model: 'LiveRoom' })
})

test('a favourite is added, then taken out; a refusal changes nothing', async () => {
  const room = { id: 8, name: '早市', iscollected: false }
  // The first request is refused with null and all later ones succeed, so three calls cover
  // refusal, adding and removing.
  $send.mockResolvedValueOnce(null).mockResolvedValue({ data: {} })
  await collection(actions, room, 'live')
  expect([room.iscollected, vi.mocked($toast).mock.calls.length]).toEqual([false, 0])
  await collection(actions, room, 'live')
  await collection(actions, room, 'live')
  // The slice skips the refused request, and the mapping drops the third argument, the call's
  // options.
  expect($send.mock.calls.slice(1).map(([name, request]) => [name, request])).toEqual([
    ['user/addUserCollection', { model: 'live', objid: 8, title: '早市' }],
    ['user/delUserCollection', { ids: '8,', tag: 'live' }],
  ])
  expect(vi.mocked($toast).mock.calls.flat()).toEqual(['收藏成功', '取消收藏成功'])
})
