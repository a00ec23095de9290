/*
 * Formats the dates of coupons for display; a missing date becomes an empty text in the dotted
 * forms.
 */
import { $formatStamp } from '@/services/format/time'
import type { TimeValue } from '@/types/account/user'

/** "2026-01-31" → "2026.01.31" */
export const dottedDate = (day: TimeValue | null | undefined): string => String(day?.date ?? '').replaceAll('-', '.')

/**
 * With no end the text stops after the hyphen, as in "有效期: 2026.01.31-".
 */
export const periodOf = ({ start, end }: { start?: TimeValue | null; end?: TimeValue | null }): string =>
  `有效期: ${dottedDate(start)}-${dottedDate(end)}`

export const longTime = (time: TimeValue | null | undefined): string => $formatStamp(time, 'yyyy年MM月dd日 hh:mm:ss')
