type Numeric = number | string | null | undefined

/** Rounds a number, halves upward. What is no number counts as 0. */
export function $round(value: Numeric, decimals: number): number {
  const scale = 10 ** decimals
  return Math.round(Number(value) * scale) / scale || 0
}

/** An amount for display: one decimal when it is whole ("5.0"), else as many as it has, at most two. */
export function $m(amount: Numeric): string | number {
  const rounded = $round(amount, 2)
  return Number.isInteger(rounded) ? rounded.toFixed(1) : rounded
}

/** The whole part of an amount and, where there are any, its decimals: ["12", "5"]. */
export const $splitPrice = (amount: Numeric): string[] => String($round(amount, 2)).split('.')

export const $formatFloat = (value: Numeric, decimals = 2): number => $round(value, decimals)

export const $parseInt = (value: unknown): number => parseInt(String(value), 10) || 0

export function $parseFloat(value: unknown, decimals?: number): number {
  const number = parseFloat(String(value)) || 0
  return decimals === undefined ? number : Number(number.toFixed(decimals))
}

/**
 * A number as text with that many decimals. It is rounded as it is written, not as it is held: 1.005 becomes "1.01".
 */
export function roundText(value: number, decimals = 2): string {
  const [, fraction = ''] = String(value).split('.')
  if (fraction.length <= 2 || fraction.includes('e')) return value.toFixed(decimals)
  return (Math.round(Number(`${value}e${decimals}`)) / 10 ** decimals).toFixed(decimals)
}

/** Cuts a number down to 1 to 6 decimals. */
export function truncate(value: number, decimals: number): number {
  if (!(decimals >= 1 && decimals <= 6)) return value
  const scale = 10 ** decimals
  return Math.floor(value * scale) / scale
}

export function $getDistance(kilometres: Numeric): string {
  const distance = Number(kilometres)
  if (!distance) return ''
  return distance < 1 ? '小于1千米' : `${Math.round(distance)}千米`
}
