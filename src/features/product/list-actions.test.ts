import { beforeEach, expect, test, vi } from 'vitest'
import { appActions } from '@/services/actions/page-actions'
import { $callapi } from '@/services/api/api'
import { $toast } from '@/services/dialogs/dialogs'
import { $share } from '@/services/sheets/share'
import type { FlashSale, Product } from '@/types/product/product'
import { collection, invite, repost, repostOfSupplier } from './list-actions'

vi.mock('@/services/api/api', () => ({ $callapi: vi.fn() }))
vi.mock('@/services/dialogs/dialogs', () => ({ $toast: vi.fn() }))
vi.mock('@/services/monitor', () => ({ $monitor: vi.fn() }))
vi.mock('@/services/sheets/share', () => ({ $share: vi.fn() }))

const rose = {
  id: 3,
  name: '卡罗拉',
  price: 10.5,
  firstimg: 'a.jpg',
  attribute: { level: { id: 1, value: 'A' }, norm: { id: 1, value: '20枝' } },
} as Product
const shared = () => vi.mocked($share).mock.lastCall![0]

beforeEach(() => void vi.clearAllMocks())

test('what is shared tells the price and leads to the goods', () => {
  repost(appActions, rose)
  expect(shared()).toMatchObject({ title: '卡罗拉A级 20枝 ￥10.5 ', content: ' ', path: '/pages/mall/detail?pid=3', model: 'Product' })
  repostOfSupplier(appActions, { ...rose, supplier: { id: 1, name: '玫瑰园' } })
  expect(shared().content).toBe('玫瑰园 卡罗拉A级 20枝 ￥10.5 ')
  invite(appActions, { ...rose, price: '10.5', addprice: '2', attribute_dict: { level: 'A', norm: '20枝' } } as unknown as FlashSale)
  expect(shared()).toMatchObject({ title: '卡罗拉A级 20枝 ￥12.5 ', path: '/pages/mall/seckill?id=3', model: 'SeckillProduct' })
  repost(appActions, { id: 8, name: '早市' }, 'live')
  expect(shared()).toMatchObject({ title: '直播间早市', path: '/pages/mall/index?expand=true&keyword=P8', model: 'LiveRoom' })
})

test('a favourite is added, then taken out; a refusal changes nothing', async () => {
  const room = { id: 8, name: '早市', iscollected: false }
  vi.mocked($callapi).mockResolvedValueOnce({ code: 1 }).mockResolvedValue({ data: {} })
  await collection(appActions, room, 'live')
  expect([room.iscollected, vi.mocked($toast).mock.calls.length]).toEqual([false, 0])
  await collection(appActions, room, 'live')
  await collection(appActions, room, 'live')
  expect(vi.mocked($callapi).mock.calls.slice(1)).toEqual([
    ['user/addUserCollection', { model: 'live', objid: 8, title: '早市' }],
    ['user/delUserCollection', { ids: '8,', tag: 'live' }],
  ])
  expect(vi.mocked($toast).mock.calls.flat()).toEqual(['收藏成功', '取消收藏成功'])
})
