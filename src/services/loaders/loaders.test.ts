/*
 * Checks how Pager and Loader turn replies into rows or a record, and what they keep when a load
 * fails, is overtaken or is repeated. callAny is the mocked end of the path: a test queues its
 * replies, calls the loader, then reads its state and the fields it asked with. The mocked dialogs
 * and guardRows only record when they are called. Replies can be kept on the device, so storage is
 * emptied before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { guardRows } from '@/runtime/pages/tap-shield'
import { callAny } from '@/services/api/api'
import { $doing, $done } from '@/services/dialogs/dialogs'
import type { ApiResult } from '@/types/contract'
import { $Loader, $Pager, noteOnRow } from './.'

vi.mock('@/services/dialogs/dialogs', () => ({ $doing: vi.fn(), $done: vi.fn() }))
vi.mock('@/runtime/pages/tap-shield', async (load) => ({ ...(await load<object>()), guardRows: vi.fn() }))
// Only callAny is replaced; the rest of the module stays real, as the loaders also take fieldsOf
// from it.
vi.mock('@/services/api/api', async (load) => ({ ...(await load<object>()), callAny: vi.fn() }))

const call = vi.mocked(callAny)
const ids = (...list: number[]) => list.map((id) => ({ id }))
/**
 * The total is that of the whole list, not of this page; the pager works out its last page from
 * it.
 */
const page = (items: object[], total: number) => ({ code: 0, data: { items, start: 0, total } })

beforeEach(() => {
  vi.clearAllMocks()
  localStorage.clear()
})

// With 7 rows at 3 a page the last page is floor((7 + 3 - 1) / 3) = 3. Repeats are dropped within
// a page as well as against the rows already listed.
test('further pages are added with the filter of the first, without what is listed already', async () => {
  const filter = { q__title__icontains: '玫瑰' }
  const news = $Pager({ apiname: 'main/getNewsList', size: 3, delDuplicate: true, param: () => filter })
  call
    .mockResolvedValueOnce(page(ids(1, 2, 1, 3), 7))
    .mockResolvedValueOnce(page([...ids(3, 4, 4), null!, ...ids(5)], 7))
    .mockResolvedValueOnce(page(ids(6), 7))
  await news.first()
  // The first load copies the filter, so a change made here must not reach pages 2 and 3.
  filter.q__title__icontains = 'typed, not searched'
  void news.more()
  // This call answers null at once because the one before is still loading; hence the wait for the
  // rows below.
  await news.more()
  await vi.waitFor(() => expect(news.items).toEqual(ids(1, 2, 3, 4, 5)))
  await news.more()
  expect(await news.more()).toBeNull()
  expect(call.mock.calls.map(([, , fields]) => fields)).toEqual(
    [1, 2, 3].map((number) => ({ q__title__icontains: '玫瑰', size: 3, page: number })),
  )
  expect([news.page, news.lastPage, news.hasNext]).toEqual([3, 3, false])
  // the list is in use by then
  expect($doing).toHaveBeenCalledTimes(1)
  expect(news.firstData?.items[0]).toEqual({ id: 1 })
})

// Each case gives the rows taken, the rows added after the retry and the pages asked for. With
// pages 1 and 2 listed at 2 a page, one row gone means going back ceil(1 / 2) = 1 page: page 2 is
// asked again and adds 5, then page 3 adds 6 and 7. Three gone means two pages back, so it starts
// at page 1.
test.each([
  ['one row', [2], [5, 6, 7], [2, 3]],
  ['a page of rows', [1, 2], [5, 6, 7, 8], [2, 3]],
  ['more than a page', [1, 2, 3], [5, 6, 7, 8, 9], [1, 2, 3]],
])('where the page itself has taken %s off the list, none is missing further down', async (_what, taken, added, asked) => {
  let all = [1, 2, 3, 4, 5, 6, 7, 8, 9]
  call.mockImplementation(async (_by, _name, fields) => {
    const { page: at, size } = fields as { page: number; size: number }
    return page(ids(...all.slice((at - 1) * size, at * size)), all.length)
  })
  const news = $Pager({ apiname: 'main/getNewsList', size: 2, delDuplicate: true })
  await news.first()
  await news.more()
  all = all.filter((id) => !taken.includes(id))
  news.gone += taken.length
  // mockClear leaves the implementation in place: one null comes first, then the shortened list
  // answers again. The failed load must leave gone as it was, or the retry would skip the rows
  // that moved up.
  call.mockClear().mockResolvedValueOnce(null)
  await news.more()
  expect([news.items, news.error]).toEqual([ids(1, 2, 3, 4), '加载失败'])
  await news.retry()
  expect(news.items).toEqual(ids(1, 2, 3, 4, ...added))
  // The first call is the failed one; the retry starts again from that same page.
  expect(call.mock.calls.slice(1).map(([, , fields]) => (fields as { page: number }).page)).toEqual(asked)
  while (news.hasNext) await news.more()
  expect(news.items).toEqual(ids(1, 2, 3, 4, 5, 6, 7, 8, 9))
})

test('rows that are loaded again keep what the page has noted on them; those of another filter do not', async () => {
  const filter = { q__tag: 'news' }
  // what merely goes along makes no other list
  const getParam = () => ({ asked: call.mock.calls.length })
  // Rows are recognised as the same list by name and param alone. getParam gives another value at
  // every load here, and still the note on row 1 must survive.
  const news = $Pager({ apiname: 'main/getNewsList', param: () => filter, getParam })
  call.mockImplementation(async () => page(ids(1, 2), 2))
  await news.first()
  noteOnRow(news.items[0] as { show?: boolean }, { show: true })
  await news.first()
  expect(news.items).toEqual([{ id: 1, show: true }, { id: 2 }])
  filter.q__tag = 'notice'
  await news.first()
  expect(news.items).toEqual(ids(1, 2))
})

// The last number is how often taps are guarded. The first load has no rows before it and never
// counts; new fields on a row, even a list of pictures, move nothing.
test.each([
  ['a row goes', ids(2), 1],
  ['a row within a row goes', [{ id: 1, products: ids(6) }, ...ids(2)], 1],
  [
    'only values change',
    [
      { id: 1, products: [{ id: 5, price: 2 }, { id: 6 }] },
      { id: 2, images: ['a.png'] },
    ],
    0,
  ],
])('when a list is loaded again and %s, taps are guarded as far as rows move', async (_what, fresh, times) => {
  const news = $Pager({ apiname: 'main/getNewsList' })
  call.mockResolvedValueOnce(page([{ id: 1, products: ids(5, 6) }, ...ids(2)], 2)).mockResolvedValueOnce(page(fresh, 2))
  await news.first()
  await news.first()
  expect(guardRows).toHaveBeenCalledTimes(times)
})

test('figures of a period do not stand under another one whose load has failed', async () => {
  const period = { start: '2026-01' }
  const site = $Loader({ apiname: 'pickup/getPickSiteIncome', param: () => ({ pid: 1, ...period }) as never, filtered: true })
  call.mockResolvedValueOnce({ code: 0, data: { id: 1 } }).mockResolvedValue(null)
  await site.load()
  // This load fails for the same period, so the record stays; the next one fails for another
  // period and clears it.
  await site.load()
  expect(site.data).toEqual({ id: 1 })
  period.start = '2026-02'
  await site.load()
  expect(site.data).toBeNull()
})

test('only the newest request writes its result; a dropped one leaves no busy overlay', async () => {
  const news = $Pager('main/getNewsList')
  let answerFirst = (_reply: ApiResult) => {}
  call.mockReturnValueOnce(new Promise((resolve) => (answerFirst = resolve))).mockResolvedValueOnce(page(ids(2), 1))
  const first = news.first()
  await news.first()
  answerFirst(page(ids(1), 1))
  // Waits until the late answer has been dealt with, so that the check would notice if it had
  // overwritten the newer rows.
  await first
  expect(news.items).toEqual(ids(2))

  // This request never answers, so only reset can end the loading and take the overlay away; the
  // call order shows that $done came after the last $doing.
  call.mockReturnValueOnce(new Promise(() => {}))
  void news.first()
  news.reset()
  expect([news.loading, vi.mocked($done).mock.invocationCallOrder.at(-1)! > vi.mocked($doing).mock.invocationCallOrder.at(-1)!]).toEqual([
    false,
    true,
  ])
})

// A reply with code 0 but no data fails too. The server's own message is shown where there is one,
// else the general text.
test.each([
  ['nothing', null, '加载失败'],
  ['a refusal', { code: 1, msg: '库存不足' }, '库存不足'],
  ['no data', { code: 0 }, '加载失败'],
  ['what the page cannot read', { code: 0, data: {} }, '加载失败'],
])('%s is a failed load, which keeps the last record', async (_what, reply, error) => {
  const onError = vi.fn()
  const setting = $Loader({
    apiname: 'pre/getSetting',
    onError,
    handleResponse: (received) => {
      // Data without qxtrack makes this throw, and an error thrown while a reply is being handled
      // has to count as a failed load.
      if (received?.data) received.data.rebate = received.data.qxtrack!.url !== ''
      return received
    },
  })
  vi.spyOn(console, 'error').mockReturnValue()
  call.mockResolvedValueOnce({ code: 0, data: { qxtrack: { url: '/t' } } }).mockResolvedValueOnce(reply)
  await setting.load()
  await setting.load()
  expect(setting).toMatchObject({ loading: false, error, data: { rebate: true } })
  expect(onError).toHaveBeenCalledOnce()
})

// The age counts from the reply, not from its last use: at 59 seconds it still serves, at 61 the
// server is asked again.
test('a reply on the device is used for as long as it may be', async () => {
  vi.useFakeTimers({ now: 1_800_000_000_000 })
  const setting = $Loader({ apiname: 'pre/getSetting', cacheTimeout: 60 })
  call.mockResolvedValue({ code: 0, data: { rebate: true } })
  await setting.load()
  vi.advanceTimersByTime(59_000)
  expect((await setting.load())?.data).toEqual({ rebate: true })
  expect(call).toHaveBeenCalledTimes(1)
  vi.advanceTimersByTime(2_000)
  await setting.load()
  expect(call).toHaveBeenCalledTimes(2)
  vi.useRealTimers()
})
