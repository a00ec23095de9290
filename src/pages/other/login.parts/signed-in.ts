import { emitEvent } from '@/runtime/events'
import { onUnload } from '@/runtime/pages'
import { getStorage, setStorage } from '@/runtime/storage'
import { appActions, usePageActions } from '@/services/actions/page-actions'
import { $toast } from '@/services/dialogs/dialogs'
import { $sleep } from '@/services/timing/sleep'
import { takeLogin, type LoginReply } from '@/services/user/login'
import { useUserStore } from '@/store/user'
import type { User } from '@/types/account/user'

const ADDRESS_DELAY = 1000

/** What follows an answer to a sign-in: a new user is asked for the business, anybody else is back at work. */
export function useSignedIn(): (reply: LoginReply) => Promise<void> {
  const { $back, $redirectTo } = usePageActions()
  const store = useUserStore()
  let user: User | null = null

  // who was sent here by an expiry and leaves without signing in is nobody
  onUnload(() => {
    if (!user && store.user.id) void appActions.$loadUserInfo(true)
  })

  return async function whenLogined(reply) {
    user = await takeLogin(reply)
    if (!user) return
    await $toast('登录成功')
    store.SET_ZONEINFO(getStorage('zoneinfo') || null)
    if (user.phone) setStorage('phone', user.phone)
    emitEvent('user', user)
    if (reply?.data?.firstuser) return $redirectTo('/pages/me/welcome')
    $back()
    await $sleep(ADDRESS_DELAY)
    // this page has left by now
    await appActions.$checkAddress(Boolean(user.address))
  }
}
