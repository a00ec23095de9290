/*
 * Mounts the component on a test page under a fake clock and checks that the page's show hooks
 * bring its countdown up to date.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { runHooks } from '@/runtime/pages'
import { unitPage } from '../../../tests/support/unit-page'
import VdrRedPacketDetail from './vdr-red-packet-detail.vue'

afterEach(() => void vi.useRealTimers())

test('the remaining time is right as soon as its page is back', async () => {
  vi.useFakeTimers({ now: 0 })
  const { page, appOf } = unitPage()
  const root = document.createElement('div')
  appOf(VdrRedPacketDetail, { items: [{ id: 1, actived: true, end: { timestamp: 50 } }] }).mount(root)
  expect(root.textContent).toContain('距失效仅剩 50秒')
  // Moves the clock without firing timers, so no tick can bring the 30 seconds expected below.
  vi.setSystemTime(20_000)
  runHooks(page.hooks.show)
  await nextTick()
  expect(root.textContent).toContain('距失效仅剩 30秒')
})
