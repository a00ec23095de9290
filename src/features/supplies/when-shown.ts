import { onShow } from '@/runtime/pages'
import { useUserStore } from '@/store/user'

/** Loads at every show of the page; a visitor who has turned the sign-in down is not asked again by coming back. */
export function loadWhenShown(load: () => unknown): void {
  const store = useUserStore()
  let asked = false
  onShow(() => {
    if (store.user.id || !asked) load()
    asked = true
  })
}
