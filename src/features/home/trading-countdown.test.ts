/*
 * Checks which countdown shows around the opening and closing of trading, at both borders.
 */
import { expect, test } from 'vitest'
import { tradingCountdown } from './trading-countdown'

const START = 1_800_000_000
const END = START + 90_002

// It starts exactly 300 seconds ahead and is gone at the closing second itself.
test.each([
  [-301, undefined],
  [-300, { label: '开市倒计时 ', until: START }],
  [0, { label: '开市倒计时 ', until: START }],
  [0.5, { label: '休市倒计时 ', until: END }],
  [90_002, undefined],
])('%s seconds after the opening', (seconds, countdown) => {
  expect(tradingCountdown({ startstamp: START, endstamp: END }, (START + seconds) * 1000)).toEqual(countdown)
})
