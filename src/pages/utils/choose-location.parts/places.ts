import { ref, shallowRef } from 'vue'
import { onMap } from '@/components/place/find-place'
import { usePageActions } from '@/services/actions/page-actions'
import { UNNAMED } from '@/services/device/location'
import { asList } from '@/services/format/list'
import { $monitor } from '@/services/monitor'
import type { Position } from '@/types/places/place'
import { useSearchRunner, type Found } from './search-runner'

/** A place as the map counts it (GCJ-02). A bare point has no name. */
export interface Place extends Position {
  name?: string
  address?: string
  /** made by moving the map */
  type?: 'choose'
}

/** degrees below which the map has not moved */
const STILL = 0.00001

const placesOf = ({ pois }: Found): Place[] =>
  asList(pois).flatMap(({ name, address, loc }) => {
    const point = onMap({ longitude: loc?.lng, latitude: loc?.lat })
    return point ? [{ name, address, ...point }] : []
  })

/** The places on offer, the one that is chosen, and the ways to another one. */
export function usePlaces(start: Position) {
  const { $busy, $getCurrentLocation } = usePageActions()
  const center = ref<Position | null>(start)
  const position = shallowRef<Place>()
  const pois = shallowRef<Place[]>([])
  const { searchRun, ...runner } = useSearchRunner()

  function onChooce(place: Place): void {
    center.value = { longitude: place.longitude, latitude: place.latitude }
    position.value = place
    const found = pois.value.filter(({ type }) => !type)
    pois.value = place.type ? [place, ...found] : found
  }

  /** Lists what lies around a point, and chooses what `choice` makes of the answer. */
  function lookAround({ longitude, latitude }: Position, choice: (found: Found) => Place | undefined): void {
    searchRun({ latitude, longitude }, (found) => {
      if (found.pois) pois.value = placesOf(found)
      const place = choice(found)
      if (place) onChooce(place)
    })
  }

  const nameStart = () => lookAround(start, ({ name, address }) => ({ ...start, name, address }))
  const search = (keywords: string) => searchRun({ keywords }, (found) => (pois.value = placesOf(found)))

  function onMapChange(point: Position): void {
    const from = position.value
    if (from && Math.abs(point.latitude - from.latitude) <= STILL && Math.abs(point.longitude - from.longitude) <= STILL) return
    const named = ({ name, address }: Found): Place => ({ ...point, type: 'choose', name: name || UNNAMED, address: address ?? '' })
    onChooce(named({}))
    lookAround(point, named)
  }

  async function getLocation(): Promise<void> {
    void $monitor({ content: '定位' })
    const reply = await $busy(() => $getCurrentLocation(), '正在加载位置')
    const point = onMap(reply?.data)
    if (!point) return
    onChooce(point)
    lookAround(point, (found) => placesOf(found)[0])
  }

  return { center, position, pois, ...runner, onChooce, nameStart, search, onMapChange, getLocation }
}
