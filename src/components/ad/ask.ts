import { getStorage } from '@/runtime/storage'
import { $logo } from '@/services/config/config'
import { $typeImage, type ImageStyle } from '@/services/config/image'
import type { AdLayout } from '@/types/app/ad.api'

/** What an ad asks for, in one place for its component and for those who ask ahead of it. */
export const adRequest = (key: string) => ({ key, zrid: getStorage('zoneinfo')?.zrid || undefined })

/**
 * The address of a cell's picture: "#" or nothing leaves it as it is, "!size" is added to it, any other size takes
 * the place of the one it has. A cell without a picture shows the logo.
 */
export function pictureOf(image: string | null | undefined, size: string): string {
  if (!image) return $logo
  if (!size || size === '#') return image
  return size.startsWith('!') ? image + size : $typeImage(image, size as ImageStyle)
}

/** The picture that an ad begins with, where that is a carousel. */
export function firstPictureOf(layout: AdLayout | undefined): string | undefined {
  const row = layout?.rows?.[0]
  return row?.define === 'slide' && row.cells?.[0] ? pictureOf(row.cells[0].image, 'wide') : undefined
}
