import { onScopeDispose } from 'vue'
import { closeCovered, forApp, topPage, usePage } from '@/runtime/pages'
import { $back } from '@/services/navigation/navigation'

/** Closes the calling page and no other, also from under a page that it has opened. It has one timer for that. */
export function useClosing() {
  const page = usePage()
  let timer: ReturnType<typeof setTimeout> | undefined
  const close = () => forApp(() => (topPage.value === page ? $back() : closeCovered(page)))
  onScopeDispose(() => clearTimeout(timer))
  return { close, closeAfter: (ms: number) => void (timer ??= setTimeout(close, ms)) }
}
