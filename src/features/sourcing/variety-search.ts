import type { Ref } from 'vue'
import { $getStorage, $removeStorage, $setStorage } from '@/services/device/storage'
import { asList } from '@/services/format/list'
import type { Classify } from '@/types/app/reference'
import { FREQUENT_TAB } from '@/types/sourcing/catalogue.api'

const LAST_SEARCH = 'h_search_trans_pproduct'

/** A category's id, a special tab, or "" for all. */
export type VarietyTab = number | ''

export const varietyTabs = (categories: Classify[]) => [{ id: FREQUENT_TAB, name: '常买' }, { id: '', name: '全部' }, ...asList(categories)]

export const lastSearch = (): string => String($getStorage(LAST_SEARCH))

/** A search runs over all categories, and is remembered. The page loads by itself when its tab changes. */
export function searchVarieties(keyword: string, tab: Ref<VarietyTab>, load: () => unknown): void {
  if (keyword) $setStorage(LAST_SEARCH, keyword)
  else $removeStorage(LAST_SEARCH)
  if (tab.value === '') void load()
  else tab.value = ''
}
