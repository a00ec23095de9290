/*
 * Checks the radar's scaling: 38 of 40 gives 95 + 50 = 145, and missing scores count as 0.
 */
import { expect, test } from 'vitest'
import { radarOf } from './charts'

test('the radar puts each score between 50 and 150, by its full mark', () => {
  const { categories, series } = radarOf({ productquality: 38, usercomment: 12, qualityinspection: 1, productimages: 0, socialscore: 30 })
  expect(categories[0]).toBe('售后比例38分')
  expect(series[0]!.data).toEqual([145, 130, 83.33, 50, 50, 50, 150])
})
