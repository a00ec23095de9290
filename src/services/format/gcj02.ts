/**
 * Maps of mainland China are drawn in GCJ-02, which lies some hundred metres off WGS-84, by another amount at every
 * place. The published formulas give the way there; the way back is found by nearing. Points are [longitude, latitude].
 */
export type Point = [longitude: number, latitude: number]

/** half axis and squared eccentricity of the ellipsoid that the formulas are built on */
const AXIS = 6378245
const ECCENTRICITY = 0.00669342162296594323

const { PI, sin, cos, sqrt, abs } = Math

const isAbroad = (longitude: number, latitude: number) =>
  !(longitude >= 72.004 && longitude <= 137.8347 && latitude >= 0.8293 && latitude <= 55.8271)

/** a sum of waves of different lengths */
const waves = (x: number, parts: [height: number, frequency: number][]) =>
  parts.reduce((sum, [height, frequency]) => sum + (height * sin(x * frequency * PI) * 2) / 3, 0)

const FINE: [number, number][] = [
  [20, 6],
  [20, 2],
]

function offset(longitude: number, latitude: number): Point {
  const x = longitude - 105
  const y = latitude - 35
  const east =
    300 +
    x +
    2 * y +
    0.1 * x * x +
    0.1 * x * y +
    0.1 * sqrt(abs(x)) +
    waves(x, [...FINE, [20, 1], [40, 1 / 3], [150, 1 / 12], [300, 1 / 30]])
  const north =
    -100 +
    2 * x +
    3 * y +
    0.2 * y * y +
    0.1 * x * y +
    0.2 * sqrt(abs(x)) +
    waves(x, FINE) +
    waves(y, [
      [20, 1],
      [40, 1 / 3],
      [160, 1 / 12],
      [320, 1 / 30],
    ])
  const angle = (latitude / 180) * PI
  const magic = 1 - ECCENTRICITY * sin(angle) ** 2
  return [
    (east * 180) / ((AXIS / sqrt(magic)) * cos(angle) * PI),
    (north * 180) / (((AXIS * (1 - ECCENTRICITY)) / (magic * sqrt(magic))) * PI),
  ]
}

export function wgs84togcj02(longitude: number, latitude: number): Point {
  if (isAbroad(longitude, latitude)) return [longitude, latitude]
  const [east, north] = offset(longitude, latitude)
  return [longitude + east, latitude + north]
}

const ROUNDS = 10

export function gcj02towgs84(longitude: number, latitude: number): Point {
  const point: Point = [longitude, latitude]
  for (let round = 0; round < ROUNDS; round++) {
    const [east, north] = wgs84togcj02(...point)
    point[0] += longitude - east
    point[1] += latitude - north
  }
  return point
}
