import type { PageActions } from '@/services/actions/page-actions'
import { wgs84togcj02 } from '@/services/device/location'
import { $toast } from '@/services/dialogs/dialogs'
import type { ApiData } from '@/types/contract'
import type { LocationValue, PickedLocation, Position } from '@/types/places/place'

export type Coordinates = Partial<Record<keyof Position, number | string | null>>

export const joined = (names: string | string[] | null | undefined) => (Array.isArray(names) ? names.join(' ') : (names ?? ''))

/** A position in the map's own coordinates; nothing for one that is not known. */
export function onMap(position: Coordinates | null | undefined): Position | undefined {
  const [longitude, latitude] = [Number(position?.longitude), Number(position?.latitude)]
  if (!longitude || !latitude) return undefined
  const [east, north] = wgs84togcj02(longitude, latitude)
  return { longitude: east, latitude: north }
}

/** Where an address lies. */
export async function pointOf({ $send }: PageActions, address: string): Promise<Position | undefined> {
  const reply = await $send('getLatByAddress', { address })
  return onMap(reply?.data)
}

/** Lets the user pick a place on the map, and asks the server in which area it lies. */
export async function choosePlace(
  { $chooseLocation, $send }: PageActions,
  start?: Position,
): Promise<{ place: PickedLocation; known: ApiData<'getAddressByLatLng'> } | undefined> {
  const place = await $chooseLocation(start)
  if (!place) return undefined
  const { latitude, longitude } = place
  const reply = await $send('getAddressByLatLng', { latitude, longitude, coordtype: 'wgs84' })
  if (!reply?.data) return void $toast('加载失败')
  return { place, known: reply.data }
}

/** The same for an address: the map opens at the point, else at what has been typed so far. */
export async function pickPlace(actions: PageActions, start: Position | undefined, typed: string): Promise<LocationValue | undefined> {
  const chosen = await choosePlace(actions, start ?? (typed ? await pointOf(actions, typed) : undefined))
  if (!chosen) return undefined
  const { known, place } = chosen
  const { latitude, longitude, name, address } = place
  return {
    address: address && name ? address + name : name || address || (known.address ?? ''),
    areanames: joined(known.areanames),
    area_id: known.area?.id ?? null,
    latitude,
    longitude,
  }
}

/** Where the user is. */
export async function findUser({ $busy, $getCurrentLocation }: PageActions): Promise<LocationValue | undefined> {
  const reply = await $busy(() => $getCurrentLocation(), '正在加载位置')
  if (!reply?.data) return undefined
  const { areastext, latitude, longitude, address } = reply.data
  const area_id = reply.data.area_id ?? reply.data.area?.id ?? null
  const areanames = joined(areastext)
  return { address: (address ?? '').replace(areanames.replaceAll(' ', ''), ''), areanames, area_id, latitude, longitude }
}
