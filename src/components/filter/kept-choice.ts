import { asList } from '@/services/format/list'
import type { FilterGroup, FilterId } from '@/types/kit/filter'

interface Choice {
  groups: FilterGroup[]
  /** the ids of each group */
  chosen: FilterId[][]
}

/** New groups with the choice of the old ones. A chosen option that they no longer offer stays, so that it can be let go. */
export function withChoice(next: FilterGroup[], before: Choice, valueKey: string): Choice {
  const groups = [...next]
  const idsByKey = new Map(before.groups.map(({ key }, at) => [key, before.chosen[at] ?? []]))
  for (const old of before.groups) {
    const at = groups.findIndex(({ key }) => key === old.key)
    const offered = asList(groups[at]?.range)
    const lacking = asList(old.range).filter(
      (option) => idsByKey.get(old.key)!.includes(option[valueKey]) && !offered.some((each) => each[valueKey] === option[valueKey]),
    )
    if (lacking.length) groups[at < 0 ? groups.length : at] = { ...old, range: [...lacking, ...offered] }
  }
  return { groups, chosen: groups.map(({ key }) => idsByKey.get(key) ?? []) }
}
