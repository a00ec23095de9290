import type { TimeValue } from '@/types/account/user'

/** A point in time as records carry it: the whole record, or its Unix seconds. */
export type Time = TimeValue | number | string | null | undefined

const two = (value: number) => String(value).padStart(2, '0')

/**
 * A moment in the device's local time. A run of a letter stands for a part of it: y year, M month, d day, h hour
 * (0 to 23), m minute, s second, q quarter; a single letter gives the plain number, a longer run two digits, "S" the
 * milliseconds. Only the first run of each letter counts.
 */
export function formatDate(date: Date, pattern: string): string {
  const parts: [run: RegExp, value: number][] = [
    [/M+/, date.getMonth() + 1],
    [/d+/, date.getDate()],
    [/h+/, date.getHours()],
    [/m+/, date.getMinutes()],
    [/s+/, date.getSeconds()],
    [/q+/, Math.floor(date.getMonth() / 3) + 1],
  ]
  const year = pattern.replace(/y+/, (run) => String(date.getFullYear()).slice(-run.length))
  return parts
    .reduce((text, [run, value]) => text.replace(run, (found) => (found.length > 1 ? two(value) : String(value))), year)
    .replace('S', String(date.getMilliseconds()))
}

/** Unix seconds; 0 for what is no time. */
function secondsOf(time: Time): number {
  const seconds = Number(typeof time === 'object' ? time?.timestamp : time)
  return Number.isFinite(seconds) ? seconds : 0
}

/** A server time as text; "" for none. */
export function $formatStamp(time: Time, pattern = 'yyyy-MM-dd hh:mm:ss'): string {
  const seconds = secondsOf(time)
  return seconds ? formatDate(new Date(seconds * 1000), pattern) : ''
}

export const $sFormatStamp = (time: Time): string => $formatStamp(time, 'MM-dd hh:mm')

const AGES: [seconds: number, unit: string][] = [
  [360 * 86_400, '年前'],
  [30 * 86_400, '月前'],
  [86_400, '天前'],
  [3600, '小时前'],
  [60, '分钟前'],
]

/** How long ago something was, in its largest unit: "3 天前". */
export function $friendlyDate(time: Time): string {
  const moment = secondsOf(time)
  if (!moment) return ''
  // a server whose clock is ahead has just sent it
  const age = Math.max(1, Math.floor(Date.now() / 1000 - moment))
  const [seconds, unit] = AGES.find(([least]) => age >= least) ?? [1, '秒前']
  return `${Math.floor(age / seconds)} ${unit}`
}

const start = new Date()

/** The day on which the app was started. */
export const $nowDate = formatDate(start, 'yyyy-MM-dd')
export const $nowDateTime = formatDate(start, 'yyyy-MM-dd hh:mm:ss')
