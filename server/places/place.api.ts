import { areaPath } from '../../src/services/format/area-path'
import type { Position } from '../../src/types/places/place'
import { Answer, signedIn, handle } from '../core/handlers'
import { addressOf } from './addresses'
import { placeAt, positionOf } from './places'
import { regions } from './regions'

handle({
  'pre/getAreaParents': ({ areaid }) => areaPath(areaid, regions).map(({ id, name }) => ({ id, name })),
  'main/getLatByAddress': ({ address = '', addressid }, context) => {
    const known = addressid ? addressOf(context.device, signedIn(context), addressid) : undefined
    if (known?.latitude && known.longitude) return { latitude: known.latitude, longitude: known.longitude, address: known.address }
    return positionOf(address) ?? new Answer<Position>({ msg: '' })
  },
  'main/getAddressByLatLng': (position) => {
    const { areas, address } = placeAt(position)
    return { areanames: areas.map(({ name }) => name).join(' '), area: { id: areas.at(-1)!.id }, address }
  },
})
