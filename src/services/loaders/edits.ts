import { $deepCopy } from '@/services/format/value'
import { standingRow } from './rows'

/*
 * A load never undoes the user's work: what still holds what was loaded last takes the new value, what the user has
 * changed since stays. `useEdits` is for the record of a form, `useRowEdits` for what is typed, ticked or unfolded in
 * the rows of a list. Where the user's choice is no part of the rows, a set of their ids serves as well.
 */

const isNothing = (value: unknown) =>
  value === undefined || value === null || value === '' || value === false || (Array.isArray(value) && !value.length)

/** A form hands "5" back for 5, and an empty text for nothing. */
function isSame(a: any, b: any): boolean {
  if (a === b || (isNothing(a) && isNothing(b))) return true
  if (typeof a !== 'object' || typeof b !== 'object' || !a || !b) return String(a) === String(b)
  return [...new Set([...Object.keys(a), ...Object.keys(b)])].every((key) => isSame(a[key], b[key]))
}

const only = <T extends object>(record: T, fields: readonly (keyof T)[]) =>
  Object.fromEntries(fields.map((field) => [field, record[field]])) as Partial<T>

const changed = <T extends object>(record: T, loaded: Partial<T>, fields = Object.keys(record) as (keyof T)[]): Partial<T> =>
  only(
    record,
    fields.filter((field) => !isSame(record[field], loaded[field])),
  )

/** The record of a form that can be loaded again: `take` is the way for all that comes from the server. */
export function useEdits<T extends object>(form: () => T) {
  let loaded: Partial<T> = $deepCopy(form())
  return {
    /** Fields that are not brought stay as they are. */
    take(fresh: Partial<T>): void {
      const edits = changed(form(), loaded)
      loaded = { ...loaded, ...$deepCopy(fresh) }
      Object.assign(form(), fresh, edits)
    },
    /** What stands there is the server's by now, or given up: the next load may replace all of it. */
    settle(): void {
      loaded = $deepCopy(form())
    },
  }
}

/** The `fields` of listed rows that are the user's: fresh rows take them over from those with the same id, also page by page. */
export function useRowEdits<T extends { id: number | string }>(...fields: (keyof T)[]) {
  const known = new Map<string, { row: T; loaded: Partial<T> }>()
  const note = (row: T) => known.set(String(row.id), { row, loaded: $deepCopy(only(row, fields)) })
  return {
    /** Before the rows are shown; what a new row begins with is set by then. */
    take(fresh: readonly T[]): void {
      for (const row of fresh) {
        const before = known.get(String(row.id))
        note(row)
        if (before) Object.assign(row, changed(standingRow(before.row), before.loaded, fields))
      }
    },
    /** The rows that the user has changed since they were loaded or handed in, also those that a filter hides by now. */
    edited: (): T[] =>
      [...known.values()]
        .filter(({ row, loaded }) => Object.keys(changed(standingRow(row), loaded, fields)).length > 0)
        .map(({ row }) => standingRow(row)),
    /** What has been handed in, as it was sent: the next load may replace it, but nothing that was typed since. */
    settle(sent: readonly Partial<T>[]): void {
      for (const record of sent) {
        const handedIn = fields.filter((field) => field in record)
        Object.assign(known.get(String(record.id))?.loaded ?? {}, $deepCopy(only(record as T, handedIn)))
      }
    },
    forget: () => known.clear(),
  }
}
