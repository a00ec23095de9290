import type { Product } from '@/types/product/product'
import { bulkTiers, freeFillTiers } from './tiers'

export interface ProductTag {
  text: string
  color: string
}

interface TagChoice {
  sellerBrands?: boolean
  promotions?: boolean
  /** one colour for all tags without one of their own */
  otherColor?: string
}

const COLORS: Record<string, string> = { 快: '#F20303', 基地: '#f8a000', 质: '#10BC56', 每日特价: 'orangered', 促销商品: 'darkorchid' }
const OTHER_COLORS = ['#f8a000', '#10BC56', '#20cc56', '#ff7214', 'orangered', 'darkorchid', '#fe7f68', '#ffa500']

/** Any colour will do for a tag without one of its own, as long as it is always the same. */
function colorOf(text: string, other?: string): string {
  const sum = [...text].reduce((total, letter) => total + letter.charCodeAt(0), 0)
  return Object.hasOwn(COLORS, text) ? COLORS[text]! : (other ?? OTHER_COLORS[sum % OTHER_COLORS.length]!)
}

const namesIn = (brands: string | undefined): string[] =>
  String(brands ?? '')
    .split(',')
    .map((part) => part.trim().replace(/^\[|\]$/g, ''))

/** What speaks for a product and its seller, and the promotions that it takes part in. */
export function tagsOf(product: Product, { sellerBrands = true, promotions = true, otherColor }: TagChoice = {}): ProductTag[] {
  const { supplier } = product
  const [gift] = freeFillTiers(product)
  const texts = [
    ...namesIn(product.productbrands),
    ...(sellerBrands ? namesIn(supplier?.brands) : []),
    supplier?.is_flag_fast && '快',
    supplier?.is_flag_quality && '质',
    promotions && gift && `满${gift.quantity}赠${gift.freequantity}`,
    promotions && bulkTiers(product).length > 0 && '满减',
  ]
  return [...new Set(texts)].filter((text): text is string => !!text).map((text) => ({ text, color: colorOf(text, otherColor) }))
}
