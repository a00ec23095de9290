import type { Position } from '@/types/places/place'

/** px that the whole earth takes on a map of scale 0; each further scale doubles it */
const WORLD = 256

/** Where a place lies on the map of the earth, px. */
export function toPixels({ longitude, latitude }: Position, scale: number): [x: number, y: number] {
  const size = WORLD * 2 ** scale
  const sine = Math.sin((latitude * Math.PI) / 180)
  return [(longitude / 360 + 0.5) * size, (0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI)) * size]
}

export function fromPixels([x, y]: [number, number], scale: number): Position {
  const size = WORLD * 2 ** scale
  const latitude = (Math.atan(Math.sinh(Math.PI * (1 - (2 * y) / size))) * 180) / Math.PI
  return { longitude: (x / size - 0.5) * 360, latitude }
}
