import { shallowRef } from 'vue'
import { choosePlace, joined, pointOf } from '@/components/place/find-place'
import { usePageActions } from '@/services/actions/page-actions'
import type { Position } from '@/types/places/place'

/** Where the business is. */
interface City extends Position {
  area_id?: number
  areanames: string
  address: string
}

/** The city that the user picks on the map. A failed pick leaves the one before. */
export function useCity() {
  const actions = usePageActions()
  const city = shallowRef<City>()
  let start: Position | undefined

  async function pickCity(): Promise<void> {
    start ??= await pointOf(actions, '')
    const chosen = await choosePlace(actions, start)
    if (!chosen) return
    const { known, place } = chosen
    start = place.gcj02
    city.value = {
      area_id: known.area?.id,
      areanames: joined(known.areanames),
      address: place.name || place.address || (known.address ?? ''),
      longitude: place.longitude,
      latitude: place.latitude,
    }
  }

  return { city, pickCity }
}
