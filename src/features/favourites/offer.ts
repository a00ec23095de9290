/*
 * Gives a listed product's card its price text and the classes of its buy button.
 */
import { bulkTiers, type PriceField } from '@/features/product/tiers'
import { formatMoney, subtractMoney } from '@/services/format/money'
import type { ListedProduct } from '@/types/favourites/lists.api'

/**
 * The reduction goes off before formatting: 10 with a reduce of 2 shows 8.
 */
export const shownPrice = (product: ListedProduct, field: PriceField): string =>
  formatMoney(subtractMoney(product[field], product.curbulk?.reduce))

/** The buy button is red where more costs less. */
export const buyLook = (product: ListedProduct): string =>
  bulkTiers(product).length ? '!border-price !bg-price text-white' : '!border-brand text-brand-dark'
