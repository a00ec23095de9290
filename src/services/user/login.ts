import { APP, heldByPage, type Actor } from '@/runtime/pages'
import { changeUser } from '@/services/api/account'
import { $send, type Granted } from '@/services/api/send'
import { $toast } from '@/services/dialogs/dialogs'
import type { LoginResult } from '@/types/account/login.api'
import type { User } from '@/types/account/user'
import { $loadUserInfo } from './user'

/** Null where the server has not granted the sign-in, nothing where it was not asked. */
export type LoginReply = Granted<LoginResult> | null | undefined

/** Whether the agreement is accepted; the user is told where not. */
export function isAgreed(agreed: boolean): boolean {
  if (!agreed) void $toast('请先同意登录协议')
  return agreed
}

/** Asks to sign in with the password, after the page's `qx-human-verify` has asked for the digits of a picture. */
export async function loginByPassword(by: Actor, username: string, password: string, agreed: boolean): Promise<LoginReply> {
  if (!username || !password) return void $toast('必须输入手机号和密码')
  if (!isAgreed(agreed)) return
  const verify = await heldByPage<{ getVerifyData(): Promise<string | null> }>(by, 'humanverify')?.getVerifyData()
  if (!verify) return
  return $send(by, 'user/login', { username, verify, password }, { busy: false })
}

/** Puts the user who has signed in into the store; null when nobody has. */
export async function takeLogin(reply: LoginReply): Promise<User | null> {
  const user = reply?.data?.userinfo
  if (user?.id) {
    changeUser(user)
    return user
  }
  if (!reply?.data) return null
  return $loadUserInfo(APP, true)
}
