/*
 * Works out which attribute values of a product's variants can be chosen together. dimensionsOf
 * turns the rows into dimensions with all values possible, tapValue returns new dimensions after
 * each tap, and matchingRows gives the variants that still fit. The choice is kept only in the
 * values' states, so the latest dimensions must be passed back in.
 */
import { asList } from '@/services/format/list'
import type { ShopSkuData, SkuRow } from '@/types/supplies/shop-product'

/** whether a value can be, or is, part of the choice */
export enum ValueState {
  impossible,
  possible,
  chosen,
}

export interface Dimension {
  key: string
  title: string
  values: { value: string; state: ValueState }[]
}

/**
 * Columns of a row that describe the variant but are not chosen by.
 */
const NO_ATTRIBUTES = ['price', 'stock', 'images']

/** The attributes in which the variants of a product differ, with all their values. */
export function dimensionsOf({ sku, attr }: ShopSkuData): Dimension[] {
  const rows = asList(sku)
  const keys = [...new Set(rows.flatMap((row) => Object.keys(row)))].filter((key) => !NO_ATTRIBUTES.includes(key))
  return keys.map((key) => ({
    key,
    title: asList(attr).find((entry) => entry.key === key)?.name ?? key,
    values: [...new Set(rows.filter((row) => key in row).map((row) => String(row[key])))].map((value) => ({
      value,
      state: ValueState.possible,
    })),
  }))
}

const chosenIn = ({ values }: Dimension) => values.find(({ state }) => state === ValueState.chosen)?.value

/** The variants that have every chosen value. */
export const matchingRows = (rows: SkuRow[], dimensions: Dimension[]): SkuRow[] =>
  rows.filter((row) => dimensions.every((dimension) => [undefined, String(row[dimension.key])].includes(chosenIn(dimension))))

/** The choice after a tap on a value. Choices that do not go with it are dropped. */
export function tapValue(dimensions: Dimension[], rows: SkuRow[], key: string, tapped: string): Dimension[] {
  // Key and tapped must occur in the dimensions, as both lookups are taken to succeed.
  const { chosen, possible, impossible } = ValueState
  const tappedDimension = dimensions.find((dimension) => dimension.key === key)!
  const others = dimensions.filter((dimension) => dimension !== tappedDimension)
  const before = tappedDimension.values.find(({ value }) => value === tapped)!.state

  const remaining = matchingRows(rows, others)
  const heldBy = (list: SkuRow[], attribute: string, value: string) => list.some((row) => String(row[attribute]) === value)
  const stateOf = (value: string) => {
    // The siblings of a newly chosen value become impossible, yet a tap on one of them still
    // switches to it.
    if (before !== chosen) return value === tapped ? chosen : impossible
    return value === tapped || heldBy(remaining, key, value) ? possible : impossible
  }
  const withTapped = (list: SkuRow[]) => list.filter((row) => String(row[key]) === tapped)
  // An impossible value wins over earlier choices. With the rows red/S and blue/M and S chosen,
  // tapping blue looks at all rows and keeps blue/M, so S is dropped and M becomes possible. A
  // possible value narrows what the other choices leave, and releasing a chosen one widens to it.
  const candidates = before === impossible ? withTapped(rows) : before === possible ? withTapped(remaining) : remaining

  return dimensions.map((dimension) => ({
    ...dimension,
    values: dimension.values.map(({ value, state }) => {
      if (dimension === tappedDimension) return { value, state: stateOf(value) }
      return { value, state: heldBy(candidates, dimension.key, value) ? (state === chosen ? chosen : possible) : impossible }
    }),
  }))
}
