import { setStorage } from '@/runtime/storage'
import { $callapi } from '@/services/api'
import { useUserStore } from '@/store/user'
import type { ApiResult } from '@/types/api/contract'
import type { ZoneInfo } from '@/types/user'

let lastAsked = 0

/** Asks in which regional zone the user buys, and keeps the answer for this and the next start. */
export const checkUserArea = (): Promise<boolean> => keepZone(() => $callapi('getUserArea'))

/** Buys in the zone of another area from now on; false where the server refuses. */
export const chooseUserArea = (aid: number, addressId?: number): Promise<boolean> =>
  keepZone(() => $callapi('setUserArea', { aid, addressId }))

async function keepZone(ask: () => Promise<ApiResult<ZoneInfo> | null>): Promise<boolean> {
  const asked = ++lastAsked
  const reply = await ask()
  if (!reply?.data || reply.code || asked !== lastAsked) return false
  setStorage('zoneinfo', reply.data)
  useUserStore().SET_ZONEINFO(reply.data)
  return true
}
