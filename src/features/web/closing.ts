import { onScopeDispose } from 'vue'
import { usePageActions } from '@/services/actions/page-actions'

/** Closes the calling page, at once or later. It has one timer for that. */
export function useClosing() {
  const { $back } = usePageActions()
  let timer: ReturnType<typeof setTimeout> | undefined
  const close = () => $back()
  onScopeDispose(() => clearTimeout(timer))
  return { close, closeAfter: (ms: number) => void (timer ??= setTimeout(close, ms)) }
}
