import { $normalImage, $videoImage } from '@/services/config/image'
import { exact, type Amount } from '@/services/format/money'

export const isVideo = (entry: string | undefined): boolean => String(entry).includes('#video')

/** The picture that stands for an entry of a post's media. */
export const stillOf = (entry: string | undefined): string | undefined => (isVideo(entry) ? $videoImage(entry) : $normalImage(entry))

/** A typed price, cut behind its second decimal. */
export const cutPrice = (typed: Amount): number =>
  Math.max(
    0,
    exact(String(typed ?? '').trim())
      .round(2, 0)
      .toNumber(),
  )
