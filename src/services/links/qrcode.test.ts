/*
 * Checks which scanned texts are understood from their own wording, which go to the server's
 * decodeQrcode, and whether a page, an id or a toast comes of it. The server call, the scanner,
 * the toast and $goto are mocks, while the reading of the text and the building of links run for
 * real. The helpers below read the outcome from the recorded calls.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { APP } from '@/runtime/pages'
import { $callapi } from '@/services/api/api'
import { $apiurl } from '@/services/config/config'
import { $scanCode } from '@/services/device/scan'
import { $toast } from '@/services/dialogs/dialogs'
import { $goto } from './goto'
import { $commonScan, $handleQRCode } from './qrcode'

vi.mock('@/services/api/api', () => ({ $callapi: vi.fn() }))
vi.mock('@/services/dialogs/dialogs', () => ({ $toast: vi.fn() }))
vi.mock('./goto', () => ({ $goto: vi.fn() }))
vi.mock('@/services/device/scan', () => ({ $scanCode: vi.fn() }))

const opened = () => vi.mocked($goto).mock.calls.map(([, link]) => link)
const shown = () => vi.mocked($toast).mock.calls.flat()
const serverKnows = (data?: object) => vi.mocked($callapi).mockResolvedValue({ code: 0, data })

beforeEach(() => {
  // Clearing forgets the calls but keeps a set answer, so serverKnows() must put back a reply
  // without data.
  vi.clearAllMocks()
  serverKnows()
})

// Zeros after the P are skipped, so P000123 gives 123. An id after qrcode/<type>/ runs to the next
// blank, so it can be a whole address with its query.
test.each([
  ['P000123', '/pages/mall/scanPurchase?pid=123'],
  ['see qrcode/product/55 and more', '/pages/mall/scanPurchase?pid=55'],
  ['https://elsewhere.cn/qrcode/supplier/7', '/pages/mall/supplier?id=7'],
  ['qrcode/url/https://x.cn/a?b=1', 'https://x.cn/a?b=1'],
  ['qrcode/wgt/https://x.cn/a?b=1&c=2', '/pages/other/about?wgt=https%3A%2F%2Fx.cn%2Fa%3Fb%3D1%26c%3D2'],
  [`${$apiurl}/x/pages/mall/detail?pid=5`, '/pages/mall/detail?pid=5'],
  ['wxa://gh_1/pages/a', 'wxa://gh_1/pages/a'],
])('%s says itself what it is', async (text, link) => {
  await $handleQRCode(APP, text)
  expect(opened()).toEqual([link])
  expect($callapi).not.toHaveBeenCalled()
})

test.each([
  ['p123'],
  ['P12a'],
  ['https://elsewhere.cn/pages/mall/detail?pid=5'],
  [`${$apiurl}.evil.cn/pages/mall/detail?pid=5`],
  ['uni://a/pages/b'],
])('%s is for the server to decode', async (path) => {
  serverKnows({ type: 'supplier', id: 9 })
  await $handleQRCode(APP, path)
  expect($callapi).toHaveBeenCalledWith(APP, 'decodeQrcode', { path, target: '' })
  expect(opened()).toEqual(['/pages/mall/supplier?id=9'])
})

// A list becomes text to find its tip: ['shop'] gives "shop", which has one; ['product', 'shop']
// gives "product,shop", which has none and falls back to the general message.
test.each([
  ['any kind answers its id', 'S9', undefined, 9, []],
  ['a kind of the list', 'S9', ['product', 'supplier'], 9, []],
  ['another kind than the one', 'S9', 'product', undefined, ['请扫描商品码']],
  ['a list of one has its tip too', 'S9', ['shop'], undefined, ['请扫描店铺码']],
  ['several kinds have none', 'S9', ['product', 'shop'], undefined, ['无法处理S9']],
  ['a code nobody knows', '?', undefined, undefined, ['无法处理?']],
  ['nor where one kind was asked for', '?', 'product', undefined, ['请扫描商品码']],
] as const)('%s', async (_case, text, types, id, toasts) => {
  serverKnows(text === '?' ? {} : { type: 'supplier', id: 9 })
  expect(await $handleQRCode(APP, text, types, 'returnid')).toBe(id)
  expect(shown()).toEqual(toasts)
  expect(opened()).toEqual([])
})

test('a scan that gave nothing is null, and says nothing', async () => {
  vi.mocked($scanCode).mockRejectedValue('无权限')
  expect(await $commonScan(APP)).toBeNull()
  expect(shown()).toEqual([])
})
