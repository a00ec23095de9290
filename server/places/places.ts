import { areaPath } from '../../src/services/format/area-path'
import type { Area } from '../../src/types/app/reference'
import type { NamedPlace, Position } from '../../src/types/places/place'
import { regions } from './regions'

/** A district for each large city, with its middle. */
const DISTRICTS: [id: number, longitude: number, latitude: number][] = [
  [530114, 102.801, 24.885],
  [530102, 102.71, 25.04],
  [510104, 104.08, 30.65],
  [500103, 106.57, 29.56],
  [520102, 106.71, 26.58],
  [440106, 113.36, 23.12],
  [440304, 114.05, 22.54],
  [450103, 108.37, 22.82],
  [430102, 113.03, 28.18],
  [420102, 114.31, 30.6],
  [330106, 120.13, 30.26],
  [320106, 118.77, 32.06],
  [310101, 121.48, 31.23],
  [370102, 117.08, 36.67],
  [410105, 113.66, 34.8],
  [610103, 108.96, 34.24],
  [110105, 116.44, 39.92],
  [210102, 123.42, 41.79],
]
const STREETS = ['斗南路', '花市街', '人民路', '春融街', '翠湖南路']

export interface Place extends Position {
  /** from the province down to the district */
  areas: Area[]
  /** street and house number */
  address: string
}

/** What stands at a position, as the nearest known district has it. */
export function placeAt({ longitude, latitude }: Position): Place {
  const distance = ([, east, north]: (typeof DISTRICTS)[number]) => Math.hypot(east - longitude, north - latitude)
  const [id] = DISTRICTS.reduce((nearest, each) => (distance(each) < distance(nearest) ? each : nearest))
  const number = Math.round(Math.abs(longitude * 1000 + latitude * 1000))
  return { longitude, latitude, areas: areaPath(id, regions), address: `${STREETS[number % STREETS.length]}${(number % 180) + 1}号` }
}

/** Where an address lies that names one of the known districts or its city. */
export function positionOf(address: string): Position | undefined {
  const named = (level: number) => DISTRICTS.find(([id]) => address.includes(areaPath(id, regions)[level]!.name))
  const found = address ? (named(2) ?? named(1)) : undefined
  if (!found) return undefined
  const shift = (address.length % 10) / 1000
  return { longitude: Number((found[1] + shift).toFixed(6)), latitude: Number((found[2] - shift).toFixed(6)) }
}

const SPOTS = [
  '花卉交易中心',
  '金桂苑',
  '春融购物广场',
  '社区卫生服务中心',
  '实验小学',
  '农贸市场',
  '冷链物流园',
  '锦绣花园',
  '地铁站 B 口',
]

function spotAt(position: Position, name: string): NamedPlace {
  const { areas, address } = placeAt(position)
  return { name, address: areas.at(-1)!.name + address, loc: { lat: position.latitude, lng: position.longitude } }
}

/** What stands at a position, then its neighbours, further and further away. */
export function placesAround({ longitude, latitude }: Position): NamedPlace[] {
  const first = Math.round(Math.abs(longitude + latitude) * 5000)
  return SPOTS.map((_, at) => {
    const away = at * 0.0006
    const position = { longitude: longitude + away * Math.cos(at * 2.4), latitude: latitude + away * Math.sin(at * 2.4) }
    return spotAt(position, SPOTS[(first + at) % SPOTS.length]!)
  })
}

/** The places of a city that the words name, else those whose name or street holds the words. */
export function placesNamed(words: string): NamedPlace[] {
  if (!words) return []
  const city = positionOf(words) ?? positionOf(`${words}市`)
  if (city) return placesAround(city)
  return DISTRICTS.flatMap(([, longitude, latitude]) => placesAround({ longitude, latitude }))
    .filter(({ name, address }) => (address + name).includes(words))
    .slice(0, 20)
}
