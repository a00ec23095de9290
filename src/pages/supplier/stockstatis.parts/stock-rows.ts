/*
 * Works out the stock table's figures and row filters. The filters take the chosen value first and
 * return a test for rows; an empty value lets every row through.
 */
import { $parseInt } from '@/services/format/number'
import type { StockRow } from '@/types/supplier/figures.api'

/**
 * With 5 in real stock, 8 sold gives 3 and 3 sold gives 0, never less.
 */
export const oversold = ({ datesales, realstock }: StockRow): number => Math.max(0, $parseInt(datesales) - $parseInt(realstock))

/** An emptied field is no change. */
export const isChanged = ({ changestock, realstock }: StockRow): boolean =>
  (changestock ?? '') !== '' && Number(changestock) !== Number(realstock)

/** In the order of the columns. */
export function totalitems(rows: StockRow[]): number[] {
  const sum = (valueOf: (row: StockRow) => number) => rows.reduce((total, row) => total + valueOf(row), 0)
  return [
    sum((row) => $parseInt(row.changestock)),
    sum((row) => $parseInt(row.stock)),
    sum((row) => Number(row.datesales) || 0),
    sum(oversold),
  ]
}

/**
 * 'true' keeps rows with sales, other values those without; missing sales count as 0.
 */
export const bySales = (value: string) => (row: StockRow) => !value || (row.datesales ?? 0) > 0 === (value === 'true')
export const byStatus = (value: string) => (row: StockRow) => !value || Number(row.status) === Number(value)
