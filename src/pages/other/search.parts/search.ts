import { computed, onScopeDispose, ref, watch } from 'vue'
import { storedZone } from '@/services/api/request'
import { MAIN_STATION } from '@/services/config/records'
import { asList } from '@/services/format/list'
import { $Loader } from '@/services/loaders'
import { useUserStore } from '@/store/user'
import type { SearchItem } from '@/types/search/search.api'

const SEARCHED_AFTER = 1000

/** Searches a moment after the last key, or at once when asked to. */
export function useSearch(keyword = '', whid?: string) {
  const store = useUserStore()
  const text = ref(keyword)
  const isPending = ref(false)
  let timer: ReturnType<typeof setTimeout> | undefined

  const result = $Loader({
    apiname: 'getSearchResult',
    param: () => ({ keyword: text.value, whid: whid || undefined, hsups: storedZone().hsups }),
    showLoadding: false,
  })

  /** A buyer who is locked to a sub-station searches the hall at the main one. */
  const forUser = (item: SearchItem): SearchItem =>
    store.user.lockwhid?.id && item.path && item.title?.includes('交易大厅搜索')
      ? { ...item, path: `${item.path}&whid=${MAIN_STATION}` }
      : item
  // the groups of other words do not stand under a search that has failed
  const groups = computed(() =>
    (result.error ? [] : asList(result.data?.groups)).map((group) => ({ ...group, items: asList(group.items).map(forUser) })),
  )

  function searchNow(): void {
    clearTimeout(timer)
    isPending.value = false
    if (text.value) void result.load()
    else result.reset()
  }

  function searchSoon(): void {
    if (!text.value) return searchNow()
    clearTimeout(timer)
    isPending.value = true
    timer = setTimeout(searchNow, SEARCHED_AFTER)
  }

  watch(text, searchSoon, { immediate: true, flush: 'sync' })
  onScopeDispose(() => clearTimeout(timer))

  return { text, groups, result, isPending, searchNow }
}
