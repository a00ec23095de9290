/*
 * Checks which entry the pickup list starts with, how entries are searched, and the order in which
 * their pins are drawn.
 */
import { expect, test } from 'vitest'
import type { PickupSite } from '@/types/confirm/delivery'
import { firstChoice, markersOf, matching, ownEntry, siteEntry } from './entries'

const site = (id: number, more: Partial<PickupSite> = {}) =>
  siteEntry({ id, name: `点${id}`, address: '路', longitude: 102.8, latitude: 24.9, distance: 0.04, ...more })
/**
 * Two sites are marked as default, and firstChoice takes the last match, hence 2. The own address
 * comes first, so it is the fallback for the unknown site 99.
 */
const entries = [
  ownEntry({ longitude: 102.7, latitude: 24.9, address: '家' }),
  site(1, { default: true }),
  site(2, { default: true, telphone: '0871-1' }),
  site(3),
]

test.each([
  ['', 2],
  ['3', 3],
  ['99', entries[0]!.id],
])('asked for site "%s" the list starts with %i', (asked, id) => {
  expect(firstChoice(entries, asked)?.id).toBe(id)
})

test('a site tells how far it is; its keeper finds it; the chosen one lies on top', () => {
  // 0.04 km is rounded to one decimal.
  expect(entries[3]!.address).toBe('路(距您约0.0km)')
  expect(matching(entries, '0871').map(({ id }) => id)).toEqual([2])
  expect(markersOf(entries, 1).map(({ id }) => id)).toEqual([entries[0]!.id, 2, 3, 1])
})
