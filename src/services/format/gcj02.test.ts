/*
 * Converts known points to the map's system and back, and checks that points outside the covered
 * area stay unchanged.
 */
import { expect, test } from 'vitest'
import { gcj02towgs84, wgs84togcj02 } from './gcj02'

/** published pairs: the same place as satellites and as maps tell it */
test.each([
  ['Shanghai', [121.5272106, 31.1774276], [121.531541859215, 31.17530398364597]],
  ['Shenzhen', [113.912316, 22.543847], [113.9171764808363, 22.540796131694766]],
  ['Beijing', [116.377817, 39.911954], [116.38404722455657, 39.91334545536069]],
] as const)('%s lies where the map has it, and back', (_city, [longitude, latitude], [east, north]) => {
  const there = wgs84togcj02(longitude, latitude)
  expect(there[0]).toBeCloseTo(east, 6)
  expect(there[1]).toBeCloseTo(north, 6)
  const back = gcj02towgs84(...there)
  // The way back is approximated in rounds, so this also shows that ten rounds are enough for
  // eight decimals.
  expect(back[0]).toBeCloseTo(longitude, 8)
  expect(back[1]).toBeCloseTo(latitude, 8)
})

test('abroad both systems are one', () => {
  // Longitude 2.35 lies below the limit of 72.004, so no offset is added.
  expect(wgs84togcj02(2.35, 48.86)).toEqual([2.35, 48.86])
  expect(gcj02towgs84(-122.4, 37.8)).toEqual([-122.4, 37.8])
})
