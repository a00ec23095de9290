import { onScopeDispose, ref } from 'vue'
import { usePageActions } from '@/services/actions/page-actions'
import type { ApiData, ApiRequest } from '@/types/contract'

export type Found = ApiData<'queryPlaceLocations'>

const WAIT = 1500

/** Asks for places once the user has been still for a while. A new search takes the place of the one before. */
export function useSearchRunner() {
  const { $callapi } = usePageActions()
  const searching = ref(false)
  /** sends the last search again; there while that one has failed */
  const retry = ref<() => void>()
  let timer: ReturnType<typeof setTimeout> | undefined
  let newest = 0
  onScopeDispose(() => clearTimeout(timer))

  function searchRun(request: ApiRequest<'queryPlaceLocations'>, use: (found: Found) => void, wait = WAIT): void {
    const turn = ++newest
    clearTimeout(timer)
    searching.value = true
    timer = setTimeout(async () => {
      const reply = await $callapi('queryPlaceLocations', request)
      if (turn !== newest) return
      searching.value = false
      retry.value = reply?.data ? undefined : () => searchRun(request, use, 0)
      if (reply?.data) use(reply.data)
    }, wait)
  }

  return { searching, retry, searchRun }
}
