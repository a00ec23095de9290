import type { PrestoreProduct } from '@/types/presale/presale'

export interface WindowState {
  text: string
  /** Unix seconds that are counted down to; nothing is counted without them */
  until?: number
  open?: boolean
}

const DAY = 86_400
/** from so many seconds before, the start is announced as near */
const NEAR = 600

/** Where a product's daily window stands at a time (ms). `daily` tells when it opens each day, where it does. */
export function timeTrade(
  { starttime, endtime }: Pick<PrestoreProduct, 'starttime' | 'endtime'>,
  daily: string,
  time: number,
): WindowState {
  const now = Math.floor(time / 1000)
  const [start, end] = [starttime?.timestamp ?? 0, endtime?.timestamp ?? 0]
  if (now < start) return { text: daily && now < start - NEAR ? `每天${daily}：` : '开始倒计时：', until: start }
  if (start && now < end) return { text: '秒杀截止倒计时：', until: end, open: true }
  if (!daily) return { text: '本商品促销结束' }
  return { text: `每天${daily}`, until: start ? start + Math.ceil((now - start) / DAY) * DAY : undefined }
}
