/*
 * Seven entries in pages of five need two pages.
 */
import { expect, test } from 'vitest'
import { pagesOf } from './list'

test('a list is cut into pages, the last one shorter', () => {
  expect(pagesOf([1, 2, 3, 4, 5, 6, 7], 5)).toEqual([
    [1, 2, 3, 4, 5],
    [6, 7],
  ])
})
