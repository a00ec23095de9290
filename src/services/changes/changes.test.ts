/*
 * Runs the refresh after acts on pages built for the test, against a server played by `orders` and
 * `status`. A test changes those, notes an act through noteCall, whose result ends it, and looks
 * at what is asked for and shown. First loads and further pages are answered by the mocked
 * callCached, refreshes by postQuietly, so `asked` counts refreshes alone. These start from a
 * timer, hence the wait for settled() before the counts are read.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { runHooks, type Page } from '@/runtime/pages'
import { guardRows } from '@/runtime/pages/tap-shield'
import { callAny } from '@/services/api/api'
import { post, postQuietly } from '@/services/api/request'
import { $Pager, noteOnRow } from '@/services/loaders'
import { unitPage } from '../../../tests/support/unit-page'
import { noteBuyer } from './buyer'
import { hasChangedSince, noteCall, onActElsewhere, presentMoment, refreshAfterActs, willShowAct } from './changes'

vi.mock('vant', () => ({ showToast: vi.fn(), closeToast: vi.fn() }))
vi.mock('@/runtime/pages/tap-shield', async (load) => ({ ...(await load<object>()), guardRows: vi.fn() }))
// A question that is never answered, as the test of the refused act needs it.
vi.mock('@/services/dialogs/dialogs', async (load) => ({ ...(await load<object>()), $query: () => new Promise(() => {}) }))
vi.mock('@/services/api/request', async (load) => ({ ...(await load<object>()), post: vi.fn(), postQuietly: vi.fn() }))
// `answer` is a const further down; it is read only when a call comes, by which time it is set.
vi.mock('@/services/api/response-cache', () => ({ callCached: (_by: unknown, _name: string, fields: object) => answer(fields) }))

/** ids of the orders that the server has, with the state of all */
let orders: number[]
let status: number
const answer = async (fields: object) => {
  const { page = 1, size = 10 } = fields as { page?: number; size?: number }
  // Pages count from 1: page 2 of size 2 is slice(2, 4), orders 3 and 4. From status 10 on
  // `cancelable` is absent, so a refreshed row must not keep its old true.
  const items = orders.slice((page - 1) * size, page * size).map((id) => ({ id, status, ...(status < 10 && { cancelable: true }) }))
  const reply = { code: 0, data: { items, start: (page - 1) * size, total: orders.length } }
  return { reply, ok: true }
}
const asked = vi.mocked(postQuietly)

const settled = () => new Promise((resolve) => setTimeout(resolve, 20))
/**
 * The hooks run even if the page was in sight already, so show(page, true) alone is one more
 * occasion for a refresh.
 */
const show = (page: Page, shown: boolean) => {
  page.shown = shown
  if (shown) runHooks(page.hooks.show)
}

/**
 * Loads two pages of two: the rows are orders 1 to 4, and 5 is still to come.
 */
async function listPage() {
  const { page, setUp } = unitPage()
  const pager = setUp(() => $Pager({ apiname: 'user/getBigorderList', size: 2, showLoadding: false, param: { status: 'all' } }))
  page.shown = true
  // Followers are kept for the whole module. A hidden page is passed over, so acts of later tests
  // ask nothing for this one.
  onTestFinished(() => void (page.shown = false))
  await pager.first()
  await pager.more()
  return { page, pager }
}

beforeEach(() => {
  orders = [1, 2, 3, 4, 5]
  status = 0
  asked.mockReset().mockImplementation(async (_name, fields) => (await answer(fields)).reply as never)
})

test('a list that is come back to after an act shows it, with its further pages and what was unfolded; else nothing is asked', async () => {
  const { page, pager } = await listPage()
  const row = pager.items[2]!
  noteOnRow(row, { show: true })
  show(page, false)
  show(page, true)
  await settled()
  expect(asked).not.toHaveBeenCalled()

  show(page, false)
  status = 10
  // Without order 2, order 3 moves from the third row to the second and 5 enters the loaded range.
  // The unfolded state must go with the id, not with the position.
  orders = [1, 3, 4, 5]
  noteCall(unitPage().actions, 'user/doOrdersAction')(true)
  await settled()
  expect(asked).not.toHaveBeenCalled()
  show(page, true)
  await settled()
  expect(asked).toHaveBeenCalledTimes(2)
  expect(pager.items).toEqual([
    { id: 1, status: 10 },
    { id: 3, status: 10, show: true },
    { id: 4, status: 10 },
    { id: 5, status: 10 },
  ])
  // whoever holds a row holds the true one
  expect(pager.items[1]).toBe(row)
  show(page, true)
  await settled()
  expect(asked).toHaveBeenCalledTimes(2)
})

test('a refresh of several pages guards taps only where a row has moved', async () => {
  const { pager } = await listPage()
  // A new status leaves the ids in place, so no guard. Removing order 2 moves the rows below it:
  // one guard, though two pages are loaded.
  for (const [change, times] of [
    [() => (status = 10), 0],
    [() => orders.splice(1, 1), 1],
  ] as const) {
    vi.mocked(guardRows).mockClear()
    change()
    noteCall(unitPage().actions, 'user/doOrdersAction')(true)
    await settled()
    expect(pager.items[0]).toMatchObject({ status: 10 })
    expect(guardRows).toHaveBeenCalledTimes(times)
  }
})

test('a further page leaves the rows above it alone, whatever has been done meanwhile', async () => {
  const { page, pager } = await listPage()
  // The page's own granted act refreshes none of its followers, so only the row that more()
  // brings, order 5, has status 10.
  noteCall({ page }, 'user/doOrdersAction')(true)
  status = 10
  await pager.more()
  expect(pager.items.map((order) => order.status)).toEqual([0, 0, 0, 0, 10])
  expect(asked).not.toHaveBeenCalled()
})

test('who steps back while it saves sees the end; a refresh that fails is made up for', async () => {
  const { page, pager } = await listPage()
  show(page, false)
  // Begun but not ended: an answer fetched now might still miss the act, so coming back to the
  // page asks nothing yet.
  const ended = noteCall(unitPage().actions, 'user/doOrdersAction')
  show(page, true)
  await settled()
  expect(asked).not.toHaveBeenCalled()
  status = 10
  // Loses the first request of the refresh that the act's end starts; the old rows stay until the
  // page is shown again.
  asked.mockResolvedValueOnce(null)
  ended(true)
  await settled()
  expect(pager.items[0]).toMatchObject({ status: 0 })
  show(page, true)
  await settled()
  expect(pager.items.map((order) => order.status)).toEqual([10, 10, 10, 10])
})

test.each([
  ['granted: the page shows it by itself', true, true, 0],
  ['granted, but its load for that fails: the truth is asked for once more', true, false, 2],
  ['refused or without a reply: the truth is loaded', false, true, 2],
])('an act of the page itself, %s', async (_how, isGranted, isLoaded, times) => {
  const { page } = await listPage()
  noteCall({ page }, 'user/doOrdersAction')(isGranted)
  // The first of these loads takes the name out of `unshown`, so only its failure calls makeUpFor;
  // the second failure brings nothing more. A count of 2 is one refresh of two pages.
  for (let i = 0; i < 2; i++) noteCall({ page }, 'user/getBigorderList')(isLoaded)
  await settled()
  expect(asked).toHaveBeenCalledTimes(times)
})

test('a refresh that fails waits for the next occasion, though its load counts as reading', async () => {
  const { page, setUp } = unitPage()
  onTestFinished(() => void (page.shown = false))
  const members = setUp(() => $Pager({ apiname: 'social/getFollowInfo', showLoadding: false }))
  page.shown = true
  await members.first()
  asked.mockImplementation(async () => (await settled(), null))
  noteCall(unitPage().actions, 'social/follow')(true)
  // Waits well beyond the 20 ms that the failing answer takes, so that a refresh which starts
  // itself again would be counted.
  for (let i = 0; i < 4; i++) await settled()
  expect(asked).toHaveBeenCalledTimes(1)
  window.dispatchEvent(new Event('online'))
  await settled()
  expect(asked).toHaveBeenCalledTimes(2)
})

test('of two loads of one name, the one that was lost is made up for', async () => {
  const { page, setUp } = unitPage()
  onTestFinished(() => void (page.shown = false))
  const load = vi.fn(async () => {
    const ends = [1, 2].map((bid) => noteCall({ page }, 'user/getBigorderDetail', { bid }))
    await settled()
    // The running call is counted already, so bid 1 is lost in runs 1 and 2 and answered in run 3,
    // after which showing the page loads nothing.
    ends.forEach((end, at) => end(at !== 0 || load.mock.calls.length > 2))
  })
  setUp(() => refreshAfterActs(['user/getBigorderDetail'], load))
  page.shown = true
  const ends = [1, 2].map((bid) => noteCall({ page }, 'user/getBigorderDetail', { bid }))
  ends.forEach((end) => end(true))
  noteCall(unitPage().actions, 'user/saveApply')(true)
  for (const times of [1, 2, 3, 3]) {
    await settled()
    await settled()
    await settled()
    expect(load).toHaveBeenCalledTimes(times)
    show(page, true)
  }
})

test('what is asked for another zone and lost is asked again; then the old zone is forgotten', async () => {
  const { page, setUp } = unitPage()
  onTestFinished(() => void (page.shown = false))
  let zone = 1
  let isLost = false
  const load = vi.fn(() => noteCall({ page }, 'mall/getIndexData', { zone })(!isLost))
  setUp(() => refreshAfterActs(['mall/getIndexData'], load))
  page.shown = true
  load()
  zone = 2
  isLost = true
  noteBuyer()
  // Run 2 asks for zone 2 and is lost, run 3 gets it. The last round stays at 3: the answer for
  // zone 1, though older than the change, no longer counts.
  for (const times of [2, 3, 3]) {
    await settled()
    expect(load).toHaveBeenCalledTimes(times)
    isLost = false
    show(page, true)
  }
})

test('only a load of what the page has shown already is one that shows its act', () => {
  const { page } = unitPage()
  const asked = () => {
    noteCall({ page }, 'florist/saveFloristTransOrder')(true)
    // Must come before the noteCall below, which takes the name out of `unshown`. The first round
    // gives false because the page has no answer of that name yet.
    const isReload = willShowAct({ page }, 'pay/getMoneyPayTypes')
    noteCall({ page }, 'pay/getMoneyPayTypes')(true)
    return isReload
  }
  expect([asked(), asked()]).toEqual([false, true])
})

test('a refusal whose question nobody answers holds no refresh back', async () => {
  vi.mocked(post).mockResolvedValueOnce({ statusCode: 200, data: { code: 1, query: '确定取消吗？' } })
  void callAny({ page: null }, 'user/doOrdersAction')
  // Takes the present moment anew each time, so acts that have ended do not count and only one
  // under way gives true.
  const isUnderWay = () => hasChangedSince(['user/getBigorderList'], presentMoment())
  expect(isUnderWay()).toBe(true)
  await settled()
  expect(isUnderWay()).toBe(false)
})

test('what a page holds besides its loads hears only of what another page was granted', () => {
  const { actions, setUp } = unitPage()
  const heard = vi.fn()
  setUp(() => onActElsewhere('mall/getShopcart', heard))
  noteCall(actions, 'user/delShopCart')(true)
  const elsewhere = noteCall(unitPage().actions, 'user/delShopCart')
  // A refusal reaches the hearers' loop too, but runs none of them; `heard` must wait for the
  // grant.
  elsewhere(false)
  expect(heard).not.toHaveBeenCalled()
  elsewhere(true)
  expect(heard).toHaveBeenCalledOnce()
})
