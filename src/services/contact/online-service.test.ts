/*
 * Drives both entry points of customer service with prepared server replies and checks which
 * handler is reached. The modules that would dial, navigate or show dialogs are mocked, so a test
 * sees just the calls made to them. Replies are queued on `callAny` before each start.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { APP } from '@/runtime/pages'
import { callAny } from '@/services/api/api'
import { $call } from '@/services/device/phone'
import { $choiceAction, $toast } from '@/services/dialogs/dialogs'
import { $goto } from '@/services/links/goto'
import { $startOnlineService, $startShopService } from './online-service'

vi.mock('@/services/api/api', () => ({ callAny: vi.fn() }))
// The other exports of the dialogs module stay real.
vi.mock('@/services/dialogs/dialogs', async (load) => ({ ...(await load<object>()), $toast: vi.fn(), $choiceAction: vi.fn() }))
vi.mock('@/services/links/goto', () => ({ $goto: vi.fn() }))
vi.mock('@/services/media/view', () => ({ $viewImage: vi.fn() }))
vi.mock('@/services/device/phone', () => ({ $call: vi.fn() }))
vi.mock('@/services/links/wechat', () => ({ $callWXATool: vi.fn() }))

const phone = { title: '电话', type: 'call', value: '400' }
const page = { title: '资材客服', type: 'page', value: 'tab:/pages/home/me' }
/**
 * Serves one call only, so every start needs its own reply.
 */
const answer = (reply: unknown) => vi.mocked(callAny).mockResolvedValueOnce(reply as never)

// Calls are counted per test; without this, the checks that nothing was called would see those of
// earlier tests.
beforeEach(() => void vi.clearAllMocks())

test('one way is taken at once, of several the user chooses', async () => {
  answer({ data: { services: [phone] } })
  await $startOnlineService(APP)
  // Has to stand before the second start, because calls add up within a test.
  expect($choiceAction).not.toHaveBeenCalled()
  expect($call).toHaveBeenCalledWith(APP, '400')

  answer({ data: { services: [phone, page] } })
  // Index 1 picks `page`, the second of the two titles.
  vi.mocked($choiceAction).mockResolvedValueOnce(1)
  await $startOnlineService(APP, { subtype: 'product', subid: 5 })
  expect($choiceAction).toHaveBeenCalledWith(APP, ['电话', '资材客服'])
  expect($goto).toHaveBeenCalledWith(APP, 'tab:/pages/home/me')

  answer({ data: { services: [{ title: '传真', type: 'fax', value: 1 }] } })
  await $startOnlineService(APP)
  expect($toast).toHaveBeenCalledWith('无法处理的类型:fax')
})

test.each([null, {}, { data: null }, { data: {} }, { data: { services: 'x' } }, { code: 1, data: { services: [] } }])(
  'nothing happens for the reply %j',
  async (reply) => {
    answer(reply)
    await $startOnlineService(APP)
    // The first start has used up its reply, so the same one is queued again.
    answer(reply)
    await $startShopService(APP)
    for (const mock of [$call, $goto, $toast, $choiceAction]) expect(mock).not.toHaveBeenCalled()
  },
)

test('the supplies mall has its own desk', async () => {
  // `phone` comes first, yet the desk is found by its title and no choice is offered.
  answer({ code: 0, data: { services: [phone, page] } })
  await $startShopService(APP)
  expect($goto).toHaveBeenCalledWith(APP, 'tab:/pages/home/me')
})
