/*
 * Turns an end stamp in seconds and a clock in milliseconds into whole seconds, then those into a
 * text or a last-day check.
 */
import type { TimeValue } from '@/types/account/user'

const DAY = 86_400
const HOUR = 3600
const MINUTE = 60

/** Whole seconds until a moment; nothing without one. */
export function secondsUntil(end: TimeValue | null | undefined, now: number): number | undefined {
  // A missing end gives NaN and a stamp of 0 stays 0; both count as no moment.
  const at = Number(end?.timestamp)
  return at ? Math.floor(at - now / 1000) : undefined
}

/** "1天1小时", "24小时0分", "60秒": the two largest units. */
export function remainingText(seconds: number): string {
  const whole = (unit: number, rest = seconds) => Math.floor(rest / unit)
  // Strictly more than a day, so 86400 itself reads 24小时0分.
  if (seconds > DAY) return `${whole(DAY)}天${whole(HOUR, seconds % DAY)}小时`
  if (seconds > HOUR) return `${whole(HOUR)}小时${whole(MINUTE, seconds % HOUR)}分`
  if (seconds > MINUTE) return `${whole(MINUTE)}分${seconds % MINUTE}秒`
  return seconds > 0 ? `${seconds}秒` : '已过期'
}

export const expiresSoon = (seconds: number): boolean => seconds <= DAY
