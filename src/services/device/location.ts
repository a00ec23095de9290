import { pageLink, type Actor } from '@/runtime/pages'
import { currentPosition } from '@/runtime/position'
import { getStorage, setStorage } from '@/runtime/storage'
import { $callapi } from '@/services/api/api'
import { gcj02towgs84, wgs84togcj02 } from '@/services/format/gcj02'
import { $selectData } from '@/services/navigation/select'
import type { ApiResult } from '@/types/contract'
import type { LocationAddress } from '@/types/places/location.api'
import type { PickedLocation, Position } from '@/types/places/place'
import { $checkPermission } from './permission'

export { gcj02towgs84, wgs84togcj02 }

/** The server places somebody whose phone tells nothing by the network address. */
const UNKNOWN: Position = { latitude: 0, longitude: 0 }

/** Where the user is, as the server names it; null after a failed call. `precise` asks for the exact area. */
export async function $getCurrentLocation(by: Actor, precise?: boolean): Promise<ApiResult<LocationAddress> | null> {
  const position = (await $checkPermission(by, 'location')) ? await currentPosition().catch(locateByNetwork) : UNKNOWN
  const reply = await $callapi(by, precise === true ? 'getLocationAddress' : 'getLocationAddressText', position)
  if (reply?.data && typeof reply.data === 'object') reply.data.gcj02 = onMap(reply.data)
  return reply
}

function locateByNetwork(error: Error): Position {
  console.info('IP定位...', error.message)
  return UNKNOWN
}

function onMap({ longitude, latitude }: Position): Position {
  const [mapLongitude, mapLatitude] = wgs84togcj02(Number(longitude), Number(latitude))
  return { longitude: mapLongitude, latitude: mapLatitude }
}

/** The address of a point, which may be one of a map. */
export function $getAreaAddress(
  by: Actor,
  latitude: number,
  longitude: number,
  fromMap?: boolean,
): Promise<ApiResult<LocationAddress> | null> {
  const [east, north] = fromMap ? gcj02towgs84(longitude, latitude) : [longitude, latitude]
  return $callapi(by, 'getAreaAddress', { latitude: north, longitude: east })
}

/** what the map calls a point that the server has not named */
export const UNNAMED = '地图位置'

/** Lets the user pick a place on the map, which opens at a point given in GCJ-02. Nothing without a choice; `name` may be empty. */
export async function $chooseLocation(
  by: Actor,
  start: Partial<Record<keyof Position, number | string>> | null = {},
): Promise<PickedLocation | undefined> {
  if (!(await $checkPermission(by, 'location'))) return
  const { longitude = '', latitude = '' } = start ?? {}
  const picked = await $selectData<Position & { name: string; address?: string }>(
    by,
    pageLink('/pages/utils/choose-location', { longitude: longitude ?? '', latitude: latitude ?? '' }),
  )
  if (!picked) return
  const gcj02 = { longitude: picked.longitude, latitude: picked.latitude }
  const [east, north] = gcj02towgs84(Number(picked.longitude), Number(picked.latitude))
  const name = picked.name === UNNAMED ? '' : picked.name
  return { longitude: east, latitude: north, name, address: picked.address || '', gcj02 }
}

/** Where the phone is, or was when it last could tell. Rejects when it never could. */
export async function $getLocation(): Promise<Position> {
  try {
    const { latitude, longitude } = await currentPosition()
    setStorage('location', { latitude, longitude })
    return { latitude, longitude }
  } catch (error) {
    const stored = getStorage<Position>('location')
    if (stored) return stored
    throw error
  }
}
