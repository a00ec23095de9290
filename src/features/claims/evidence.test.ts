/*
 * Checks how a claimed quantity is limited and when photos or a video are still demanded.
 */
import { expect, test } from 'vitest'
import { clamped, missingPhotos, missingVideo } from './evidence'

// Three bundles of 10 stems make 30, so "50" becomes the number 30, while a quantity within the
// limit keeps its typed form.
test.each([
  ['10枝', 3, '50', 30, '数量超过11枝'],
  ['10枝', 3, '11', '11', '数量超过11枝'],
  ['10枝', 3, '10', '10', undefined],
  ['10枝', 1, '11', 10, undefined],
  ['大把', 5, '7', 5, '数量超过2扎'],
  ['大把', 5, '1', '1', undefined],
  ['1枝', 5, '99', '99', undefined],
  ['', 5, '99', '99', undefined],
])('of "%s" × %i, a claim of %s counts as %s', (norm, bundles, typed, counted, demand) => {
  const item = { id: 1, name: '', norm, quantity: bundles }
  const quantity = clamped(typed, item)
  expect(quantity).toBe(counted)
  // Comparing up to the first comma leaves the long rule text out.
  expect(missingVideo({ quantity }, item)?.split('，')[0]).toBe(demand)
  expect(missingVideo({ quantity, video: 'a.mp4' }, item)).toBeUndefined()
  expect(missingVideo({ quantity, aftersalereason: ['1', '506'] }, item)).toBeUndefined()
})

test('three photos, unless the problem cannot be photographed', () => {
  // The trailing separator adds no third photo.
  expect(missingPhotos({ images: 'a;b;' })).toContain('不足3张')
  expect(missingPhotos({ images: 'a;b;c' })).toBeUndefined()
  expect(missingPhotos({ aftersalereason: ['506'] })).toBeUndefined()
})
