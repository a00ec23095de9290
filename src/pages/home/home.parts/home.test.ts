import { expect, test } from 'vitest'
import { firstHourSupplier, headlines, pagesOf } from './arrange'
import { tradingCountdown } from './countdown'
import { quotedMarket } from './market'

const START = 1_800_000_000
const trade = { startstamp: START, endstamp: START + 90_002 }

test.each([
  [-301, '', ''],
  [-300, '开市倒计时 ', '00:05:00'],
  [0, '开市倒计时 ', '00:00:00'],
  [0.5, '休市倒计时 ', '01:00:01'],
  [2, '休市倒计时 ', '01:00:00'],
  [90_002, '', ''],
])('%s seconds after the opening', (seconds, label, parts) => {
  const countdown = tradingCountdown(trade, (START + seconds) * 1000)
  expect([countdown.label, countdown.parts.join(':')]).toEqual([label, parts])
})

test('notices and news take turns, menu entries come by fives', () => {
  const item = (id: number) => ({ id, title: '' })
  const lines = headlines({ notice: [1, 2, 3].map(item), news: [11].map(item) })
  expect(lines.map(({ id, type }) => `${type} ${id}`)).toEqual(['notice 1', 'news 11', 'notice 2', 'notice 3'])
  expect(pagesOf([1, 2, 3, 4, 5, 6, 7])).toEqual([
    [1, 2, 3, 4, 5],
    [6, 7],
  ])
})

test('a coupon takes the place of the fourth product', () => {
  const products = [1, 2, 3, 4, 5].map((id) => ({ id }))
  const shown = (coupon?: { id: number }) => firstHourSupplier([{ coupon, products }, {}])!.products!.map(({ id }) => id)
  expect(shown({ id: 9 })).toEqual([1, 2, 3, 5])
  expect(shown()).toEqual([1, 2, 3, 4, 5])
  expect(firstHourSupplier([])).toBeUndefined()
})

test('a change of price in per cent; no price yesterday is no change', () => {
  const market = quotedMarket({
    upitems: [
      { id: 1, dprice: 1, yprice: 3 },
      { id: 2, dprice: 1, yprice: 0 },
    ],
    downitem: [],
  })!
  expect(market.up.map(({ rateprice }) => rateprice)).toEqual([33.33, 0])
  expect(quotedMarket({ upitems: [{ id: 1 }] })).toBeUndefined()
  expect(quotedMarket({ upitems: [], downitem: [] })).toBeUndefined()
})
