/*
 * Pins the edges of the pre-sale rules: the time window, the closing of a date, the sums and the
 * quantity field. The time rules take their moment as an argument, so only the typing pause needs
 * fake timers. Toasts are mocked, and their calls show what the user was told.
 */
import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { $toast } from '@/services/dialogs/dialogs'
import { presellSums, whyClosed } from './amounts'
import { useQuantity } from './quantity'
import { timeTrade } from './window'

vi.mock('@/services/dialogs/dialogs', () => ({ $toast: vi.fn() }))

const START = 1_800_000_000
const window = { starttime: { timestamp: START, date: '' }, endtime: { timestamp: START + 3600, date: '' } }

// The start is near from exactly 600 seconds before it, and the end second is already outside:
// 3600 rounds up to one day, so the next start is counted down to.
test.each([
  [-601, '9点', { text: '每天9点：', until: START }],
  [-600, '9点', { text: '开始倒计时：', until: START }],
  [-9000, '', { text: '开始倒计时：', until: START }],
  [0, '9点', { text: '秒杀截止倒计时：', until: START + 3600, open: true }],
  [3600, '9点', { text: '每天9点', until: START + 86_400 }],
  [3600, '', { text: '本商品促销结束' }],
])('%s seconds after the start, daily at "%s"', (seconds, daily, state) => {
  expect(timeTrade(window, daily, (START + seconds) * 1000)).toEqual(state)
})

// Midnight less 0.3 days is 16:48:00; the 900 ms are floored away.
test.each([
  ['16:48:00.900', 5, ''],
  ['16:48:01', 5, '已过期'],
  ['09:00:00', 0, '已售罄'],
])('at %s of the day before, with a stock of %s', (time, stock, reason) => {
  expect(whyClosed({ date: '2026-05-02', price: 1, stock }, new Date(`2026-05-01T${time}`).getTime())).toBe(reason)
})

test('the total is the sum of what is shown', () => {
  expect(presellSums(10, 3, 5, 6.5)).toEqual({ service: 1.5, total: 38 })
  // 10% of 10.05 is 1.005, shown as 1.01, and the total adds that rounded fee.
  expect(presellSums(10.05, 1, 10, 0)).toEqual({ service: 1.01, total: 11.06 })
})

const quantityWithin = (maxquantity: number, stock: number, changed?: () => void) =>
  effectScope().run(() => useQuantity(() => ({ minquantity: 2, maxquantity, stock }), changed))!

test.each([
  ['9', 5, 5, '不能超过限购量'],
  ['30', 0, 20, '库存不足'],
  ['', 5, 2, '数量不能少于2扎'],
  ['04', 5, 4, undefined],
])('a typed "%s" with a limit of %s is settled after a second', (typed, most, count, message) => {
  vi.useFakeTimers()
  vi.mocked($toast).mockClear()
  const changed = vi.fn()
  const quantity = quantityWithin(most, 20, changed)
  quantity.type(typed)
  vi.advanceTimersByTime(999)
  expect(quantity.text).toBe(typed)
  vi.advanceTimersByTime(1)
  // it may have been emptied for another number
  expect(quantity.text === '').toBe(typed === '')
  // An empty field is left alone while typing; leaving it starts a second pause, which puts in the
  // least.
  if (!typed) quantity.leave()
  vi.advanceTimersByTime(1000)
  expect([quantity.text, vi.mocked($toast).mock.lastCall?.[0], changed.mock.calls.length]).toEqual([count, message, 1])
  vi.useRealTimers()
})

test('steps stop at the limits, also where the stock is below the least', () => {
  // A limit of 0 is none, so the stock of 1 caps a quantity that starts at 2.
  const quantity = quantityWithin(0, 1)
  quantity.start()
  quantity.step(1)
  expect($toast).toHaveBeenLastCalledWith('超出库存或最大限量')
  quantity.step(-1)
  expect($toast).toHaveBeenLastCalledWith('不能再减少了')
  expect(quantity.count).toBe(2)
})
