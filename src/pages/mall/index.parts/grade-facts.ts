/*
 * Turns a group of grades into the filter of the hall's request and into a text for the weight of
 * a bundle. Both go by the group's ids and `kind`; without a group there is no filter, and the
 * weight spans all levels.
 */
import type { GradeGroup } from '@/features/hall/grades'
import { asList } from '@/services/format/list'
import type { VarietyStats } from '@/types/hall/hall.api'

const OTHER_FROM = 6

/** How the hall asks for a group of grades. */
export function gradeKeys(group: GradeGroup | undefined): Record<string, string[]> {
  if (!group?.ids.length) return {}
  // A single id and several ids go under different keys.
  return group.ids.length === 1 ? { attribute__level_id__in: group.ids } : { q__attribute__level_id__in: group.ids }
}

function span(weights: number[]): string {
  const [least, most] = weights.length ? [Math.min(...weights), Math.max(...weights)] : [0, 0]
  // 0.5 and 0.8 read "0.5~0.8", equal weights read as one number, and an empty list as "0".
  return least === most ? String(least) : `${least}~${most}`
}

/** What a bundle of the chosen grade weighs, in kg; "" when that is not known. */
export function weightText(stats: VarietyStats['weight'], group: GradeGroup | undefined): string {
  const list = asList(stats).map(({ level, weight }) => ({ level: Number(level), weight: Number(weight) || 0 }))
  if (!group) return span(list.map(({ weight }) => weight))
  if (group.kind === 'pair') return ''
  const wanted =
    group.kind === 'other'
      ? list.filter(({ level }) => level >= OTHER_FROM)
      : list.filter(({ level }) => level < OTHER_FROM && String(level) === group.ids[0])
  const text = span(wanted.map(({ weight }) => weight))
  return text === '0' ? '' : text
}
