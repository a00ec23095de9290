import type { ProxyOrderChoices } from '../confirm/confirm.api'
import type { ItemType } from '../product/product'
import type { CartData, SettleCheck } from './cart'

/** Puts a product on the purchase list; the names describe it for the statistics. */
export interface CartAddRequest {
  product_id: number
  /** none takes the row off */
  quantity: number | null
  itemtype?: ItemType | number
  /** adds to the row's quantity instead of taking its place */
  autoadd?: boolean
  /** where the product was found */
  productsource?: string
  [description: `product_${string}` | `pproduct_${string}` | `supplier_${string}`]: unknown
  price?: number
  /** the product's price, as the purchase list names it */
  pricce?: number
}

export interface CartInfo {
  /** rows */
  count: number
  /** bundles */
  quantity: number
}

/** Rows of the purchase list, and goods paid for earlier that are to come with them: ids, joined by ",". */
interface ChosenRows {
  whid?: number | string | null
  cartids: string
  prids?: string | null
  /** names the collective-purchase station */
  zrid?: 'collects'
}

declare module '../contract' {
  interface ApiContract {
    'user/addShopCart': Call<CartAddRequest, { item?: { id: number; quantity: number; price: number }; cartinfo?: CartInfo }>
    /** several products at once: a JSON list of their ids, quantities and kinds; answers the ids of the rows */
    'user/addShopCarts': Call<{ itemsjson: string }, { carids: number[] }>
    'user/delShopCart': Call<{ ids: string }, { cartinfo?: CartInfo }>
    'mall/getShopcart': Call<{ whid?: number | string | null; itemtype?: ItemType | '' }, CartData>
    /** a refusal names the row that it is about as `cid` */
    'mall/checkShopCarts': Call<ChosenRows & { needaddress?: boolean }, SettleCheck>
    /** the same two for the collective-purchase station */
    'pfm/getShopcart': Call<{ whid: string; itemtype: 'collects' }, CartData>
    'pfm/checkShopCarts': Call<ChosenRows & { needaddress?: boolean }, SettleCheck>
    /** the key under which a customer opens the prepared purchase */
    'mall/doMakeOrder': Call<ChosenRows & Partial<ProxyOrderChoices>, string>
    /** `cid` is a row, or at the cashier desk (`scanpurchase`) a product */
    'mall/setCartprice': Call<{ cid: number; price: number; scanpurchase?: boolean }, object>
  }
}
