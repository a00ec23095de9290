import { openMap } from '@/runtime/map'
import { wgs84togcj02 } from '@/services/format/gcj02'

/** Shows a place on the phone's map, from where the user can be led to it. */
export function $toNavigate(longitude: number | string, latitude: number | string, name = ''): void {
  const [mapLongitude, mapLatitude] = wgs84togcj02(Number(longitude), Number(latitude))
  openMap({ longitude: mapLongitude, latitude: mapLatitude, name })
}
