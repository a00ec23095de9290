/*
 * Turns a position into an area and a street address for three routes that share one handler. The
 * lookup itself is done by placeAt.
 */
import type { LocationAddress } from '../../src/types/places/location.api'
import type { Position } from '../../src/types/places/place'
import { handle } from '../core/handlers'
import { placeAt } from './places'

/** Every network address of the stand-in leads to the flower market. */
const BY_NETWORK: Position = { longitude: 102.801, latitude: 24.885 }

function locate(asked: Position): LocationAddress {
  // The fallback applies only when both coordinates are zero, missing or not numeric; one usable
  // number keeps the position asked for.
  const position = Number(asked.longitude) || Number(asked.latitude) ? asked : BY_NETWORK
  const { longitude, latitude, areas, address } = placeAt(position)
  const { id, name } = areas.at(-1)!
  const names = areas.map((area) => area.name)
  return { longitude, latitude, area: { id, name }, area_id: id, areastext: names.join(' '), address: names.join('') + address }
}

handle({
  'main/getLocationAddress': locate,
  'main/getLocationAddressText': locate,
  'main/getAreaAddress': locate,
})
