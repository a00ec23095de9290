import { toRaw } from 'vue'

/** An entry of a list of choices: a plain value is its own label, a record names both in its members. */
export function memberOf(entry: unknown, key: string | undefined): unknown {
  return key && typeof entry === 'object' && entry && key in entry ? (entry as Record<string, unknown>)[key] : entry
}

export const labelOf = (entry: unknown, key: string | undefined): string => String(memberOf(entry, key) ?? '')

/** The server sends one id now as a number, now as a text. */
export const isSameChoice = (a: unknown, b: unknown): boolean => toRaw(a) == toRaw(b)

/** A two-way value as a list, whether its owner keeps a list or a text joined by ",". */
export function valuesOf(value: unknown): unknown[] {
  if (Array.isArray(value)) return value
  return value === null || value === undefined || value === '' ? [] : String(value).split(',')
}

/** Chosen values in the form in which their owner keeps them. */
export const asOwned = (values: unknown[], owned: unknown): unknown[] | string =>
  Array.isArray(owned) || owned === null || owned === undefined ? values : values.join(',')
