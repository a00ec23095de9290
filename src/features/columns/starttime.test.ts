/*
 * Checks calendar differences, including the empty text for equal, future and missing dates.
 */
import { expect, test } from 'vitest'
import { starttime } from './starttime'

// First row: 1 - 31 + 31 borrowed days leaves 1, after one month.
test.each([
  ['2023-01-31', '2023-03-01', '1月 01天 '],
  ['2020-02-29', '2021-02-28', '11月 28天 '],
  ['2020-05-06', '2023-07-16', '3年 02月 10天 '],
  ['2023-03-01', '2023-03-20', '19天 '],
  ['2023-03-01', '2023-03-01', ''],
  ['2023-03-02', '2023-03-01', ''],
  ['', '2023-03-01', ''],
])('from %s to %s: "%s"', (date, today, text) => expect(starttime({ date }, new Date(`${today}T12:00`))).toBe(text))
