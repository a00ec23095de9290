import type { Actor } from '@/runtime/pages'
import { setStorage } from '@/runtime/storage'
import { $callapi } from '@/services/api/api'
import { useUserStore } from '@/store/user'
import type { ZoneInfo } from '@/types/account/user'
import type { ApiResult } from '@/types/contract'

let lastAsked = 0
let lastKept = 0
let endAsking: () => void

/** Ends when the server has said for the first time where the user buys, or has failed to. */
export const zoneAsked = new Promise<void>((resolve) => (endAsking = resolve))

/** Asks in which regional zone the user buys, and keeps the answer for this and the next start. */
export const checkUserArea = (by: Actor): Promise<boolean> => keepZone(() => $callapi(by, 'getUserArea'))

/** Buys in the zone of another area from now on; false where the server refuses. */
export const chooseUserArea = (by: Actor, aid: number, addressId?: number): Promise<boolean> =>
  keepZone(() => $callapi(by, 'setUserArea', { aid, addressId }))

async function keepZone(ask: () => Promise<ApiResult<ZoneInfo> | null>): Promise<boolean> {
  const asked = ++lastAsked
  const reply = await ask()
  const isKept = !!reply?.data && asked >= lastKept
  if (isKept) {
    lastKept = asked
    setStorage('zoneinfo', reply.data)
    useUserStore().SET_ZONEINFO(reply.data!)
  }
  endAsking()
  return isKept
}
