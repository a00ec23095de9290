import { shallowReactive, toRaw } from 'vue'

/*
 * Whoever holds a row holds the true one: a tap, an act under way, an unfolded card. So what the server answers anew is
 * brought into the rows that stand, by their ids, and no new object takes their place.
 */

type Fields = Record<string, unknown>

/** the row that an answered one has become part of */
const standing = new WeakMap<object, object>()
/** which fields of a row are the page's own, and which another call has brought */
const notes = new WeakMap<object, string[]>()
const details = new WeakMap<object, string[]>()
/** the newest question about the details of a row */
const asking = new WeakMap<object, Promise<object | null | undefined>>()
/** how often a row has been brought up to date */
const renewals = shallowReactive(new WeakMap<object, number>())

const isRecord = (row: unknown): row is Fields => typeof row === 'object' && row !== null
const idOf = (row: unknown) => (isRecord(row) ? row.id : undefined)

/** Which row it is, and which rows are listed in it: where that changes, what stands below moves. */
export function outlineOf(row: unknown): string {
  const lists = isRecord(row) ? Object.values(row).filter(Array.isArray) : []
  return [row, ...lists.flat().filter(idOf)].map(idOf).join()
}

/** The row as it is listed by now. */
export const standingRow = <T extends object>(row: T): T => (standing.get(toRaw(row)) as T | undefined) ?? row

/** Changes when the server has answered anew for this row. */
export const renewalOf = (row: object): number => renewals.get(toRaw(row)) ?? 0

function bring(row: Fields, fresh: Fields): void {
  const raw = toRaw(row)
  const noted = notes.get(raw) ?? []
  const kept = [...noted, ...(details.get(raw) ?? [])]
  for (const key of Object.keys(row)) if (!(key in fresh) && !kept.includes(key)) delete row[key]
  for (const [key, value] of Object.entries(fresh)) if (!noted.includes(key)) row[key] = value
  standing.set(toRaw(fresh), raw)
  renewals.set(raw, renewalOf(raw) + 1)
}

/** The rows of a new answer, each as the one that stands where there is one. */
export function renewRows<T>(rows: readonly T[], fresh: readonly T[]): T[] {
  const known = new Map(rows.map((row) => [idOf(row), row]))
  known.delete(undefined)
  return fresh.map((row) => {
    const old = known.get(idOf(row))
    if (!isRecord(row) || !isRecord(old) || toRaw(old) === toRaw(row)) return row
    // an id that comes twice stands for two rows
    known.delete(idOf(row))
    bring(old, row)
    return old
  })
}

/** Notes on a row what is the page's own, such as "unfolded". That stays, whatever the server answers for the row. */
export function noteOnRow<T extends object>(row: T, own: Partial<T>): void {
  Object.assign(row, own)
  notes.set(toRaw(row), [...new Set([...(notes.get(toRaw(row)) ?? []), ...Object.keys(own)])])
}

/**
 * Adds to a row what another call tells of it; only the newest answer counts, and a failure leaves what stands. What the
 * list itself does not tell stays until that call brings it anew. Tells whether there was an answer.
 */
export async function askDetails<T extends object>(row: T, ask: () => Promise<Partial<T> | null | undefined>): Promise<boolean> {
  asking.set(toRaw(row), ask())
  let question, found
  do found = await (question = asking.get(toRaw(row)))
  while (question !== asking.get(toRaw(row)))
  if (found) addDetails(row, found)
  return !!found
}

function addDetails<T extends object>(row: T, found: Partial<T>): void {
  const before = details.get(toRaw(row)) ?? []
  const added = Object.keys(found).filter((key) => before.includes(key) || !(key in row))
  for (const key of before) if (!added.includes(key)) delete (row as Fields)[key]
  Object.assign(row, found)
  details.set(toRaw(row), added)
}
