import { isSameChoice, memberOf } from './choices'

/** A tree of choices, as wheels show it: each wheel lists the children of what the wheel before it chose. */
export interface Cascade {
  choices: unknown[]
  level: number
  valueKey: string
  childrenKey: string
}

function childrenOf(entry: unknown, { childrenKey }: Cascade): unknown[] {
  const children = (entry as Record<string, unknown> | undefined)?.[childrenKey]
  return typeof entry === 'object' && Array.isArray(children) ? children : []
}

/** The wheels' positions for a value; what is not in the tree stands on the first entry. */
export function positionsOf(values: unknown[], cascade: Cascade): number[] {
  let list = cascade.choices
  return Array.from({ length: cascade.level }, (_, column) => {
    const index = column < values.length ? list.findIndex((entry) => isSameChoice(memberOf(entry, cascade.valueKey), values[column])) : -1
    list = index < 0 ? [] : childrenOf(list[index], cascade)
    return Math.max(index, 0)
  })
}

/** The entries that the wheels stand on, up to the first wheel without one. */
export function pathAt(positions: number[], cascade: Cascade): unknown[] {
  const path: unknown[] = []
  let list = cascade.choices
  for (let column = 0; column < cascade.level; column++) {
    const index = Math.max(positions[column] ?? 0, 0)
    if (index >= list.length) break
    path.push(list[index])
    list = childrenOf(list[index], cascade)
  }
  return path
}

export function columnsAt(positions: number[], cascade: Cascade): unknown[][] {
  const path = pathAt(positions, cascade)
  return Array.from({ length: cascade.level }, (_, column) => (column ? childrenOf(path[column - 1], cascade) : cascade.choices))
}
