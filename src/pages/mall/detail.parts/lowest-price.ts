import { asList } from '@/services/format/list'
import { multiplyMoney, subtractMoney } from '@/services/format/money'
import type { Product } from '@/types/product/product'

/** What a VIP pays for a bundle when buying enough for the largest tiers; 0 when there are none. */
export function lowestPrice({ price, bulkable, bulk, freefillable, freefill }: Product): number {
  const discount = asList(bulk).at(-1)
  const gift = asList(freefill).at(-1)
  if ((!bulkable && !freefillable) || (bulkable && !discount) || (freefillable && !gift)) return 0
  const reduced = subtractMoney(price, bulkable ? discount!.reduce : 0)
  if (!freefillable) return reduced

  const paid = Number(gift!.quantity)
  const share = paid / (paid + Number(gift!.freequantity))
  const withBoth = multiplyMoney(reduced, share)
  if (!bulkable || Number(discount!.quantity) < paid) return withBoth
  return Math.min(withBoth, multiplyMoney(price, share))
}
