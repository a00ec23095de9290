const DAY = 86_400
const HOUR = 3600
const MINUTE = 60

/** A duration in words, its largest unit first; the labels go from seconds to days. */
export function $getTimeString(seconds: number, ...labels: string[]): string {
  let rest = Math.max(0, seconds)
  const counts = [DAY, HOUR, MINUTE].map((unit) => {
    const count = rest > unit ? Math.floor(rest / unit) : 0
    rest -= count * unit
    return count
  })
  const upwards = [Math.floor(rest), ...counts.reverse()]
  let text = ''
  for (const [index, count] of upwards.entries()) {
    if (!labels[index] || (index && !upwards.slice(index).some(Boolean))) break
    text = `${count}${labels[index]}${text}`
  }
  return text
}

/** "title link" → "title" */
export const $getTitleFromUrl = (text: string): string => (text.indexOf(' ') > 0 ? text.slice(0, text.indexOf(' ')) : text)

/** "title link" → "link"; a text that is no link gives null. */
export function $getLinkFromUrl(text: string): string | null {
  const blank = text.indexOf(' ')
  if (blank > 0) return text.slice(blank).trim()
  return text.includes('://') || /^(?:\/|pages)/.test(text) ? text : null
}
