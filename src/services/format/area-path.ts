import type { Area } from '@/types/app/reference'

/** An area with all above it, from the top level down; nothing for an unknown id. */
export function areaPath(id: unknown, areas: Area[]): Area[] {
  for (const area of areas) {
    if (String(area.id) === String(id)) return [area]
    const rest = areaPath(id, area.sub ?? [])
    if (rest.length) return [area, ...rest]
  }
  return []
}
