import { setStorage } from '@/runtime/storage'
import { $callapi } from '@/services/api'
import { useUserStore } from '@/store/user'

let lastAsked = 0

/** Asks in which regional zone the user buys, and keeps the answer for this and the next start. */
export async function checkUserArea(): Promise<void> {
  const asked = ++lastAsked
  const reply = await $callapi('getUserArea')
  if (!reply?.data || asked !== lastAsked) return
  setStorage('zoneinfo', reply.data)
  useUserStore().SET_ZONEINFO(reply.data)
}
