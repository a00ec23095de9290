import type { BulkTier } from '../product/product'

/** What a store of the supplies mall sells: paper, ribbons, vases … by the piece. */
export interface ShopProduct {
  id: number
  name: string
  /** addresses joined by ";" */
  images?: string
  /** yuan */
  price: number
  stock: number
  minquantity?: number
  /** 0 or absent means no limit */
  maxquantity?: number
  /** 0 off the shelf, -1 locked */
  status?: number
  bulkable?: boolean
  bulkset?: BulkTier[] | null
  shopseller?: ShopSeller | null
}

/** A flagship store, as products and orders name it. */
export interface ShopSeller {
  id: number
  name?: string
  showname?: string
  fullname?: string
  image?: string
  /** a note on its state */
  shopstate?: string
  star?: number
}

/** One variant of a supplies product: its price, stock and pictures, and its value for each attribute's key. */
export interface SkuRow {
  price: number
  stock: number
  images?: string
  [attribute: string]: unknown
}

/** What the sheet needs in which a buyer picks a variant. */
export interface ShopSkuData {
  product: ShopProduct
  sku?: SkuRow[] | null
  attr?: { key: string; name: string }[] | null
}
