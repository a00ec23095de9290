import { $firstImage, $smallImage } from '@/services/config/image'
import type { DataDic } from '@/types/app/reference'

type Fields = Record<string, any>

export const $pricemodelVip = 1
export const $pricemodelWholesale = 2
export const $pricemodelNegotiate = 3

const ATTRIBUTES = ['color', 'feature', 'flaw', 'length', 'level', 'maturity', 'norm']

/** Puts the dictionary's entries in the place of the ids that an attribute record stores. */
export function $wrapAttribute<T extends Fields>(attribute: T, datadic: DataDic): T {
  const fields: Fields = attribute
  for (const name of ATTRIBUTES) {
    const id = fields[`${name}_id`]
    const entries = datadic[`${name}_map`]
    if (id && entries) fields[name] = entries[id]
  }
  return attribute
}

/** Completes a product record for display: attributes, category, picture and status. */
export function $wrapProduct<T extends Fields>(product: T, datadic: DataDic, categories: { map: Record<number, unknown> }): T {
  const fields: Fields = product
  const { attribute, pproduct } = product
  if (attribute) $wrapAttribute(attribute, datadic)
  if (pproduct?.classify_id) pproduct.classify = categories.map[pproduct.classify_id]
  const image = $firstImage(product.images || pproduct?.images)
  if (image) Object.assign(fields, { image, smallImage: $smallImage(image) })
  fields.status ||= 0
  return product
}

/** The price of the last tier that the quantity reaches; 0 below the first. */
export function $getWhlPrice(quantity: number, tiers: { quantity: number; price: number }[]): number {
  const beyond = tiers.findIndex((tier) => tier.quantity > quantity)
  return tiers.slice(0, beyond < 0 ? undefined : beyond).at(-1)?.price ?? 0
}
