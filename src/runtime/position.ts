import type { Position } from '@/types/places/place'

const LONGEST_WAIT = 10_000
/** somebody who walks is not far from where he was a minute ago */
const OLDEST = 60_000

/** Where the phone is, in WGS-84. Rejects when it cannot tell, or may not. */
export function currentPosition(): Promise<Position> {
  return new Promise((resolve, reject) => {
    navigator.geolocation.getCurrentPosition(
      ({ coords: { longitude, latitude } }) => resolve({ longitude, latitude }),
      (error) => reject(new Error(`getLocation:fail ${error.message}`)),
      { enableHighAccuracy: true, timeout: LONGEST_WAIT, maximumAge: OLDEST },
    )
  })
}
