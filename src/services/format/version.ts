/** Compares dotted versions by number: 1, -1 or 0; a missing piece counts 0. */
export function $compareVersion(a: string, b: string): 1 | -1 | 0 {
  const left = a.split('.').map(number)
  const right = b.split('.').map(number)
  for (let i = 0; i < Math.max(left.length, right.length); i++) {
    const difference = (left[i] ?? 0) - (right[i] ?? 0)
    if (difference) return difference > 0 ? 1 : -1
  }
  return 0
}

const number = (text: string) => parseInt(text, 10) || 0
