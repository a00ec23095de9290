import { asList } from '@/services/format/list'
import type { Area } from '@/types/app/reference'

/** The ids in a list, or in a text of ids joined by ",". */
export function idsIn(value: unknown): number[] {
  const pieces = Array.isArray(value)
    ? value
    : String(value)
        .split(',')
        .filter((piece) => /^\d+$/.test(piece))
  return pieces.map((piece) => parseInt(piece, 10)).filter(Boolean)
}

/** The allowed areas with the branches that lead to them; all areas without a limit. Nameless ones are left out. */
export function offeredAreas(areas: Area[] | undefined, allowed?: ReadonlySet<number>): Area[] {
  return asList(areas).flatMap(({ id, name, sub }): Area[] => {
    const below = offeredAreas(sub, allowed)
    if (name && below.length) return [{ id, name, sub: below }]
    return name && (!allowed || allowed.has(Number(id))) ? [{ id, name }] : []
  })
}

/** The areas with these ids, of any level, in the order of the tree. */
export const areasWith = (tree: Area[], ids: ReadonlySet<number>): Area[] =>
  tree.flatMap((area) => [...(ids.has(Number(area.id)) ? [area] : []), ...areasWith(area.sub ?? [], ids)])

/** The choice in the form of the owner's value; nothing when that says the same already. */
export function changedValue(value: unknown, ids: number[]): number[] | string | undefined {
  if (ids.join() === String(value || '')) return undefined
  return Array.isArray(value) ? ids : ids.join()
}
