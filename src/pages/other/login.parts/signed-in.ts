import { emitEvent } from '@/runtime/events'
import { topPage, usePage } from '@/runtime/pages'
import { getStorage, setStorage } from '@/runtime/storage'
import { usePageActions } from '@/services/actions/page-actions'
import { $toast } from '@/services/dialogs/dialogs'
import { $sleep } from '@/services/timing/sleep'
import { takeLogin, type LoginReply } from '@/services/user/login'
import { useUserStore } from '@/store/user'

const ADDRESS_DELAY = 1000

/** What follows an answer to a sign-in: a new user is asked for the business, anybody else is back at work. */
export function useSignedIn(): (reply: LoginReply) => Promise<void> {
  const actions = usePageActions()
  const { $back, $checkAddress, $done, $redirectTo } = actions
  const page = usePage()
  const isOnTop = () => topPage.value === page

  return async function whenLogined(reply) {
    $done()
    const user = await takeLogin(actions, reply)
    if (!user) return
    await $toast('登录成功')
    useUserStore().SET_ZONEINFO(getStorage('zoneinfo') || null)
    if (user.phone) setStorage('phone', user.phone)
    emitEvent('user', user)
    if (reply?.data?.firstuser) {
      if (isOnTop()) $redirectTo('/pages/me/welcome')
      return
    }
    // who stepped back meanwhile has left already
    if (isOnTop()) $back()
    await $sleep(ADDRESS_DELAY)
    await $checkAddress(Boolean(user.address))
  }
}
