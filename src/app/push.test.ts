/*
 * Checks what becomes of a push notice on either platform: tapped, arriving, or handed straight to
 * handleNotify. The phone helper loads the push code afresh under a given platform and returns the
 * listeners it registered, so a test can play the part of the push service. Links and sounds are
 * mocks, shared by all tests and cleared before each.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { APP } from '@/runtime/pages'
import type { PushService } from '@/runtime/push-service'
// compiled here, and not within the first test's time
import './push'

/**
 * Hoisted along with the vi.mock calls, whose factories would otherwise run before these constants
 * exist.
 */
const $goto = vi.hoisted(() => vi.fn(async () => {}))
const $ttsSound = vi.hoisted(() => vi.fn(async () => {}))
vi.mock('@/services/links/goto', () => ({ $goto }))
vi.mock('@/services/device/sounds', () => ({ $ttsSound }))

const notice = { content: '到货提醒', title: '斗南', type: 'link', link: '/pages/me/wallet', sound: '新订单', refresh: 1 }

/** Starts the push part of the app on a phone, and hands out what its push service would call. */
async function phone(platform: 'ios' | 'android') {
  // The platform is read from a module, so cached modules must go before the mock is set and push
  // is imported again. doMock is not hoisted and affects later imports only.
  vi.resetModules()
  vi.doMock('@/runtime/system', async (load) => ({ ...(await load<object>()), platform }))
  const listeners: Record<string, (payload: unknown) => void> = {}
  const post = vi.fn()
  const service: Partial<PushService> = {
    clear: vi.fn(),
    post,
    onTap: (listener) => void (listeners.tap = listener),
    onArrival: (listener) => void (listeners.arrive = listener),
  }
  // The service must be on the window before listenToPush looks for it.
  Object.assign(window, { phonePush: service })
  const { listenToPush } = await import('./push')
  listenToPush()
  return { tap: listeners.tap!, arrive: listeners.arrive!, post }
}

beforeEach(() => {
  $goto.mockClear()
  $ttsSound.mockClear()
})

test('a tapped notice opens its link without a sound, one that arrives is heard as well', async () => {
  const { tap, arrive } = await phone('android')
  tap(JSON.stringify(notice))
  expect($goto.mock.calls).toEqual([[APP, '/pages/me/wallet']])
  expect($ttsSound).not.toHaveBeenCalled()
  arrive(notice)
  expect($goto).toHaveBeenCalledTimes(2)
  expect($ttsSound.mock.calls).toEqual([['新订单']])
  // readNotice turns each of these into null: missing values, text that does not parse, an array
  // and a bare number. The count therefore stays at two.
  for (const nothing of [undefined, null, '', 'no json', '[1]', 5]) tap(nothing)
  expect($goto).toHaveBeenCalledTimes(2)
})

test('every member of a notice is an event for the pages', async () => {
  // Imported after phone has reset the modules, so that this is the same instance of events that
  // notices emits to; an earlier import would hear nothing.
  const { onEvent: listen } = await phone('android').then(() => import('@/runtime/events'))
  const { handleNotify } = await import('./notices')
  const heard: unknown[] = []
  for (const name of ['type', 'link', 'refresh']) listen(name, (value) => heard.push([name, value]))
  // The empty link is not opened, yet it is still told as an event.
  handleNotify({ type: 'link', link: '', refresh: 1 })
  expect(heard).toEqual([
    ['type', 'link'],
    ['link', ''],
    ['refresh', 1],
  ])
  expect($goto).not.toHaveBeenCalled()
})

// Without a link the type is left out too, so the payload is {}. Payloads are compared as JSON
// text, hence link has to stand before type.
test.each([
  [notice, { link: '/pages/me/wallet', type: 'link' }],
  [{ ...notice, link: '' }, {}],
])('an iPhone puts what arrives into the tray', async (message, payload) => {
  const { arrive, post } = await phone('ios')
  arrive(message)
  expect(post.mock.calls).toEqual([[{ title: '斗南', content: '到货提醒', payload: JSON.stringify(payload) }]])
  expect($goto).not.toHaveBeenCalled()
})
