import { watch } from 'vue'
import { firstPageSettled } from '@/runtime/first-page'
import { usePage, type Actor } from '@/runtime/pages'
import { setStorage } from '@/runtime/storage'
import { $callapi } from '@/services/api/api'
import { storedZone } from '@/services/api/request'
import { noteBuyer } from '@/services/changes/buyer'
import { useUserStore } from '@/store/user'
import type { ZoneInfo } from '@/types/account/user'
import type { ApiResult } from '@/types/contract'

let lastAsked = 0
let lastKept = 0

/** Asks in which regional zone the user buys, and keeps the answer for this and the next start. */
export const checkUserArea = (by: Actor): Promise<boolean> => keepZone(() => $callapi(by, 'getUserArea'))

/** Buys in the zone of another area from now on; false where the server refuses. */
export const chooseUserArea = (by: Actor, aid: number, addressId?: number): Promise<boolean> =>
  keepZone(() => $callapi(by, 'setUserArea', { aid, addressId }))

async function keepZone(ask: () => Promise<ApiResult<ZoneInfo> | null>): Promise<boolean> {
  const asked = ++lastAsked
  const reply = await ask()
  if (!reply?.data || asked < lastKept) return false
  lastKept = asked
  takeZone(reply.data)
  return true
}

/** The server has said where the user buys; what was asked about it before no longer counts. */
export function enterZone(zone: ZoneInfo): void {
  lastKept = ++lastAsked
  takeZone(zone)
}

function takeZone(zone: ZoneInfo): void {
  const before = presentZone()
  setStorage('zoneinfo', zone)
  useUserStore().SET_ZONEINFO(zone)
  if (before && presentZone() !== before) noteBuyer()
}

/** Another browser tab may choose the zone with which all of them ask. */
export function followZone(): void {
  const [present, stored] = [useUserStore().user.zoneinfo, storedZone() as ZoneInfo]
  if (present && stored.zrid && JSON.stringify(present) !== JSON.stringify(stored)) enterZone(stored)
}

/** The zone with which the server is asked. The store learns of it only after the start. */
const presentZone = (): number => Number(useUserStore().user.zoneinfo?.zrid ?? storedZone().zrid) || 0

/**
 * Nothing with a price stays on the screen when the user has come to another zone: `enter` takes it away and loads anew,
 * as soon as the page is in sight. What has been asked for without a zone, as on a device's first visit, stands: what the
 * zone changes comes into it, once the first page has all its contents.
 */
export function onOtherZone(enter: () => unknown): void {
  const page = usePage()
  let loadedFor = presentZone()
  watch([presentZone, () => page.shown], () => {
    const before = loadedFor
    if (!page.shown || presentZone() === before) return
    loadedFor = presentZone()
    if (before) enter()
    else void firstPageSettled.then(noteBuyer)
  })
}
