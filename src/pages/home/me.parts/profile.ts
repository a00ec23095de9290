/*
 * Keeps the unread count, the cart count and further user info in step with whoever is logged in.
 * `countedFor` holds the uid last asked for: showing the page or a change of user loads only if
 * the store has another, while `initData` and the refresh after acts load in any case. A load
 * clears what belonged to another user, then asks two endpoints side by side, and each drops its
 * answer if the user has changed meanwhile.
 */
import { reactive, shallowRef, toRefs, watch } from 'vue'
import { setCartCount } from '@/features/product/cart'
import { onShow, usePage } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'
import { callQuietly, type CallApi } from '@/services/api/api'
import { refreshAfterActs } from '@/services/changes/changes'
import { $parseInt } from '@/services/format/number'
import { useUserStore } from '@/store/user'
import type { UserOtherInfo } from '@/types/account/me.api'

/** What the server counts for the user, once it has told; it begins anew with every other user. */
export function useProfile() {
  const actions = usePageActions()
  const store = useUserStore()
  const page = usePage()
  const unknown = { messageunread: 0, cartinfocount: '' as const }
  const counts = reactive<{ messageunread: number; cartinfocount: number | '' }>({ ...unknown })
  const promoteinfo = shallowRef<UserOtherInfo>()
  let countedFor = 0

  async function load(call: CallApi<[]>): Promise<void> {
    const uid = store.user.id
    if (uid !== countedFor) {
      // Noted before the requests go out, so that showing the page again meanwhile does not ask
      // twice.
      countedFor = uid
      Object.assign(counts, unknown)
      promoteinfo.value = undefined
      // With another user the shared cart count stays until `askCounts` has an answer.
      if (!uid) setCartCount(0)
    }
    if (uid) await Promise.all([askCounts(uid, call), askOtherInfo(uid, call)])
  }
  const initData = () => load(actions.$callapi)

  async function askCounts(uid: number, call: CallApi<[]>): Promise<void> {
    const data = (await call('user/getProfile', { itemtype: '' }))?.data
    if (!data || uid !== store.user.id) return
    counts.messageunread = $parseInt(data.message?.unread)
    counts.cartinfocount = $parseInt(data.cartinfo?.count)
    setCartCount(counts.cartinfocount)
  }

  async function askOtherInfo(uid: number, call: CallApi<[]>): Promise<void> {
    const reply = await call('user/getUserInfoOther', { uid })
    if (uid !== store.user.id) return
    if (reply?.data) promoteinfo.value = reply.data
    // a lost reply is asked for again when the page is next shown
    else if (!reply && !promoteinfo.value) countedFor = 0
  }

  const followUser = () => {
    // A hidden page leaves the change to its next showing.
    if (page.shown && store.user.id !== countedFor) void initData()
  }
  onShow(followUser)
  refreshAfterActs(['user/getUserInfoOther', 'user/getProfile'], () => load(callQuietly(actions)))
  watch(() => store.user.id, followUser)

  return { ...toRefs(counts), promoteinfo, initData }
}
