import type { ItemType, Product } from './product'
import type { Review } from './review.api'

/** A product with everything that its own page tells. */
export interface ProductDetail extends Product {
  sales?: number
  /** false once it was taken off the market */
  is_saling?: boolean
  /** the latest ones */
  comments?: Review[] | null
  /** which reviews are shown */
  koubeidesc?: string
  /** the quantity discount that counts now */
  curbulk?: { reduce: number } | null
  /** kg a bundle */
  weight?: number | string
  maintain?: { detail?: string } | null
  deliveryInstructions?: { intro?: string; detail?: string } | null
  suppliericon?: string
  supplier_warehouse_id?: number
  /** the user's favourite, as this page marks it */
  iscollection?: boolean
}

declare module '../contract' {
  interface ApiContract {
    'mall/getProductdetail': Call<{ pid: number | string; itemtype: ItemType | (string & {}) }, ProductDetail>
  }
}
