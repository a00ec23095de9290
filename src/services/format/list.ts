/** A list as the server may send it: what is no list, and entries that are nothing, count as none. */
export const asList = <T>(value: readonly (T | null | undefined)[] | null | undefined): T[] =>
  Array.isArray(value) ? value.filter((entry): entry is T => entry !== null && entry !== undefined) : []
