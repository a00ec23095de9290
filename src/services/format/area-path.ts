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

/** The areas whose names a text such as "云南省 昆明市 呈贡区" begins with, from the top level down. */
export function areasNamed(text: string, areas: Area[]): Area[] {
  const names = text.replace(/^\P{L}+/u, '')
  const area = areas.find(({ name }) => name && names.startsWith(name))
  return area ? [area, ...areasNamed(names.slice(area.name.length), area.sub ?? [])] : []
}
