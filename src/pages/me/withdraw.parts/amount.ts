import { formatMoney } from '@/services/format/money'

/** A typed amount with at most two decimals, and without a point that nothing follows. */
export function normalised(text: string): string {
  const decimals = text.split('.')[1]
  if (decimals === undefined) return text
  const amount = parseFloat(text) || 0
  return decimals.length >= 2 ? formatMoney(amount) : String(amount)
}
