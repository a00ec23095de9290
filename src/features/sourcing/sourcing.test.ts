/*
 * Checks how a variety's attribute ids become words, and which flag strings make a supplier
 * international.
 */
import { expect, test } from 'vitest'
import type { DataDic } from '@/types/app/reference'
import { attributeTexts } from './attribute-texts'
import { isInternationalSupplier } from './international'

test('a variety says its attributes in the words that the dictionary has', () => {
  // Id 99 has no entry in color_map, so "3,99,5" gives two words and no gap between them.
  const datadic = { color_map: { 3: { id: 3, value: '白色' }, 5: { id: 5, value: '紫色' } }, level_map: {} } as DataDic
  const variety = { id: 1, name: '', images: 'a.jpg;b.jpg', colors: '3,99,5', norms: '1' }
  expect(attributeTexts(variety, datadic)).toEqual({ image: 'a.jpg', colors_text: '白色, 紫色' })
})

// The marks count only when commas part them: "[dkxd][intsup]" is one unknown mark.
test.each([
  ['[intsup]', true],
  ['[dkxd],[intsup]', true],
  ['[dkxd][intsup]', false],
  ['', false],
])('the flag "%s" is international: %s', (flag, is) => expect(isInternationalSupplier({ flag })).toBe(is))
