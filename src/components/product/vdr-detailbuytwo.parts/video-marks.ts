import { hasMarker } from '@/services/text'
import { formatDate } from '@/services/time'
import type { VideoMarks } from '@/store/user'
import type { Product } from '@/types/product'

const DAY = 86_400_000

/** The moment that a video's address tells: "…#video?time=20260302081500". */
function shootingTime(video: string): Date | undefined {
  const [, year, month, day, hour, minute, second] = /time=(\d{4})(\d\d)(\d\d)(\d\d)(\d\d)(\d\d)/.exec(video)?.map(Number) ?? []
  return year ? new Date(year, month! - 1, day, hour, minute, second) : undefined
}

function labelOf(video: string, productbrands: string | undefined): string {
  if (video.includes('/live/sup/')) return '花农实拍'
  return hasMarker(productbrands, '先检后卖') && video.includes('/live/') ? '先检后卖实拍' : ''
}

/** What stands on the cover of a product with a video; who shot it and when counts for a day. */
export function videoMarksOf({ video, productbrands }: Product, watched: VideoMarks | '' | null) {
  if (typeof video !== 'string' || !video) return
  const shot = shootingTime(video)
  const isFresh = !!shot && Date.now() - shot.getTime() <= DAY
  const file = /([^/#]+)#/.exec(video)?.[1]
  return {
    isWatched: !!file && !!watched && watched[file] === true,
    label: isFresh ? labelOf(video, productbrands) : '',
    shotAt: isFresh ? formatDate(shot, 'MM.dd hh:mm') : '',
  }
}
