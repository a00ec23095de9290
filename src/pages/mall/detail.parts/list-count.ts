/*
 * Keeps the size of the purchase list in a ref, read from the profile when the page shows, when
 * the user's id changes or when the caller runs `refresh`. Without a user id nothing is asked, and
 * an answer without data leaves the count alone.
 */
import { ref, watch, type Ref } from 'vue'
import { onShow } from '@/runtime/pages'
import { useFirstActions } from '@/services/actions/first-actions'
import { $parseInt } from '@/services/format/number'
import { useUserStore } from '@/store/user'

/** How many rows the purchase list has; asked whenever the page comes to the front. */
export function useListCount(itemtype: string): { cartinfocount: Ref<number>; refresh: () => Promise<void> } {
  const { $getProfile } = useFirstActions()
  const store = useUserStore()
  const cartinfocount = ref(0)

  async function refresh(): Promise<void> {
    if (!store.user.id) return
    const data = (await $getProfile(itemtype))?.data
    if (data) cartinfocount.value = $parseInt(data.carcount || data.cartinfo?.count)
  }

  onShow(refresh)
  watch(() => store.user.id, refresh)
  return { cartinfocount, refresh }
}
