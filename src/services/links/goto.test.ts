/*
 * Follows links through the real page stack and navigation, with the server, phone, other apps and
 * mini-programs mocked. A link inside the app is judged by the page it ends on, one that leaves
 * the app by the arguments its mocked opener receives. The setup starts each test from the home
 * tab with empty storage.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { APP, installPages, reLaunch, topPage } from '@/runtime/pages'
import { getStorage } from '@/runtime/storage'
import { $call } from '@/services/device/phone'
import { $toast } from '@/services/dialogs/dialogs'
import { $base64 } from '@/services/format/encode'
import { $back, $getCurrentPath } from '@/services/navigation/navigation'
import { takeSignedAddress } from '@/services/navigation/web'
import { $launchUniMp } from './embedded'
import { $goto } from './goto'
import { $launchApp } from './outside-app'
import { $startWXAPage } from './wechat'

/**
 * One mock serves both request functions, so queued replies are used up in the order of the
 * requests, whichever function makes them.
 */
const call = vi.hoisted(() => vi.fn())
vi.mock('@/services/api/api', () => ({ $callapi: call, callAny: call }))
vi.mock('@/services/dialogs/dialogs', async (load) => ({ ...(await load<object>()), $toast: vi.fn() }))
vi.mock('./embedded', () => ({ $launchUniMp: vi.fn() }))
vi.mock('./outside-app', () => ({ $launchApp: vi.fn(), openInSystem: vi.fn() }))
vi.mock('@/services/device/phone', () => ({ $call: vi.fn() }))
vi.mock('./wechat', () => ({ $startWXAPage: vi.fn(), $callWXATool: vi.fn() }))

/**
 * The page address that a web link should produce. The Base64 text is encoded once more because it
 * can contain +, / and =, which have a meaning of their own in a query.
 */
const web = (url: string, title = '') => `/pages/home/web?urlb64=${encodeURIComponent($base64.encode(url))}&title=${title}`

beforeEach(async () => {
  vi.clearAllMocks()
  vi.spyOn(console, 'warn').mockReturnValue()
  localStorage.clear()
  const tab = { tab: true }
  const pages = [
    'pages/home/web',
    'pages/home/classify',
    'pages/home/advertising',
    'pages/me/wallet',
    'pages/me/order/detail',
    'pages/utils/web',
  ]
  installPages(
    { 'pages/home/home': tab, 'pages/home/me': tab, 'pages/home/placeorder': tab, ...Object.fromEntries(pages.map((page) => [page, {}])) },
    {},
    () => {},
  )
  // Without a fresh stack, the page left by the previous test would decide where a link that opens
  // nothing ends.
  await reLaunch('/pages/home/home')
  // The default reply is a signed address, which links to the own server need before they open.
  call.mockResolvedValue({ data: { url: 'https://own.cn/signed' } })
})

// The same path leads to an app page under the own origin, but to the web page under another host.
// The prefix "web:" forces the web page even for an address that has an app page.
test.each([
  ['', '/pages/home/home'],
  ['/pages/me/wallet?a=1', '/pages/me/wallet?a=1'],
  ['tab:/pages/home/me', '/pages/home/me'],
  ['/pages/home/me', '/pages/home/me'],
  ['/pages/home/classify', '/pages/home/classify'],
  ['/pages/none', '/pages/home/home'],
  [`${location.origin}/me/order/12`, '/pages/me/order/detail?id=12'],
  [`web:${location.origin}/me/order/12`, web(`${location.origin}/me/order/12`)],
  ['https://other.cn/me/order/12', web('https://other.cn/me/order/12')],
])('the link "%s" leads to %s', async (link, page) => {
  await $goto(APP, link)
  expect($getCurrentPath()).toBe(page)
})

test('an address with a login in it stays out of the page address, and is asked for anew after a reload', async () => {
  const url = `${location.origin}/helps/9`
  await $goto(APP, 'helps/9')
  // Only the plain address and a mark are in the page address; the signed one is handed over
  // separately.
  expect($getCurrentPath()).toBe(`${web(url)}&signed=1`)
  expect(await takeSignedAddress(APP, url)).toBe('https://own.cn/signed')
  call.mockResolvedValueOnce({ data: { url: 'https://own.cn/anew' } })
  // The first take used up the address that was handed over, so this one has to come from a new
  // request.
  expect(await takeSignedAddress(APP, url)).toBe('https://own.cn/anew')
})

test('a page that goes while the server names its target starts no other app', async () => {
  await $goto(APP, '/pages/me/wallet')
  const by = { page: topPage.value! }
  call.mockResolvedValue({ data: { type: 'app', app: {} } })
  const opened = $goto(by, 'nav://bank')
  // The page goes back before the reply has been handled, so openTarget finds it gone. The second
  // link, started by the same page, ends at the first check of $goto.
  $back(by)
  await opened
  await $goto(by, 'wxa://gh_1/pages/a')
  expect([...vi.mocked($launchApp).mock.calls, ...vi.mocked($startWXAPage).mock.calls]).toEqual([])
})

test('links that leave the app', async () => {
  await $goto(APP, 'tel://0871-123')
  await $goto(APP, 'uni://zerva/pages/product/list?keyword=')
  // The ids are told apart by their form, not their place: gh_1 is the id, wx2 the appId, 1
  // selects "develop", and 7 matches nothing and is dropped.
  await $goto(APP, 'wxa://gh_1,wx2,1,7/pages/a?b=1')
  expect(vi.mocked($call).mock.calls[0]).toEqual([APP, '0871-123'])
  expect(vi.mocked($launchUniMp).mock.calls[0]).toEqual([APP, 'zerva', '/pages/product/list?keyword='])
  expect(vi.mocked($startWXAPage).mock.calls[0]).toEqual([
    APP,
    { path: '/pages/a?b=1', id: 'gh_1', appId: 'wx2', type: '1', envVersion: 'develop' },
  ])
})

test('a named target is what the server says', async () => {
  call.mockResolvedValueOnce({ data: { type: 'url', url: 'https://x.cn', title: 'live', full: true } })
  await $goto(APP, 'nav://live')
  expect(topPage.value?.route).toBe('pages/utils/web')
  const app = { android: { uri: 'x://' } }
  call
    .mockResolvedValueOnce({ data: { type: 'app', app } })
    .mockResolvedValueOnce({ data: { type: 'tv' } })
    .mockResolvedValueOnce({ data: { type: 'url', select: true } })
    .mockResolvedValueOnce(null)
  // Awaited one by one so that each target meets its own queued reply. "broken" has neither an
  // address to select from nor one to open, and "unknown" gets no reply; both end silently.
  for (const target of ['app', 'tv', 'broken', 'unknown']) await $goto(APP, `nav://${target}`)
  expect(vi.mocked($launchApp).mock.calls).toEqual([[APP, app]])
  expect(vi.mocked($toast).mock.calls).toEqual([['不支持的类型tv']])
})

test('the order tab learns its tag; the last page gives way to the home tab', async () => {
  await $goto(APP, '/pages/home/placeorder?tag=promote')
  expect([getStorage('placeorder_tag'), $getCurrentPath()]).toEqual(['promote', '/pages/home/placeorder'])
  const afterwards = vi.fn()
  $back(APP, afterwards)
  // $back is not awaited here, so the change to the home tab is polled for.
  await vi.waitFor(() => expect($getCurrentPath()).toBe('/pages/home/home'))
  expect(afterwards).not.toHaveBeenCalled()
})
