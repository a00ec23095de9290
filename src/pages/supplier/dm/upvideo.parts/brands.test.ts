/*
 * Checks adding and removing a tag at each position; the brackets keep "[ax]" from passing for
 * "x".
 */
import { expect, test } from 'vitest'
import { toggleBrand } from './brands'

test.each([
  [null, '[x]'],
  ['[x]', ''],
  ['[ax]', '[ax],[x]'],
  ['[a],[x],[b]', '[a],[b]'],
  ['[x],[b]', '[b]'],
  ['[a],[x]', '[a]'],
])('x toggled in %s gives "%s"', (brands, toggled) => expect(toggleBrand(brands, 'x')).toBe(toggled))
