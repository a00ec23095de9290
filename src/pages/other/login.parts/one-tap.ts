/*
 * Asks once, on creation, whether one-tap sign-in can be offered, and sets `offered` when the
 * answer comes. `loginByOneTap` then gets the phone's proof, trades it for the server's reply and
 * hands that back for the caller to act on.
 */
import { ref, type Ref } from 'vue'
import { phoneLogin } from '@/runtime/phone-login'
import { usePageActions } from '@/services/actions/page-actions'
import { $lazy } from '@/services/api/lazy'
import type { LoginReply } from '@/services/user/login'

const TERMS = { ticked: false, hintCentred: false, boxSize: 18, before: '我已阅读并同意', after: '并使用本机号码登录' }

/** Signing in with the phone's own number, where both the platform and the phone offer it. */
export function useOneTap(): { offered: Ref<boolean>; loginByOneTap: () => Promise<LoginReply> } {
  const { $send } = usePageActions()
  const offered = ref(false)

  async function checkUniPhoneLogin(): Promise<void> {
    const setting = await $lazy('setting')
    if (setting?.uniphonelogin) offered.value = Boolean(await phoneLogin()?.isAvailable())
  }
  checkUniPhoneLogin().catch((error) => console.info('no one-tap sign-in', error))

  async function loginByOneTap(): Promise<LoginReply> {
    const phone = phoneLogin()
    const answer = await phone?.start(TERMS).catch((error) => void console.info('one-tap sign-in ended', error))
    // A dismissed or failed sign-in has become undefined in the catch, so it ends here without a
    // request, like a platform that has none.
    if (!phone || !answer?.authResult) return
    const reply = await $send('user/loginWithUniPhone', answer.authResult, { busy: false })
    // Without data in the reply the phone's side is not closed from here.
    if (reply?.data) phone.close()
    return reply
  }

  return { offered, loginByOneTap }
}
