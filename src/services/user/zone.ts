import { setStorage } from '@/runtime/storage'
import { $callapi } from '@/services/api/api'
import { useUserStore } from '@/store/user'
import type { ZoneInfo } from '@/types/account/user'
import type { ApiResult } from '@/types/contract'

let lastAsked = 0
let lastKept = 0

/** Asks in which regional zone the user buys, and keeps the answer for this and the next start. */
export const checkUserArea = (): Promise<boolean> => keepZone(() => $callapi('getUserArea'))

/** Buys in the zone of another area from now on; false where the server refuses. */
export const chooseUserArea = (aid: number, addressId?: number): Promise<boolean> =>
  keepZone(() => $callapi('setUserArea', { aid, addressId }))

async function keepZone(ask: () => Promise<ApiResult<ZoneInfo> | null>): Promise<boolean> {
  const asked = ++lastAsked
  const reply = await ask()
  if (!reply?.data || reply.code || asked < lastKept) return false
  lastKept = asked
  setStorage('zoneinfo', reply.data)
  useUserStore().SET_ZONEINFO(reply.data)
  return true
}
