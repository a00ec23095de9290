/*
 * Checks which server query `filterQuery` builds from a panel selection. `toEqual` passes over
 * keys that are undefined, so the rows leave out a price bound that is not sent.
 */
import { expect, test } from 'vitest'
import { filterQuery, type Selection } from './selection'

// A typed "0" is a bound, an empty text is none, and choosing both freight labels cancels them
// out.
test.each<[Selection, object]>([
  [{ minPrice: '0', maxPrice: '' }, { q__price__gte: 0 }],
  [{ 包邮: 'freighttype', 不包邮: 'freighttype', 仅看可购: 'canbuy' }, { canbuy: true }],
  [{ 不包邮: 'freighttype' }, { freighttype: false }],
  [{ 材质: [] }, { filters: '[]' }],
  [{ 材质: ['纸'], 颜色: ['红', '绿'] }, { filters: '["纸","红","绿"]' }],
])('%j is asked as %j', (selection, query) => expect(filterQuery(selection)).toEqual(query))
