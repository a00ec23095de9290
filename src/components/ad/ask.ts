import { storedZone } from '@/services/api/request'
import { $logo } from '@/services/config/config'
import { $typeImage, type ImageStyle } from '@/services/config/image'
import type { ZoneInfo } from '@/types/account/user'
import type { AdLayout } from '@/types/app/ad.api'

/** What an ad asks for, in one place for its component and for those who ask ahead of it. */
export const adRequest = (key: string, zone: Partial<ZoneInfo> = storedZone()) => ({
  key,
  zrid: zone.zrid || undefined,
})

/**
 * The address of a cell's picture: "#" or nothing leaves it as it is, "!size" is added to it, any other size takes
 * the place of the one it has. A cell without a picture shows the logo.
 */
export function pictureOf(image: string | null | undefined, size: string): string {
  if (!image) return $logo
  if (!size || size === '#') return image
  return size.startsWith('!') ? image + size : $typeImage(image, size as ImageStyle)
}

/** The picture that an ad begins with, where that has the whole width. */
export function firstPictureOf(layout: AdLayout | undefined, size: string): string | undefined {
  const row = layout?.rows?.find(({ hide }) => !hide)
  const cells = row?.cells ?? []
  if (row?.define === 'slide') return cells[0] && pictureOf(cells[0].image, 'wide')
  return cells.length === 1 && cells[0]!.image ? pictureOf(cells[0]!.image, size) : undefined
}
