/*
 * Drives the scanner with a fake strip: `see` calls the handler that the code under test last
 * passed to `openStrip`, and its promise settles when the next code may be looked for.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { APP, installPages, navigateTo, reLaunch } from '@/runtime/pages'
import { $startMutilScan } from './multi-scan'

/**
 * `vi.mock` is moved above the imports, so the mocks its factory uses must be hoisted too.
 */
const { openStrip, close } = vi.hoisted(() => ({ openStrip: vi.fn(), close: vi.fn() }))
vi.mock('@/runtime/camera/strip', () => ({ openStrip }))

/** The camera sees a code; it looks for the next one when this has settled. */
const see = (text: string): Promise<void> => openStrip.mock.lastCall![1]({ type: 'CODE_128', text })

beforeEach(async () => {
  close.mockClear()
  openStrip.mockReturnValue({ box: {}, camera: {}, close })
  installPages({ a: {}, b: {} }, {}, () => {})
  await reLaunch('a')
})
afterEach(() => void vi.useRealTimers())

test('it pauses after each code, and closes at a falsy answer', async () => {
  const callback = vi.fn(async ({ result }: { result: string }) => result !== 'last')
  const scanner = (await $startMutilScan(APP, { callback }))!
  vi.useFakeTimers()
  const goesOn = vi.fn()
  void see('first').then(goesOn)
  // With the default interval of 1000 ms the handler is still pending at 999 and settles one
  // later.
  await vi.advanceTimersByTimeAsync(999)
  expect(callback).toHaveBeenCalledWith({ scanType: 'CODE_128', result: 'first' })
  expect(goesOn).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  expect(goesOn).toHaveBeenCalled()
  // A false answer returns before the pause, so this await ends although the fake clock stands
  // still.
  await see('last')
  expect([scanner.stopped, close.mock.calls.length]).toEqual([true, 1])
})

test('the camera does not stay on under another page', async () => {
  await $startMutilScan(APP)
  await navigateTo('b')
  await nextTick()
  expect(close).toHaveBeenCalledTimes(1)
})
