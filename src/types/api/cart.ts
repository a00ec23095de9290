import type { ItemType } from '../product'

/** Puts a product on the purchase list; the names describe it for the statistics. */
export interface CartAddRequest {
  product_id: number
  quantity: number
  itemtype: ItemType | number
  /** adds to the row's quantity instead of taking its place */
  autoadd?: boolean
  /** where the product was found */
  productsource?: string
  [description: `product_${string}` | `pproduct_${string}` | `supplier_${string}`]: unknown
  price?: number
}

export interface CartInfo {
  /** rows */
  count: number
  /** bundles */
  quantity: number
}

declare module './contract' {
  interface ApiContract {
    'user/addShopCart': Call<CartAddRequest, { item?: { id: number; quantity: number; price: number }; cartinfo?: CartInfo }>
  }
}
