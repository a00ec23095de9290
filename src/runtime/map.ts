import { encodePart } from './address-part'
import { openOutside } from './outside'
import { platform } from './system'

/** Opens the phone's own map at a place, given as maps of mainland China count (GCJ-02). */
export function openMap({ longitude, latitude, name }: { longitude: number; latitude: number; name: string }): void {
  const point = `${latitude},${longitude}`
  // brackets end the name of a place
  const label = encodePart(name).replace(/[()]/g, (bracket) => (bracket === '(' ? '%28' : '%29'))
  openOutside(platform === 'ios' ? `maps://?ll=${point}&q=${label}` : `geo:${point}?q=${point}(${label})`)
}
