import { computed, type ComputedRef } from 'vue'
import { useNow } from '@/components/time/now'
import type { TradingWindow } from '@/types/home/home'

export interface Countdown {
  label: string
  /** Unix seconds */
  until: number
}

/** the opening is announced this long before, ms */
const ANNOUNCED = 300_000

/** The opening of the market, or its closing, as what is counted down to; nothing long before and after. */
export function tradingCountdown(trade: TradingWindow | null | undefined, now: number): Countdown | undefined {
  if (!trade) return
  const toStart = trade.startstamp * 1000 - now
  if (toStart >= 0 && toStart <= ANNOUNCED) return { label: '开市倒计时 ', until: trade.startstamp }
  if (toStart < 0 && trade.endstamp * 1000 > now) return { label: '休市倒计时 ', until: trade.endstamp }
}

/** The same as time goes by; it changes only when something else is counted down to. */
export function useTradingCountdown(trade: () => TradingWindow | null | undefined): ComputedRef<Countdown | undefined> {
  const now = useNow()
  return computed((last) => {
    const next = tradingCountdown(trade(), now.value)
    return next?.until === last?.until && next?.label === last?.label ? last : next
  })
}
