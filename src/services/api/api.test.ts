/*
 * Sends calls in the name of the app through the real request and refusal code, with `fetch`, the
 * dialogs and the clock replaced. What went out is read from the request bodies; what the user
 * met, from the recorded toasts, questions and opened links.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { APP } from '@/runtime/pages'
import { $query, $showToast } from '@/services/dialogs/dialogs'
import { $callapi, callAny } from './api'
import { leadRefusals } from './failure'

vi.mock('@/services/dialogs/dialogs', () => ({ $query: vi.fn(), $showToast: vi.fn() }))

const $goto = vi.fn()
leadRefusals({ open: $goto, restart() {}, reloadUser() {} })

const fetch = vi.fn()
const reply = (body: unknown, status = 200) => new Response(JSON.stringify(body), { status })
const sent = (index: number) => JSON.parse(fetch.mock.calls[index]![1].body) as Record<string, unknown>

beforeEach(() => {
  vi.useFakeTimers()
  // Resetting also drops replies still queued, which clearing the calls alone need not do.
  vi.stubGlobal('fetch', fetch.mockReset())
  vi.clearAllMocks()
})
afterEach(() => vi.useRealTimers())

test('a request carries the common fields; the device token stays with its own server', async () => {
  localStorage.setItem('zoneinfo', '{"zrid":"12"}')
  fetch.mockImplementation(async () => reply({ code: 0 }))
  // The caller's `_version` gives way to the common one, the undefined field vanishes in the JSON,
  // and the stored text "12" goes out as a number.
  await callAny(APP, 'getUserArea', { _version: '1.0', none: undefined })
  expect(fetch.mock.calls[0]![0]).toBe(`${location.origin}/api/new/main/getUserArea`)
  expect(sent(0)).toEqual({
    _version: '6.0.1',
    _platform: 'app-plus',
    _base: '1.0.0',
    _system: 'android',
    _zrid: 12,
    _token: expect.stringMatching(/^[a-zA-Z2-9]{32}$/),
  })
  await callAny(APP, '/api/x', { _token: 'handed over' })
  await callAny(APP, 'https://other.cn/x', null)
  // On the app's own server a token given by the caller stands; a foreign address gets none.
  expect([sent(1)._token, sent(2)._token]).toEqual(['handed over', undefined])
})

test('a failed transfer is told at once and answers null', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  fetch.mockRejectedValueOnce(new TypeError('Failed to fetch')).mockResolvedValueOnce(reply({}, 502))
  // The clock is not advanced here, so a failed transfer that waited like a refusal would hang
  // this test.
  expect([await $callapi(APP, 'pre/getSetting'), await $callapi(APP, 'pre/getSetting')]).toEqual([null, null])
  expect(vi.mocked($showToast).mock.calls).toEqual([
    ['请求失败，请确保网络正常并开已启网络请求权限', 'none'],
    ['请求失败502', 'none'],
  ])
})

test('a question of the server sends the same request again with what the server adds', async () => {
  vi.mocked($query).mockResolvedValue(true)
  fetch
    .mockResolvedValueOnce(reply({ code: 1, query: '继续吗？', value: { sure: 1 } }))
    .mockResolvedValueOnce(reply({ code: 0, data: 'done' }))
  expect(await callAny(APP, 'mall/x', { id: 5 })).toEqual({ code: 0, data: 'done' })
  // The fields of `value` are laid over the first body, and the rest, the token included, stays
  // the same.
  expect(sent(1)).toEqual({ ...sent(0), sure: 1 })
})

// Each row gives the refusal, the toasts, the question and the opened link. Code 1003 has an
// action that does nothing, so its `query` is not put to the user; a message about topping up
// becomes a question instead of a toast.
test.each([
  [{ code: 1, msg: '库存不足' }, ['库存不足'], undefined, undefined],
  [{ code: 2001, msg: '请先登录' }, [], '登录后可以体验更多功能，是否现在去登录？', '/pages/other/login'],
  [{ code: 1, msg: '余额不足，请先充值' }, [], '余额不足，请先充值', '/pages/me/withdraw'],
  [{ code: 1120, path: '/pages/me/wallet' }, [], undefined, '/pages/me/wallet'],
  [{ code: 1003, query: '继续吗？', value: {} }, [], undefined, undefined],
])('after %o the caller gets the reply two seconds later', async (refusal, toasts, question, opened) => {
  vi.mocked($query).mockResolvedValue(true)
  fetch.mockResolvedValueOnce(reply(refusal))
  const settled = vi.fn()
  void callAny(APP, 'mall/x').then(settled)
  await vi.advanceTimersByTimeAsync(1999)
  expect(settled).not.toHaveBeenCalled()
  // Brings the clock to 2100 ms: the caller has its reply from 2000 on, but the link of code 1120
  // opens 100 ms later.
  await vi.advanceTimersByTimeAsync(101)
  expect(settled).toHaveBeenCalledWith(refusal)
  expect(vi.mocked($showToast).mock.calls.map(([text]) => text)).toEqual(toasts)
  expect(vi.mocked($query).mock.calls[0]?.[1]).toBe(question)
  expect(vi.mocked($goto).mock.calls[0]?.[1]).toBe(opened)
})

test('a refusal is no success, whatever it carries', async () => {
  fetch.mockResolvedValueOnce(reply({ code: 1, msg: '不行', data: { id: 5 } }))
  const answer = callAny(APP, 'mall/x')
  await vi.advanceTimersByTimeAsync(2000)
  // `toEqual` takes a field that is undefined for a missing one, which is how `data` is removed.
  expect(await answer).toEqual({ code: 1, msg: '不行' })
})
