/*
 * Turns a wallet analysis into chart data, by month and by category, and supplies the label
 * settings for the charts. A missing analysis gives empty charts.
 */
import type { ChartData, ChartSettings } from '@/components/chart/chart-options'
import { asList } from '@/services/format/list'
import type { MoneyAnalysis } from '@/types/wallet/wallet.api'

/**
 * Charts show sizes, so -35 becomes 35; what is not a number counts as 0.
 */
const sizeOf = ({ value }: { value: number }) => Math.abs(Number(value)) || 0

/**
 * Only amounts above 10,000 are shortened: 12,345 becomes 1.2万, while 10,000 stays as it is.
 */
export const changeval = (amount: number): string => (amount > 10_000 ? `${(amount / 10_000).toFixed(1)}万` : String(amount))

export function monthChart(analysis: MoneyAnalysis | null, name: string): ChartData {
  const months = asList(analysis?.months?.items)
  return { categories: months.map(({ month }) => `${month}月`), series: [{ name, data: months.map(sizeOf) }] }
}

export function categoryChart(analysis: MoneyAnalysis | null): ChartData {
  const kinds = asList(Object.values(analysis?.detail?.items ?? {}))
  return { categories: kinds.map(({ name }) => name), series: [{ name: '', data: kinds.map(sizeOf) }] }
}

export const COLUMNS: ChartSettings = { label: changeval }

export const RING: ChartSettings = {
  colors: ['#10bc56', '#7fd04b', '#c4d93c', '#f7cf3c', '#f9a43a', '#f47435', '#e5484d'],
  label: (value, name) => `${name}:${changeval(value)}`,
}
