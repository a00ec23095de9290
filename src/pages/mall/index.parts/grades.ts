/*
 * Forms the groups of grades that can be chosen, and derives from a group the request's filter and
 * the text of the weight. `gradeKeys` looks only at the number of ids, while `weightText` depends
 * on the `kind` that `gradeGroups` has set.
 */
import { asList } from '@/services/format/list'
import type { DicEntry } from '@/types/app/reference'
import type { VarietyStats } from '@/types/hall/hall.api'

/** Grades that are chosen together. */
export interface GradeGroup {
  value: string
  ids: string[]
  kind: 'single' | 'other' | 'pair'
}

const SINGLE = 5
const OTHER_FROM = 6

/** The first grades one by one, all others as one, and neighbours in pairs. */
export function gradeGroups(levels: DicEntry[] | null | undefined): GradeGroup[] {
  const grades = asList(levels).map(({ id, value }) => ({ id: String(id), value }))
  // Fewer than five grades give no groups. With exactly five, the group of others exists but has
  // no ids, and `gradeKeys` then sets no filter.
  if (grades.length < SINGLE) return []
  const first = grades.slice(0, SINGLE)
  // Grades A to F give A, B, C, D and E, then 其他 with F, then AB, BC, CD and DE. As the pairs
  // start from the second grade, `at` points to the one before.
  return [
    ...first.map(({ id, value }): GradeGroup => ({ value, ids: [id], kind: 'single' })),
    { value: '其他', ids: grades.slice(SINGLE).map(({ id }) => id), kind: 'other' },
    ...first
      .slice(1)
      .map((grade, at): GradeGroup => ({ value: first[at]!.value + grade.value, ids: [first[at]!.id, grade.id], kind: 'pair' })),
  ]
}

export function gradeKeys(group: GradeGroup | undefined): Record<string, string[]> {
  if (!group?.ids.length) return {}
  return group.ids.length === 1 ? { attribute__level_id__in: group.ids } : { q__attribute__level_id__in: group.ids }
}

function span(weights: number[]): string {
  const [least, most] = weights.length ? [Math.min(...weights), Math.max(...weights)] : [0, 0]
  return least === most ? String(least) : `${least}~${most}`
}

/** What a bundle of the chosen grade weighs, in kg; "" when that is not known. */
export function weightText(stats: VarietyStats['weight'], group: GradeGroup | undefined): string {
  // An unreadable weight becomes 0 and still takes part in the span.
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
