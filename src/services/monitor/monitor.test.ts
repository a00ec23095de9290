/*
 * Runs the monitor against a stubbed `fetch` and reads the events back from the request bodies.
 * The first test follows one tracker from a page view to a later event that carries the user's id
 * and the returned cookie; the second checks how objects become events. Each test starts on a
 * freshly opened page.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { installPages, reLaunch } from '@/runtime/pages'
import { $getQxTrack, $monitor, $monitorobjs } from './.'

// The settings name the endpoint; without `qxtrack` no tracker would be created.
vi.mock('@/services/api/lazy', () => ({ $lazy: async () => ({ qxtrack: { url: 'https://track.cn/t', appid: 'flowers' } }) }))

const fetch = vi.fn()
const events = () => fetch.mock.calls.map(([, request]) => JSON.parse(request.body) as { data: Record<string, unknown>; cookie?: object })

beforeEach(async () => {
  vi.stubGlobal(
    'fetch',
    fetch.mockReset().mockImplementation(async () => new Response('{"cookie":{"a":1}}')),
  )
  installPages({ 'pages/a': {}, 'pages/home/web': {} }, {}, () => {})
  // The `_` parameter is there to be left out: the expected address keeps only `a=1`.
  await reLaunch('/pages/a?a=1&_=5')
})

test('an event tells the page, the client, the user and what the endpoint handed back', async () => {
  const tracker = (await $getQxTrack())!
  await $monitor()
  // `$monitor` does not wait for the post, so the cookie arrives some time after it resolves; the
  // second event needs it.
  await vi.waitFor(() => expect(tracker.cookie).toEqual({ a: 1 }))
  tracker.login(42)
  await $monitor({ content: '搜索', keyword: '玫瑰' })
  expect(fetch.mock.calls[0]![0]).toMatch(/^https:\/\/track\.cn\/t\?_=\d+&type=json$/)
  const [view, search] = events()
  expect(view).toEqual({
    data: {
      $event: 'viewPage',
      _appid: 'flowers',
      $param: { a: '1' },
      $url: '/pages/a?a=1',
      $url_path: '/pages/a',
      client_tag: 'app',
      $version: '6.0.1',
      $basever: '1.0.0',
      $platform: 'android',
    },
  })
  expect(search).toMatchObject({ cookie: { a: 1 }, data: { $event: '$WebClick', $uid: '42', $element_content: '搜索', keyword: '玫瑰' } })

  // This route is one of the silent pages, so the number of requests stays at two.
  await reLaunch('/pages/home/web')
  await $monitor()
  expect(fetch).toHaveBeenCalledTimes(2)
})

test('each object is an event of its own', async () => {
  // The null entry is skipped, and the price 0 is sent as an empty text.
  $monitorobjs({ event: 'Pick' }, [{ id: 1, price: 0, attribute: { color: { value: '红色' } } }, null, { id: 2 }] as object[], 'product')
  $monitorobjs({ event: 'submitOrderDetail' }, { product_id: 3, price: 5, sumprice: 50, product_palce: '昆明' }, 'order')
  // An unknown kind describes nothing, which is why three requests are expected and not four.
  $monitorobjs({}, [{ id: 1 }], 'pproduct' as never)
  await vi.waitFor(() => expect(fetch).toHaveBeenCalledTimes(3))
  expect(events().map(({ data }) => data)).toMatchObject([
    { $event: 'Pick', product_id: 1, product_price: '', product_color: '红色', product_level: '' },
    { $event: 'Pick', product_id: 2 },
    { $event: 'submitOrderDetail', order_price: 5, product_palce: '昆明', order_remark: false },
  ])
})
