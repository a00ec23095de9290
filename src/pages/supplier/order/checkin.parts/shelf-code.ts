/** Whether a shelf's code ("W1A12": hall, row, position) is that of an order's mark ("12", "12-3" or "10~15"). */
export function matchesMark(code: string, mark: string): boolean {
  const position = /W\d[a-z]+(\d+)/i.exec(code)?.[1]
  if (!position) return false
  if (mark === position || mark.startsWith(`${position}-`)) return true
  const range = /(\d+)~(\d+)/.exec(mark)
  return !!range && Number(position) >= Number(range[1]) && Number(position) <= Number(range[2])
}
