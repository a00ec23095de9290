/** A copy that shares nothing with the value; only what JSON can hold comes along. */
export const $deepCopy = <T>(value: T): T => (value === undefined ? value : (JSON.parse(JSON.stringify(value)) as T))

/** Whether two lists hold the same, in whatever order. */
export function $isArrayEqual(a: unknown, b: unknown): boolean {
  if (!Array.isArray(a) || !Array.isArray(b) || a.length !== b.length) return false
  const text = (list: unknown[]) => JSON.stringify($deepCopy(list).sort())
  return text(a) === text(b)
}

/** Takes the first occurrence of an item out of a list; tells whether there was one. */
export function removeItem<T>(list: T[], item: T): boolean {
  const index = list.indexOf(item)
  if (index >= 0) list.splice(index, 1)
  return index >= 0
}

/**
 * Tells whether a value is still the one of the last check: `check()` is false once after each change. With `first`
 * the first check only takes note of the value.
 */
export function $comparer<T>(read: () => T, first = false): { check: () => boolean } {
  let last: T | undefined
  return {
    check() {
      const value = read()
      const same = first || value === last
      first = false
      last = value
      return same
    },
  }
}

/** A random id in the form 8-4-4-4-12. */
export function $uuidv4(): string {
  const digits = Array.from(crypto.getRandomValues(new Uint8Array(32)), (byte) => (byte % 16).toString(16)).join('')
  return digits.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-')
}

/** Pairs as a record; the pattern makes each key: "{key}_text". */
export const $choicesToMap = <V>(pairs: [string | number, V][], pattern = '{key}'): Record<string, V> =>
  Object.fromEntries(pairs.map(([key, value]) => [pattern.replace('{key}', () => String(key)), value]))

/** The record that a page's query carries as JSON; null for any other text. */
export function recordIn<T extends object>(text: string | undefined): T | null {
  try {
    const value: unknown = JSON.parse(text || 'null')
    return value && typeof value === 'object' && !Array.isArray(value) ? (value as T) : null
  } catch {
    return null
  }
}
