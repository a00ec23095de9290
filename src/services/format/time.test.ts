/*
 * Checks how dates, server times and elapsed times become text, including the values that stand
 * for no time.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { $formatStamp, $friendlyDate, formatDate } from './time'

afterEach(() => vi.useRealTimers())

/**
 * Months count from 0, so 2 is March; the single-digit parts show where zeros are padded.
 */
const afternoon = new Date(2026, 2, 5, 15, 7, 3, 42)

test.each([
  ['yyyy-MM-dd hh:mm:ss', '2026-03-05 15:07:03'],
  ['M月d日', '3月5日'],
  ['yy/MM MM', '26/03 MM'],
  ['yyyyMMddhhmmss', '20260305150703'],
  ['第q季 S', '第1季 42'],
])('the pattern %s', (pattern, text) => {
  expect(formatDate(afternoon, pattern)).toBe(text)
})

test('a server time is a record or its seconds, and no time is no text', () => {
  // Taking off the 42 ms leaves whole seconds.
  const timestamp = afternoon.getTime() / 1000 - 0.042
  expect($formatStamp({ timestamp, date: '' })).toBe('2026-03-05 15:07:03')
  expect($formatStamp(String(timestamp), 'MM-dd hh:mm')).toBe('03-05 15:07')
  for (const none of [0, '', null, undefined, 'soon', { timestamp: 0, date: '' }]) expect($formatStamp(none)).toBe('')
})

// The rows sit at the edges of units: a future time reads as one second ago, and 360 days already
// make a year.
test.each([
  [-30, '1 秒前'],
  [0, '1 秒前'],
  [59, '59 秒前'],
  [59 * 60 + 59, '59 分钟前'],
  [86_400, '1 天前'],
  [359 * 86_400, '11 月前'],
  [360 * 86_400, '1 年前'],
])('%i seconds ago', (seconds, text) => {
  // The clock is fixed in milliseconds at the same moment the next line uses in seconds.
  vi.useFakeTimers({ now: 1_800_000_000_000 })
  expect($friendlyDate(1_800_000_000 - seconds)).toBe(text)
})
