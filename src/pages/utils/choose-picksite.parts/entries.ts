import { onMap } from '@/components/place/find-place'
import { asList } from '@/services/format/list'
import { roundText } from '@/services/format/number'
import type { Box, PickupSite } from '@/types/confirm/delivery'
import type { MapMarker, Position } from '@/types/places/place'

/** A row of the list and a pin on the map: a site, or the buyer's own address. */
export interface Entry {
  id: number
  name: string
  address: string
  /** as the map counts; an address may have none */
  loc?: Position
  isOwn?: boolean
  default?: boolean
  areanames?: string
  principal?: string
  telphone?: string
  statisinfo?: string
  packageinfo: Box[]
  callout: string
}

export const ownEntry = ({ address = '', ...position }: Partial<Position> & { address?: string }): Entry => ({
  id: Date.now(),
  name: '我的地址',
  address,
  loc: onMap(position),
  isOwn: true,
  packageinfo: [],
  callout: `我的地址：${address}`,
})

export function siteEntry(site: PickupSite): Entry {
  const { id, name, areanames, principal, telphone, statisinfo } = site
  const away = `(距您约${roundText(Number(site.distance) || 0, 1)}km)`
  return {
    id,
    name,
    areanames,
    principal,
    telphone,
    statisinfo,
    default: !!site.default,
    loc: onMap(site),
    address: `${site.address ?? ''}${away}`,
    packageinfo: asList(site.packageinfo?.packages),
    callout: `${name}${away}`,
  }
}

/** Which entry a list starts with: the site asked for, without one the usual site, and failing that the first. */
export function firstChoice(entries: Entry[], siteId: string): Entry | undefined {
  const wanted = parseInt(siteId, 10)
  return entries.filter((entry) => !entry.isOwn && (siteId ? Number(entry.id) === wanted : entry.default)).at(-1) ?? entries[0]
}

export const matching = (entries: Entry[], words: string): Entry[] =>
  entries.filter(({ name, principal, telphone }) => [name, principal, telphone].some((text) => String(text ?? '').includes(words)))

const GREEN = '#00c16f'
const RED = '#fe0000'

/** The chosen site is drawn last, above the others. */
export function markersOf(entries: Entry[], chosenId?: number): MapMarker[] {
  const marker = ({ id, name, loc, isOwn, callout }: Entry): MapMarker[] =>
    loc
      ? [{ id, title: name, callout, ...loc, color: id === chosenId ? RED : isOwn ? '#2b6de5' : GREEN, ...(isOwn && { label: name }) }]
      : []
  return [...entries.filter(({ id }) => id !== chosenId), ...entries.filter(({ id }) => id === chosenId)].flatMap(marker)
}
