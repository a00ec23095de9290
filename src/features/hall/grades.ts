import { onMounted, shallowRef, watch, type ShallowRef } from 'vue'
import { $lazy } from '@/services/api/lazy'
import { asList } from '@/services/format/list'
import type { DicEntry } from '@/types/app/reference'

/** Grades that are chosen together. Each list has its own way to send the ids. */
export interface GradeGroup {
  value: string
  ids: string[]
  kind: 'single' | 'other' | 'pair'
}

type Levels = DicEntry[] | null | undefined

const SINGLE = 5

/** The first grades one by one, and all others as one. */
export function plainGrades(levels: Levels): GradeGroup[] {
  const grades = asList(levels).map(({ id, value }): GradeGroup => ({ value, ids: [String(id)], kind: 'single' }))
  if (!grades.length) return []
  return [...grades.slice(0, SINGLE), { value: '其他', ids: grades.slice(SINGLE).flatMap(({ ids }) => ids), kind: 'other' }]
}

/** The same, followed by neighbours in pairs. */
export function gradeGroups(levels: Levels): GradeGroup[] {
  const plain = plainGrades(levels)
  if (plain.length <= SINGLE) return []
  const pairs = plain
    .slice(1, SINGLE)
    .map(({ value, ids }, at): GradeGroup => ({ value: plain[at]!.value + value, ids: [...plain[at]!.ids, ...ids], kind: 'pair' }))
  return [...plain, ...pairs]
}

/** The groups of the market's grades, once the dictionary is there. A lost one is asked for again when they are looked at. */
export function useGrades(isOpen: () => boolean, grouped = gradeGroups): ShallowRef<GradeGroup[]> {
  const groups = shallowRef<GradeGroup[]>([])
  const load = async () => void (groups.value = grouped((await $lazy('datadic').catch(() => undefined))?.level))
  onMounted(load)
  watch(isOpen, (open) => open && !groups.value.length && load())
  return groups
}
