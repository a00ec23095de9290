import { CARDS_CHANGED } from '@/features/wallet/card-changes'
import { onEvent } from '@/runtime/events'
import { onHide, onShow } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'

/** ms in which the page may still find that it needs no reload */
const DELAY = 200

/** Loads the list anew when its page comes back after a card has changed elsewhere. */
export function useRefreshAfterChange(load: () => Promise<unknown>) {
  const { $busy } = usePageActions()
  let needRefresh = false
  let readyLoadTm: ReturnType<typeof setTimeout> | undefined

  function skipRefresh(): void {
    needRefresh = false
    clearTimeout(readyLoadTm)
  }

  function loadData(): Promise<unknown> {
    skipRefresh()
    return $busy(load)
  }

  onEvent(CARDS_CHANGED, () => (needRefresh = true))
  onShow(() => {
    if (needRefresh) readyLoadTm = setTimeout(loadData, DELAY)
  })
  onHide(skipRefresh)
  return { loadData, skipRefresh }
}
