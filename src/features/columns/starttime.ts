import type { TimeValue } from '@/types/account/user'

const twoDigits = (value: number) => String(value).padStart(2, '0')

/** How long ago a trader began, in years, months and days of the calendar: "1年 02月 03天 ". */
export function starttime(start: Pick<TimeValue, 'date'> | null | undefined, today = new Date()): string {
  const [year, month, day] = String(start?.date ?? '')
    .split(/\D+/)
    .map(Number)
  if (!year || !month || !day) return ''
  const dayNow = today.getDate()
  const lengthOfMonth = new Date(year, month, 0).getDate()
  const borrowsMonth = dayNow < day
  const days = dayNow - day + (borrowsMonth ? lengthOfMonth : 0)
  const monthNow = today.getMonth() + 1 - Number(borrowsMonth)
  const borrowsYear = monthNow < month
  const months = monthNow - month + (borrowsYear ? 12 : 0)
  const years = today.getFullYear() - year - Number(borrowsYear)
  // a date that is still to come
  if (years < 0) return ''
  if (years) return `${years}年 ${twoDigits(months)}月 ${twoDigits(days)}天 `
  if (months) return `${months}月 ${twoDigits(days)}天 `
  return days ? `${days}天 ` : ''
}
