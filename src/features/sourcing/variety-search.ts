import type { Ref } from 'vue'
import { ownKey } from '@/services/api/account'
import { $getStorage, $removeStorage, $setStorage } from '@/services/device/storage'
import { asList } from '@/services/format/list'
import type { Classify } from '@/types/app/reference'
import { FREQUENT_TAB } from '@/types/sourcing/catalogue.api'

const LAST_SEARCH = 'h_search_trans_pproduct'

/** A category's id, a special tab, or "" for all. */
export type VarietyTab = number | ''

export const varietyTabs = (categories: Classify[]) => [{ id: FREQUENT_TAB, name: '常买' }, { id: '', name: '全部' }, ...asList(categories)]

export const lastSearch = (): string => String($getStorage(ownKey(LAST_SEARCH)))

/** A search runs over all categories, and is remembered. The page loads by itself when its tab changes. */
export function searchVarieties(keyword: string, tab: Ref<VarietyTab>, load: () => unknown): void {
  if (keyword) $setStorage(ownKey(LAST_SEARCH), keyword)
  else $removeStorage(ownKey(LAST_SEARCH))
  if (tab.value === '') void load()
  else tab.value = ''
}
