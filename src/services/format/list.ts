/** A list as the server may send it: what is no list, and entries that are nothing, count as none. */
export const asList = <T>(value: readonly (T | null | undefined)[] | null | undefined): T[] =>
  Array.isArray(value) ? value.filter((entry): entry is T => entry !== null && entry !== undefined) : []

/** A list cut into pages of one size; the last may be shorter. */
export const pagesOf = <T>(entries: T[], size: number): T[][] =>
  Array.from({ length: Math.ceil(entries.length / size) }, (_, page) => entries.slice(page * size, (page + 1) * size))
