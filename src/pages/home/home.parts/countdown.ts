import type { TradingWindow } from '@/types/home/home'

export interface Countdown {
  label: string
  /** hours, minutes and seconds, two digits each */
  parts: string[]
}

/** the opening is announced this long before, ms */
const ANNOUNCED = 300_000
const NONE: Countdown = { label: '', parts: [] }

/** How long until the market opens, or closes; nothing long before and after. */
export function tradingCountdown(trade: TradingWindow | null | undefined, now: number): Countdown {
  if (!trade) return NONE
  const toStart = trade.startstamp * 1000 - now
  const toEnd = trade.endstamp * 1000 - now
  if (toStart >= 0 && toStart <= ANNOUNCED) return { label: '开市倒计时 ', parts: leftTimer(toStart) }
  if (toStart < 0 && toEnd > 0) return { label: '休市倒计时 ', parts: leftTimer(toEnd) }
  return NONE
}

/** Whole days are left out. */
function leftTimer(ms: number): string[] {
  const seconds = Math.floor(ms / 1000)
  return [Math.floor(seconds / 3600) % 24, Math.floor(seconds / 60) % 60, seconds % 60].map((part) => String(part).padStart(2, '0'))
}
