import type { Position } from '../../src/types/place'
import { Answer, type Family } from '../family'
import { placeAt, positionOf } from '../places'
import { areaPath } from '../regions'

export const place: Family = {
  'pre/getAreaParents': ({ areaid }) => areaPath(Number(areaid)).map(({ id, name }) => ({ id, name })),
  'main/getLatByAddress': ({ address }) => positionOf(address) ?? new Answer<Position>({ msg: '' }),
  'main/getAddressByLatLng': (position) => {
    const { areas, address } = placeAt(position)
    return { areanames: areas.map(({ name }) => name).join(' '), area: { id: areas.at(-1)!.id }, address }
  },
}
