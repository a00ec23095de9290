/*
 * Finds the point from which distances are measured and keeps it under the user's own storage key.
 * `resolve` tries the stored position, then the area of the user's account, then the device, and
 * stops at the first that is present. New coordinates pass through `learn`, which converts and
 * stores them; a choice by hand also calls `moved` so that the caller can react.
 */
import { reactive } from 'vue'
import { getStorage, setStorage } from '@/runtime/storage'
import { usePageActions } from '@/services/actions/page-actions'
import { ownKey } from '@/services/api/account'
import { MAP_CENTER } from '@/services/config/config'
import { wgs84togcj02 } from '@/services/device/location'
import { asList } from '@/services/format/list'
import { useUserStore } from '@/store/user'
import type { Position } from '@/types/places/place'

const STORED = 'address_info'

/** From where the hall measures distances, in the map's coordinates (GCJ-02), and the name of that area. */
export function useHallPosition(moved: () => unknown) {
  const { $back, $callapi, $chooseLocation, $getCurrentLocation, $query } = usePageActions()
  // The map's centre holds until something better is learnt, so the coordinates are there from the
  // start.
  const position = reactive({ ...MAP_CENTER, country: '' })

  function learn(found: Partial<Position> | undefined): void {
    // A missing or zero coordinate leaves both the position and the stored copy as they were.
    if (!found?.longitude || !found.latitude) return
    ;[position.longitude, position.latitude] = wgs84togcj02(Number(found.longitude), Number(found.latitude))
    // The spread stores a plain copy instead of the reactive object.
    setStorage(ownKey(STORED), { ...position })
  }

  async function learnAt({ latitude, longitude }: Position): Promise<void> {
    const reply = await $callapi('getAddressByLatLng', { latitude, longitude, coordtype: 'wgs84' })
    if (!reply?.data) return
    position.country = reply.data.area?.name ?? ''
    learn(reply.data)
  }

  async function learnOfArea(areaid: number | string): Promise<void> {
    const parents = await $callapi('pre/getAreaParents', { areaid })
    // A reply with a code other than zero counts as no names, which ends the search without
    // touching the position.
    const names = parents?.code ? [] : asList(parents?.data).map(({ name }) => name)
    if (!names.length) return
    // The last name alone is shown, while all names joined make up the address that is looked up.
    position.country = names.at(-1)!
    const reply = await $callapi('main/getLatByAddress', { address: names.join('') })
    if (!reply?.code) learn(reply?.data)
  }

  async function chooseByHand(): Promise<void> {
    const chosen = await $chooseLocation(position)
    if (!chosen) return
    await learnAt(chosen)
    await moved()
  }

  /** False when the user would rather leave the hall than say where they are. */
  async function learnOfDevice(): Promise<boolean> {
    const reply = await $getCurrentLocation()
    // When the device gives no usable reply, the user stays in the hall with the position
    // unchanged.
    if (!reply || reply.code) return true
    if (Number(reply.data?.latitude) && Number(reply.data?.longitude)) await learnAt(reply.data!)
    else if (await $query('您需要手动选择您当前的位置')) void chooseByHand()
    else {
      $back()
      return false
    }
    return true
  }

  /** Tells whether the user is still in the hall. */
  async function resolve(): Promise<boolean> {
    const stored = getStorage<typeof position>(ownKey(STORED))
    const areaid = useUserStore().user.area?.id
    // Assigned directly and not through `learn`, because stored coordinates are already converted
    // and a second conversion would shift them.
    if (stored && stored.longitude) Object.assign(position, stored)
    else if (areaid) await learnOfArea(areaid)
    else return learnOfDevice()
    return true
  }

  return { position, resolve, chooseByHand }
}
