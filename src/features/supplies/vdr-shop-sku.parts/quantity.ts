import { asList } from '@/services/format/list'
import { subtractMoney } from '@/services/format/money'
import { $parseInt } from '@/services/format/number'
import type { BulkTier } from '@/types/product/product'
import type { ShopProduct, SkuRow } from '@/types/supplies/shop-product'

export const leastOf = ({ minquantity }: ShopProduct): number => Math.max(0, $parseInt(minquantity))
const mostOf = ({ maxquantity }: ShopProduct): number => Math.max(0, $parseInt(maxquantity))

export const limitText = (product: ShopProduct): string => `限购${mostOf(product)}件`

/** The largest tier that a quantity reaches. */
export const tierAt = (product: ShopProduct, quantity: number): BulkTier | undefined =>
  product.bulkable
    ? asList(product.bulkset)
        .filter((tier) => $parseInt(tier.quantity) <= quantity)
        .reduce<BulkTier | undefined>(
          (largest, tier) => (largest && $parseInt(largest.quantity) >= $parseInt(tier.quantity) ? largest : tier),
          undefined,
        )
    : undefined

export const priceAt = (product: ShopProduct, price: number, quantity: number): number =>
  subtractMoney(price, tierAt(product, quantity)?.reduce)

/** A quantity, and why it is not the one that was asked for. */
type Answer = [quantity: number, why?: string]

/** The most that can be bought of what is in stock, and what to say to who wants more. */
export function mostAt(product: ShopProduct, stock: number): [most: number, why: string] {
  const limit = mostOf(product)
  return limit && limit < stock ? [limit, limitText(product)] : [stock, '库存不足']
}

export function less(product: ShopProduct, quantity: number): Answer {
  return quantity > leastOf(product) && quantity > 0 ? [quantity - 1] : [quantity, '不能低于起订量']
}

export function more(product: ShopProduct, quantity: number, stock: number): Answer {
  const limit = mostOf(product)
  if (limit && quantity >= limit) return [quantity, limitText(product)]
  return quantity < stock ? [quantity + 1] : [quantity, '库存不足']
}

/** In a list of variants a quantity begins at the least that is sold, and ends there at nothing. */
export function lessOfRow(product: ShopProduct, quantity: number): number {
  const least = leastOf(product)
  if (quantity > least) return quantity - 1
  return quantity === least ? 0 : quantity
}

export function moreOfRow(product: ShopProduct, quantity: number, { stock }: SkuRow): Answer {
  const limit = mostOf(product)
  if (limit && quantity >= limit) return [quantity, limitText(product)]
  const least = Math.max(1, leastOf(product))
  if (!quantity && stock > 0) return [least]
  return quantity >= stock ? [quantity, '库存不足'] : [quantity + 1]
}

export function typedForRow(product: ShopProduct, typed: number, { stock }: SkuRow): number {
  const limit = mostOf(product)
  if (limit && typed >= limit) return Math.min(limit, stock)
  if (typed && typed < leastOf(product)) return leastOf(product)
  return Math.min(typed, stock)
}
