/*
 * Checks the stock table's totals and its test for changed rows.
 */
import { expect, test } from 'vitest'
import type { StockRow } from '@/types/supplier/figures.api'
import { isChanged, totalitems } from './stock-rows'

const row = (changestock: string | number, datesales?: number) => ({ realstock: 5, stock: 10, changestock, datesales }) as StockRow

// The changes give 7 + 0 + 5 = 12. Of the sales, only 8 exceeds the real stock of 5, by 3.
test('totals count whole bundles, and only what was sold beyond the real stock', () => {
  expect(totalitems([row('7.9', 3), row('', 8), row(5)])).toEqual([12, 30, 11, 3])
})

test('0 is a change; an emptied field and the same figure as a text are none', () => {
  expect(['0', '', '5'].map((typed) => isChanged(row(typed)))).toEqual([true, false, false])
})
