/*
 * Pins the figures of summaryOf, in the order today, yesterday, difference, rate, and the lines of
 * chartOf. In the first case today is (11 + 13) / 2 = 12, yesterday is 11, and 1 × 100 / 11 gives
 * 9.09.
 */
import { expect, test } from 'vitest'
import { chartOf, summaryOf } from './course'

test.each([
  [
    'a rise',
    [
      [10, 11],
      [12, 13],
    ],
    ['12.00', '11.00', '1.00', '9.09'],
  ],
  [
    'a grade that was not sold today',
    [
      [10, 0],
      [12, 9],
    ],
    ['9.00', '11.00', '-2.00', '-18.18'],
  ],
  ['one day', [[10]], ['10.00', 0, '10.00', 0]],
])('%s', (_what, prices, figures) => {
  expect(Object.values(summaryOf({ items: prices.map((data) => ({ name: '', data })) }))).toEqual(figures)
})

test('lines are named by their grade; one without a price is left out', () => {
  const items = [
    { name: '雪山A级', data: [0, 9] },
    { name: '雪山B级', data: [0, 0] },
  ]
  expect(chartOf({ name: '雪山', count: ['2026-04-30', '2026-05-01'], items })).toEqual({
    categories: ['04-30', '05-01'],
    series: [{ name: 'A级', data: [null, 9] }],
  })
})
