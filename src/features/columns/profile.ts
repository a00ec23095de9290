import { ref, type Ref } from 'vue'
import { setCartCount } from '@/features/product/cart'
import { usePageActions } from '@/services/actions/page-actions'
import { useUserStore } from '@/store/user'

/** What waits for the user: unread messages, "" where there are none, and the rows on the purchase list, for `cartBadge`. */
export function useProfileCounts(): { messageunreadcount: Ref<number | ''>; getProfile: () => Promise<void> } {
  const { $getProfile } = usePageActions()
  const store = useUserStore()
  const messageunreadcount = ref<number | ''>('')

  async function getProfile(): Promise<void> {
    const data = store.user.id ? (await $getProfile())?.data : {}
    if (!data) return
    messageunreadcount.value = Number(data.message?.unread) || ''
    setCartCount(data.cartinfo?.count)
  }

  return { messageunreadcount, getProfile }
}
