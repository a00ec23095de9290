import type { Product } from '../product/product'

export const PRODUCT_STATUS = { locked: -1, off: 0, on: 10 } as const

/** A product as its seller sees it. */
export interface SupplierProduct extends Product {
  status?: number
  sales?: number
  /** its attributes, separated by blanks */
  attr_text?: string
  /** names it in the seller's back office */
  code?: string
}
