/*
 * Supplies the default sort orders and filter groups, built anew at each call, so that a caller
 * changing its list does not touch another's.
 */
import type { FilterGroup, SortKey } from '@/types/kit/filter'

export const defaultOrders = (): SortKey[] => [
  { key: 'composite', name: '综合' },
  { key: 'volume', name: '销量' },
  { key: 'discount', name: '促销' },
  { key: 'price', name: '价格', order: true },
]

/**
 * The name doubles as `value`; ids stay as given, texts in one group and numbers in the other.
 */
const options = (names: [id: string | number, name: string][]) => names.map(([id, name]) => ({ id, name, value: name }))

export const defaultFilters = (): FilterGroup[] => [
  {
    title: '等级',
    key: 'q__attribute__level__in',
    range: options([
      ['1', 'A级'],
      ['2', 'B级'],
      ['3', 'C级'],
      ['4', 'D级'],
    ]),
  },
  {
    title: '成熟度',
    key: 'q__attribute__maturity__in',
    range: options([
      [14, '生'],
      [15, '中熟'],
      [16, '偏熟'],
      [185, '无需明确'],
      [381, '永生花材'],
    ]),
  },
]
