/** An option of a filter: its id and its name stand under the keys that the page tells, `value` is what reports call it. */
export type FilterOption = Record<string, any>
export type FilterId = string | number

/** A switch such as "仅看有货". */
export interface StateToggle {
  key: string
  name: string
  /** sent when the switch is on */
  value: unknown
  selected?: boolean
}

/** Options of one kind, or, as "productState", the switches above the groups. */
export interface FilterGroup {
  type?: 'productState' | (string & {})
  title?: string
  /** request key of the chosen ids */
  key?: string
  range?: FilterOption[] | null
  /** at most one option can be chosen */
  single?: boolean
  datas?: StateToggle[] | null
}

/** What goes into the request: prices, the chosen ids of each group, and the switches that are on. */
export type FilterRecord = Record<string, unknown>

export interface SortKey {
  /** field name sent to the server */
  key: string
  name: string
  /** has an ascending and a descending order */
  order?: boolean
  /** begins with the descending order */
  firstasc?: boolean
}

export interface SortValue extends FilterRecord {
  /** empty, the key, or the key with "-" before it for the descending order */
  orderby: string
  searchValue: string | null
}
