import { CARDS_CHANGED } from '@/features/wallet/card-changes'
import { onEvent } from '@/runtime/events'
import { onHide, onShow } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'

/** ms in which the page may still find that it needs no reload */
const DELAY = 200

/** Loads the list anew when its page comes back after a card has changed elsewhere. */
export function useRefreshAfterChange(load: () => Promise<unknown>) {
  const { $doing, $done } = usePageActions()
  let needRefresh = false
  let readyLoadTm: ReturnType<typeof setTimeout> | undefined

  function skipRefresh(): void {
    needRefresh = false
    clearTimeout(readyLoadTm)
  }

  /** Without the overlay, which would take the place of what the other page has just told. */
  function refresh(): Promise<unknown> {
    skipRefresh()
    return load()
  }

  async function loadData(): Promise<void> {
    $doing()
    await refresh()
    $done()
  }

  onEvent(CARDS_CHANGED, () => (needRefresh = true))
  onShow(() => {
    if (needRefresh) readyLoadTm = setTimeout(refresh, DELAY)
  })
  onHide(skipRefresh)
  return { loadData, skipRefresh }
}
