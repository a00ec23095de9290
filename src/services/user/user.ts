import type { Actor } from '@/runtime/pages'
import { doubtAccount, followAccount, takeUser, userIn, watchAccount } from '@/services/api/account'
import { $callapi } from '@/services/api/api'
import { useUserStore } from '@/store/user'
import type { ProfileCounts, User } from '@/types/account/user'
import type { ApiResult } from '@/types/contract'

let endAsking: () => void

/** Ends when the server has said for the first time who the user is. */
export const userAsked = new Promise<void>((resolve) => (endAsking = resolve))

/** Loads the signed-in user into the store. Null when nobody is signed in, and when the server does not tell. */
export async function $loadUserInfo(by: Actor, nologin?: boolean): Promise<User | null> {
  const hasChanged = watchAccount()
  try {
    const reply = await $callapi(by, 'user/getUserInfo', { nologin })
    if (hasChanged()) return await presentUser()
    const user = userIn(reply, nologin)
    if (user === undefined) doubtAccount()
    else takeUser(user)
    return user ?? null
  } catch (error) {
    console.error('the user could not be loaded', error)
    return null
  } finally {
    endAsking()
  }
}

async function presentUser(): Promise<User | null> {
  await followAccount()
  const { user } = useUserStore()
  return user.id ? user : null
}

/** The counters behind the badges. */
export const $getProfile = (by: Actor, itemtype = ''): Promise<ApiResult<ProfileCounts> | null> =>
  $callapi(by, 'user/getProfile', { itemtype })
