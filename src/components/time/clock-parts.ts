/** Hours, minutes and seconds of a span of ms, of at least two digits each. `withinDay` leaves whole days out. */
export function clockParts(ms: number, withinDay = false): string[] {
  const seconds = Math.max(0, Math.floor(ms / 1000) || 0)
  const hours = Math.floor(seconds / 3600)
  return [withinDay ? hours % 24 : hours, Math.floor(seconds / 60) % 60, seconds % 60].map((part) => String(part).padStart(2, '0'))
}
