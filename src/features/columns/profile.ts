import { ref, type Ref } from 'vue'
import { setCartCount } from '@/features/product/cart'
import { usePageActions } from '@/services/actions/page-actions'
import { useUserStore } from '@/store/user'

/** What waits for the user: rows on the purchase list and unread messages; "" where there is nothing. */
export function useProfileCounts(): { tipscount: Ref<string>; messageunreadcount: Ref<number | ''>; getProfile: () => Promise<void> } {
  const { $getProfile } = usePageActions()
  const store = useUserStore()
  const tipscount = ref('')
  const messageunreadcount = ref<number | ''>('')

  async function getProfile(): Promise<void> {
    const data = store.user.id ? (await $getProfile())?.data : {}
    if (!data) return
    messageunreadcount.value = Number(data.message?.unread) || ''
    tipscount.value = String(Number(data.cartinfo?.count) || '')
    setCartCount(tipscount.value)
  }

  return { tipscount, messageunreadcount, getProfile }
}
