import { formatDate } from '@/services/format/time'
import { hasMarker } from '@/store/markers'
import type { VideoMarks } from '@/store/user'
import type { Product } from '@/types/product/product'

const DAY = 86_400_000

/** The moment that a video's address tells: "…#video?time=20260302081500". One that no calendar has is an invalid date. */
function shootingTime(video: string): Date | undefined {
  const [, year, month, day, hour, minute, second] = /time=(\d{4})(\d\d)(\d\d)(\d\d)(\d\d)(\d\d)/.exec(video) ?? []
  return year ? new Date(`${year}-${month}-${day}T${hour}:${minute}:${second}`) : undefined
}

/** The name of the file, under which it is marked as watched. */
export const videoKey = (video: string): string | undefined => /\/([^/#]+)#/.exec(video)?.[1]

/** Who shot it live, where that is told; an ordinary video has none. */
export function liveShotLabel({ video, productbrands }: Pick<Product, 'video' | 'productbrands'>): string {
  const [file = ''] = String(video ?? '').split('#')
  if (file.includes('/live/sup/')) return '花农实拍'
  return hasMarker(productbrands, '先检后卖') && file.includes('/live/') ? '先检后卖实拍' : ''
}

/** What stands on the cover of a product with a video; who shot it and when counts for a day. */
export function videoMarksOf(product: Pick<Product, 'video' | 'productbrands'>, watched: VideoMarks | '' | null) {
  const { video } = product
  if (typeof video !== 'string' || !video) return
  const shot = shootingTime(video)
  const isFresh = !!shot && Date.now() - shot.getTime() <= DAY
  const file = videoKey(video)
  return {
    isWatched: !!file && !!watched && watched[file] === true,
    label: isFresh ? liveShotLabel(product) : '',
    shotAt: isFresh ? formatDate(shot, 'MM.dd hh:mm') : '',
  }
}
