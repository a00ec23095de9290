import { computed, watch } from 'vue'
import { hideTabBar, onShow, showTabBar, usePage } from '@/runtime/pages'
import { removeStorage } from '@/runtime/storage'
import { userAsked } from '@/services/user/user'
import { useUserStore } from '@/store/user'

/** the sub-station that the trading hall remembers for a locked user */
const REMEMBERED = 'vandrlockwhid'

/** A user who buys at one sub-station only has a tab bar of his own, which the page draws while this is true. */
export function useTabBarMode() {
  const store = useUserStore()
  const page = usePage()
  const isLocked = computed(() => !!store.user.lockwhid?.id)

  async function apply(): Promise<void> {
    // before it is known who the user is, nothing of his is forgotten
    await userAsked
    if (!page.shown) return
    if (isLocked.value) return hideTabBar()
    removeStorage(REMEMBERED)
    showTabBar()
  }
  onShow(apply)
  watch(isLocked, apply)
  return isLocked
}
