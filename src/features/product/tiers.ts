import { asList } from '@/services/format/list'
import { subtractMoney } from '@/services/format/money'
import { $parseInt } from '@/services/format/number'
import type { BulkTier, FreeFillTier, Product } from '@/types/product/product'

/** The quantity discounts that a product really has. */
export const bulkTiers = (product: Product): BulkTier[] => (product.bulkable ? asList(product.bulk) : [])

export const freeFillTiers = (product: Product): FreeFillTier[] => (product.freefillable ? asList(product.freefill) : [])

export const hasTiers = (product: Product): boolean => bulkTiers(product).length > 0 || freeFillTiers(product).length > 0

export const isReached = (tier: { quantity: number }, quantity: unknown): boolean => $parseInt(tier.quantity) <= $parseInt(quantity)

/** The tier that counts at a quantity: the last one reached, in the order in which they are listed. */
export const reachedTier = <T extends { quantity: number }>(tiers: T[], quantity: unknown): T | undefined =>
  tiers.filter((tier) => isReached(tier, quantity)).at(-1)

export type PriceField = 'price' | 'nprice'

/** What a bundle costs when so many are bought, with VIP (`price`) or without (`nprice`). */
export const priceAt = (product: Product, field: PriceField, quantity: unknown): number =>
  subtractMoney(product[field], reachedTier(bulkTiers(product), quantity)?.reduce)

/** The lowest price of a bundle that the stock allows: lists show it. */
export const listedPrice = (product: Product, field: PriceField): number => priceAt(product, field, product.stock)
