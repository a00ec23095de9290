import { ref } from 'vue'
import { APP } from '@/runtime/pages'
import { loadAfterActs } from '@/services/changes/changes'
import { $loadUserInfo } from '@/services/user/user'
import { checkUserArea } from '@/services/user/zone'
import type { User } from '@/types/account/user'

/** Whether the server has answered, or failed to answer, who the user is and in which zone they buy. */
export const isUserKnown = ref(false)

let asked: Promise<User | null> | undefined

/** Asks for zone and user, once: at the launch, or earlier for a page that waits for them. */
export const knowUser = (): Promise<User | null> => (asked ??= ask())

async function ask(): Promise<User | null> {
  const [, user] = await Promise.all([checkUserArea(APP), $loadUserInfo(APP, true)])
  isUserKnown.value = true
  loadAfterActs('user/getUserInfo', () => $loadUserInfo(APP, true))
  return user
}
