/*
 * Acts from pages that are on top, covered or gone, and checks what reaches the user. The page
 * stack, the call path and the refusal handling are the real ones; vant's toast and dialog,
 * `fetch` and the clock are replaced. `open` puts a page on the stack and hands out the actions
 * bound to it, which stay usable after that page has left. Outcomes are read from the stack's
 * routes, the dialog messages and the toast on show. Replies and delays move on when a test
 * advances the clock, so a call that has to wait is started first and awaited later.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import { installPages, navigateBack, navigateTo, PAGE, reLaunch, stack, topPage } from '@/runtime/pages'
import { leadRefusals } from '@/services/api/failure'
import { $hideToast, $toast } from '@/services/dialogs/dialogs'
import { $goto } from '@/services/links/goto'
import type { CartAddRequest } from '@/types/purchase-list/cart.api'
import { usePageActions } from './page-actions'

/**
 * Mock factories are lifted above the imports, so what they close over has to be hoisted with
 * them. `toast` is what stands on the screen now, undefined once it is closed.
 */
const screen = vi.hoisted(() => ({ toast: undefined as { message: string; forbidClick: boolean } | undefined, showDialog: vi.fn() }))
vi.mock('vant', async (load) => ({
  ...(await load<object>()),
  showToast: (options: typeof screen.toast) => (screen.toast = options),
  closeToast: () => (screen.toast = undefined),
  showDialog: screen.showDialog,
  closeDialog() {},
}))

const routes = () => stack.map(({ route }) => route)
const questions = () => screen.showDialog.mock.calls.map(([{ message }]) => message)

async function open(route: string) {
  await navigateTo(`/pages/${route}`)
  // The page just opened is the top one only after the navigation has been awaited. Running in an
  // app's context lets the injection of PAGE work without mounting a component.
  return createApp({}).provide(PAGE, topPage.value!).runWithContext(usePageActions)
}

/** Every call is answered so after that many ms. */
function serve(body: object, after = 100): void {
  // A new Response for each call, because a body can be read only once. The timer hands it to
  // `resolve` as its extra argument.
  vi.stubGlobal('fetch', () => new Promise((resolve) => setTimeout(resolve, after, new Response(JSON.stringify(body)))))
}

beforeEach(async () => {
  vi.useFakeTimers()
  // Drops the calls and answers of the test before; from here a question is answered with yes
  // unless a test says otherwise.
  screen.showDialog.mockReset().mockResolvedValue('confirm')
  // Refusals open links through the real `$goto`, so where they lead shows in the stack.
  leadRefusals({ open: $goto, restart() {}, reloadUser() {} })
  const rows = ['start', 'a', 'b', 'c', 'other/login', 'home/me', 'home/web'].map((name) => [`pages/${name}`, { tab: name === 'home/me' }])
  installPages(Object.fromEntries(rows), {}, () => {})
  // The stack is shared by the tests of this module. This leaves the start page alone on it, and
  // needs the pages installed first.
  await reLaunch('/pages/start')
  $hideToast()
})
afterEach(() => void vi.useRealTimers())

test('a page that has gone steers nothing, and hinders nobody who waited for the same', async () => {
  const [standing, gone] = [await open('a'), await open('b')]
  gone.$back()
  const shared = Promise.resolve()
  // Both callbacks hang on the same promise and run in one round, the standing page's first, so
  // the gone page acts while the other's question is under way.
  await Promise.all([
    shared.then(() => standing.$query('留下的')),
    shared.then(async () => {
      // The page has left already: a second step back must not take the page beneath it, which the
      // expected routes still hold.
      gone.$back()
      gone.$redirectTo('/pages/c')
      gone.$doing()
      await gone.$goto('/pages/c')
      await gone.$query('走了的')
    }),
  ])
  expect([routes(), questions(), screen.toast]).toEqual([['pages/start', 'pages/a'], ['留下的'], undefined])
})

test('a covered page closes or replaces itself, not the one on top', async () => {
  const [first, second] = [await open('a'), await open('b'), await open('c')]
  // From start, a, b, c this takes a out of the middle; the next line then puts a new a in the
  // place of b, which gives start, a, c.
  first.$back()
  second.$redirectTo('/pages/a')
  expect(routes()).toEqual(['pages/start', 'pages/a', 'pages/c'])
})

test.each([
  ['openPage', 'pages/home/me'],
  ['$goto', 'pages/home/web'],
] as const)('a page that closes right after %s has still opened %s', async (way, route) => {
  const leaving = await open('a')
  const opened = leaving[way](`/${route}`)
  // Closes the page before the opening has been awaited. The opened page has to end on top all the
  // same.
  leaving.$back()
  await opened
  expect(routes().at(-1)).toBe(route)
})

test.each([
  [{ code: 1, query: '继续吗？', goto: '/pages/c' }, 'pages/c'],
  [{ code: 2001 }, 'pages/other/login'],
])('what the refusal %j brings up belongs to the page that sent the call', async (refusal, target) => {
  serve(refusal)
  const [standing, gone] = [await open('a'), await open('b')]
  // The reply takes 100 ms, so the page is gone by the time the refusal arrives.
  void gone.$callapi('pre/getSetting')
  navigateBack()
  // Long enough for the reply and for the delays of about two seconds that follow a refusal.
  await vi.advanceTimersByTimeAsync(3000)
  expect([questions(), topPage.value!.route]).toEqual([[], 'pages/a'])

  // The gone page calls first, so its refusal is also handled first. It must not use up the
  // sign-in question that calls share: the one question counted below is that of the standing
  // page.
  void gone.$callapi('pre/getSetting')
  void standing.$callapi('pre/getSetting')
  await vi.advanceTimersByTimeAsync(3000)
  expect([questions().length, topPage.value!.route]).toEqual([1, target])
})

test("a page ends only its own overlay, and a load's end not that of a sending", async () => {
  serve({ code: 0, data: {} })
  const [below, top] = [await open('a'), await open('b')]
  top.$doing('加载')
  // The overlay was put up by the page above, so this must leave it.
  below.$done()
  expect(screen.toast).toMatchObject({ message: '加载' })

  const sent = top.$send('pre/getSetting', {}, { busy: '保存' })
  // Ends the load begun by `$doing`, while the sending still holds its own overlay until the reply
  // comes at 100 ms.
  top.$done()
  expect(screen.toast).toMatchObject({ message: '保存', forbidClick: true })
  await vi.advanceTimersByTimeAsync(100)
  expect([await sent, screen.toast]).toEqual([{ code: 0, data: {} }, undefined])
})

test("a sending's overlay gives way to the server's question, and is back for the second call", async () => {
  serve({ code: 1, query: '继续吗？', value: {} })
  let answer = () => {}
  // Keeps the question open until the test calls `answer`, so the screen can be looked at
  // meanwhile.
  screen.showDialog.mockReturnValue(new Promise<void>((resolve) => (answer = resolve)))
  void (await open('a')).$send('pre/getSetting', {}, { busy: '保存' })
  await vi.advanceTimersByTimeAsync(100)
  expect([questions(), screen.toast]).toEqual([['继续吗？'], undefined])
  answer()
  // Half of the 100 ms which the second reply takes: the request is on its way again and its
  // overlay must be back.
  await vi.advanceTimersByTimeAsync(50)
  expect(screen.toast).toMatchObject({ message: '保存', forbidClick: true })
})

test('a toast stands for its time under an overlay that comes and goes', async () => {
  const list = await open('a')
  void $toast('支付成功！')
  list.$doing()
  list.$done()
  list.$doing('加载')
  await vi.advanceTimersByTimeAsync(999)
  // The text is still the toast's, but the overlay waiting beneath it already blocks clicks. At
  // 1000 ms the toast's time is over and the overlay's own text appears.
  expect(screen.toast).toMatchObject({ message: '支付成功！', forbidClick: true })
  await vi.advanceTimersByTimeAsync(1)
  expect(screen.toast).toMatchObject({ message: '加载' })
})

test('a refusal that carries data is not granted', async () => {
  serve({ code: 7, msg: '不行', data: {} })
  const onRefused = vi.fn()
  const sent = (await open('a')).$send('pre/getSetting', {}, { onRefused })
  // The reply comes after 100 ms and the caller gets it 2000 ms later, as after other plain
  // refusals.
  await vi.advanceTimersByTimeAsync(2100)
  expect([await sent, onRefused.mock.calls]).toEqual([null, [[{ code: 7, msg: '不行' }]]])
})

test('what counts twice is sent again after a lost reply only with the word of the user', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const online = vi.spyOn(navigator, 'onLine', 'get')
  const fetch = vi.fn()
  vi.stubGlobal('fetch', fetch)
  const { $send } = await open('a')
  /** `reply`: none where it is lost; `asked` and `sent`: what this one brings */
  async function add(product_id: number, reply: object | undefined, { asked = 0, sent = 1 } = {}) {
    const before = [questions().length, fetch.mock.calls.length] as const
    // An add that sends nothing leaves its reply queued for the next one. That happens once below,
    // where both replies are the same.
    fetch.mockImplementationOnce(async () => {
      if (!reply) throw new TypeError('Failed to fetch')
      return new Response(JSON.stringify(reply))
    })
    const added = $send('user/addShopCart', { product_id, quantity: 20, autoadd: true } as CartAddRequest)
    // Has to run before `added` is awaited: a refusal settles only after two seconds of the fake
    // clock.
    await vi.advanceTimersByTimeAsync(3000)
    expect([questions().length - before[0], fetch.mock.calls.length - before[1]]).toEqual([asked, sent])
    return added
  }
  const granted = { code: 0, data: {} }
  // A refusal is a reply, so nothing is in doubt and the next add of product 5 goes out unasked.
  await add(5, { code: 7, msg: '库存不足' })
  online.mockReturnValue(false)
  // Lost while the browser is offline: this does not count as possibly received, and the add after
  // it brings no question either.
  await add(5, undefined)
  online.mockReturnValue(true)
  // Lost while online, so the server may have taken it. From here product 5 needs the user's word,
  // while product 6 does not.
  await add(5, undefined)
  await add(6, granted)
  screen.showDialog.mockRejectedValueOnce('cancel')
  // Declining sends nothing and answers null. The doubt remains, so the next add asks again; once
  // that one is granted, the last goes out without a question.
  expect(await add(5, granted, { asked: 1, sent: 0 })).toBeNull()
  expect(await add(5, granted, { asked: 1 })).toEqual(granted)
  await add(5, granted)
})
