import { reactive, watch } from 'vue'
import { setCartCount } from '@/features/product/cart'
import { onShow, usePage } from '@/runtime/pages'
import { useFirstActions } from '@/services/actions/first-actions'
import { $parseInt } from '@/services/format/number'
import { useUserStore } from '@/store/user'

/** How much there is unread and on the purchase list; asked anew whenever the page comes to the front. */
export function useTipsCount(): { messageunread: number; cartinfocount: number } {
  const { $getProfile, $goto } = useFirstActions()
  const store = useUserStore()
  const page = usePage()
  const tipscount = reactive({ messageunread: 0, cartinfocount: 0 })

  async function getProfile(): Promise<void> {
    const user = store.user.id
    const data = user ? (await $getProfile())?.data : {}
    if (!data || user !== store.user.id) return
    tipscount.messageunread = $parseInt(data.message?.unread)
    tipscount.cartinfocount = $parseInt(data.cartinfo?.count)
    setCartCount(tipscount.cartinfocount)
  }

  function greetUser(): void {
    if (store.user.lockwhid?.id) void $goto('/pages/mall/index?expand=true')
    void getProfile()
  }

  onShow(greetUser)
  // at the start the page stands before it is known who is signed in
  watch(
    () => store.user.id,
    () => page.shown && greetUser(),
  )
  return tipscount
}
