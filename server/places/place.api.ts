/*
 * Answers lookups between areas, addresses and coordinates. The handlers keep no state: they pick
 * the input that counts, ask the region tree or the place functions, and trim the result to the
 * fields sent back.
 */
import { areaPath } from '../../src/services/format/area-path'
import { gcj02towgs84 } from '../../src/services/format/gcj02'
import type { Position } from '../../src/types/places/place'
import { Answer, signedIn, handle } from '../core/handlers'
import { addressOf } from './addresses'
import { placeAt, placesAround, placesNamed, positionOf } from './places'
import { byInitial, regions } from './regions'

handle({
  'pre/getAreaParents': ({ areaid }) => areaPath(areaid, regions).map(({ id, name }) => ({ id, name })),
  'main/getLatByAddress': ({ address = '', addressid, areaid }, context) => {
    const known = addressid ? addressOf(context.device, signedIn(context), addressid) : undefined
    // A saved address with both coordinates wins; otherwise the area's names are searched, and the
    // free text only if no area is given.
    if (known?.latitude && known.longitude) return { latitude: known.latitude, longitude: known.longitude, address: known.address }
    const words = areaid
      ? areaPath(areaid, regions)
          .map(({ name }) => name)
          .join('')
      : address
    return positionOf(words) ?? new Answer<Position>({ msg: '' })
  },
  'main/queryPlaceLocations': (request) => {
    // The presence of the key decides, so empty keywords give an empty list rather than a search
    // by position.
    if ('keywords' in request) return { pois: placesNamed(request.keywords.trim()) }
    const [longitude, latitude] = gcj02towgs84(Number(request.longitude), Number(request.latitude))
    // The first spot has distance 0, so it describes the position itself and the rest are its
    // neighbours.
    const [here, ...around] = placesAround({ longitude, latitude })
    return { name: here!.name, address: here!.address, pois: around }
  },
  'pre/getGroupAreas': ({ pid }) => ({ items: byInitial(pid ? (areaPath(pid, regions).at(-1)?.sub ?? []) : regions) }),
  'main/getAddressByLatLng': (position) => {
    const { areas, ...place } = placeAt(position)
    const { id, name } = areas.at(-1)!
    return { ...place, areanames: areas.map((area) => area.name).join(' '), area: { id, name } }
  },
})
