/*
 * Checks that a code is sent only after the picture is answered, and that only a successful send
 * starts the countdown. The page lookup, the API call and the dialogs are mocked, and time is
 * faked. Both tests share one counter, so order matters: the last stops its scope for good.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { APP, heldByPage } from '@/runtime/pages'
import { callAny } from '@/services/api/api'
import { $toast } from '@/services/dialogs/dialogs'
import { $sendVerifyPhone, useCodeCounter } from './verify-phone'

vi.mock('@/runtime/pages', async (load) => ({ ...(await load<object>()), heldByPage: vi.fn() }))
vi.mock('@/services/api/api', () => ({ callAny: vi.fn() }))
vi.mock('@/services/dialogs/dialogs', () => ({ $busy: (_by: unknown, work: () => unknown) => work(), $toast: vi.fn() }))

const scope = effectScope()
/**
 * `onScopeDispose` needs an active scope, which `run` supplies without a component.
 */
const counter = scope.run(useCodeCounter)!
const getVerifyData = vi.fn()

beforeEach(() => {
  vi.clearAllMocks()
  vi.useFakeTimers()
  vi.mocked(heldByPage).mockReturnValue({ getVerifyData })
  getVerifyData.mockResolvedValue('key:1234')
})

test('nothing is sent without an answer to the picture, and nothing counts when the server refuses', async () => {
  getVerifyData.mockResolvedValueOnce(null)
  expect(await $sendVerifyPhone(APP, '138', counter)).toBeUndefined()
  expect(callAny).not.toHaveBeenCalled()
  const refusal = { code: 1, msg: '图片验证码错误' }
  vi.mocked(callAny).mockResolvedValueOnce(refusal)
  expect(await $sendVerifyPhone(APP, '138', counter)).toBe(refusal)
  expect(counter.seconds).toBe(0)
  expect($toast).not.toHaveBeenCalled()
})

test('a code that was sent starts the counter anew; it ends with its page', async () => {
  vi.mocked(callAny).mockResolvedValue({ data: {} })
  await $sendVerifyPhone(APP, '138', counter)
  expect(callAny).toHaveBeenCalledWith(APP, 'user/sendVerifyPhone', { phone: '138', usetype: 'login', verify: 'key:1234' })
  vi.advanceTimersByTime(5000)
  // The faked clock moves `Date.now()` too: 60 - 5 = 55.
  expect(counter.seconds).toBe(55)
  await $sendVerifyPhone(APP, '138', counter)
  vi.advanceTimersByTime(70_000)
  expect(counter.seconds).toBe(0)
  await $sendVerifyPhone(APP, '138', counter)
  // Disposal clears the interval that the third send has just started.
  scope.stop()
  expect(vi.getTimerCount()).toBe(0)
})
