import type { TimeValue } from '@/types/account/user'

/** "2026-01-31" → "2026.01.31" */
export const dottedDate = (day: TimeValue | null | undefined): string => String(day?.date ?? '').replaceAll('-', '.')
