import type { Actor } from '@/runtime/pages'
import { $callapi } from '@/services/api/api'
import { useUserStore } from '@/store/user'
import type { ProfileCounts, User } from '@/types/account/user'
import type { ApiResult } from '@/types/contract'

let endAsking: () => void

/** Ends when the server has said for the first time who the user is. */
export const userAsked = new Promise<void>((resolve) => (endAsking = resolve))

/** Loads the signed-in user into the store. Null, and the store as it was, when nobody is signed in. */
export async function $loadUserInfo(by: Actor, nologin?: boolean): Promise<User | null> {
  try {
    const reply = await $callapi(by, 'user/getUserInfo', { nologin })
    if (!reply?.data) return null
    useUserStore().SET_USER(reply.data)
    return reply.data
  } catch (error) {
    console.error('the user could not be loaded', error)
    return null
  } finally {
    endAsking()
  }
}

/** The counters behind the badges. */
export const $getProfile = (by: Actor, itemtype = ''): Promise<ApiResult<ProfileCounts> | null> =>
  $callapi(by, 'user/getProfile', { itemtype })
