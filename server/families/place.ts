/*
 * Translates between areas, addresses and coordinates. An address comes as plain text or as the id
 * of a saved one.
 */
import { areaPath } from '../../src/components/place/area-path'
import type { Position } from '../../src/types/place'
import { addressOf } from '../addresses'
import { Answer, signedIn, type Family } from '../family'
import { placeAt, positionOf } from '../places'
import { regions } from '../regions'

export const place: Family = {
  'pre/getAreaParents': ({ areaid }) => areaPath(areaid, regions).map(({ id, name }) => ({ id, name })),
  'main/getLatByAddress': ({ address = '', addressid }, context) => {
    // Only a saved address needs a sign-in.
    const known = addressid ? addressOf(context.world, signedIn(context), addressid) : undefined
    // If the saved address lacks a coordinate, the text sent along is looked up instead.
    if (known?.latitude && known.longitude) return { latitude: known.latitude, longitude: known.longitude, address: known.address }
    return positionOf(address) ?? new Answer<Position>({ msg: '' })
  },
  'main/getAddressByLatLng': (position) => {
    const { areas, address } = placeAt(position)
    // The id is taken from the last area, so placeAt has to give at least one.
    return { areanames: areas.map(({ name }) => name).join(' '), area: { id: areas.at(-1)!.id }, address }
  },
}
