/*
 * Checks the pure helpers for prices, durations, links and order steps, then the life of the
 * shared cache under a fake clock. The expected values pin down the boundaries, so a change from
 * `>` to `>=` in the helpers shows up here.
 */
import { expect, test, vi } from 'vitest'
import { $cache } from './cache'
import { $getOrderStatusInfo, $getSortItemStatusInfo } from './order-status'
import { $getWhlPrice } from './product'
import { $getLinkFromUrl, $getTimeString } from './text'

test('prices, durations and links', () => {
  const tiers = [
    { quantity: 10, price: 9 },
    { quantity: 50, price: 8 },
  ]
  expect([5, 10, 49, 50].map((quantity) => $getWhlPrice(quantity, tiers))).toEqual([0, 9, 9, 8])
  // 90,061 is 86,400 + 3600 + 60 + 1, one of each unit. Exactly 3600 stays 60 minutes, because a
  // unit is used only when the rest exceeds it.
  expect([90_061, 7200, 3600, 59, -1].map((seconds) => $getTimeString(seconds, '秒', '分', '时', '天'))).toEqual([
    '1天1时1分1秒',
    '2时0分0秒',
    '60分0秒',
    '59秒',
    '0秒',
  ])
  expect(['专区 /pages/a', 'https://x.cn', '专区'].map($getLinkFromUrl)).toEqual(['/pages/a', 'https://x.cn', null])
})

test('the step at which an order stands', () => {
  const steps = [
    { status: 0 },
    { status: 10 },
    { status: 10, sorted: 1 },
    { status: 10, sorted: 1, sent: 1 },
    { status: 10, sorted: 1, sent: 1, received: 1 },
    { status: 1000 },
  ]
  expect(steps.map((order) => $getOrderStatusInfo({ deliverytype: 1, ...order }).index)).toEqual([0, 1, 2, 3, 4, 5])
  // Without delivery the `sent` mark is not a stage, so the third and fourth orders read the same.
  expect(steps.map((order) => $getOrderStatusInfo({ deliverytype: 2, ...order }).text)).toEqual([
    '未确认',
    '等待分货',
    '等待取货',
    '等待取货',
    '已取货',
    '已完成',
  ])
  const lines = [{ deliverydemand_id: 1, deliverydemand_orders: [{ time2: 1 }] }, { sent: 1 }, { received: 1 }]
  expect(lines.map((line) => $getSortItemStatusInfo({ deliverytype: 1, sorted: 1, ...line }).index)).toEqual([3, 2, 3])
})

test('the cache is kept for as long as it may be', () => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockReturnValue()
  $cache.set('a', 1)
  expect([$cache.freeze(), localStorage.length]).toEqual([false, 0])
  expect($cache.freeze({ unit: 'minutes', value: 1 })).toBe(true)
  // Changes memory only; unfreezing brings back the stored 1.
  $cache.set('a', 2)
  expect([$cache.unfreeze(), $cache.get('a')]).toEqual([true, 1])
  // The stamp must lie later than now, so the cache has expired at exactly one minute.
  vi.advanceTimersByTime(60_000)
  expect([$cache.unfreeze(), $cache.get('a')]).toEqual([false, null])
  vi.useRealTimers()
})
