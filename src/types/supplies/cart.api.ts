import type { ReceivingAddress } from '../places/address'
import type { StationTab } from '../purchase-list/cart'
import type { ShopProduct, ShopSeller, SkuRow } from './shop-product'

/** `status` of a product that can be bought */
export const ON_SALE = 10

export interface ShopCartItem {
  id: number
  product: ShopProduct
  skudata?: SkuRow | null
  quantity: number
  /** yuan a piece */
  price: number
  finalattr?: { name: string; value: string }[] | null
}

interface StoreCoupons {
  /** coupons of the store that the user holds */
  uccount?: number
  /** coupons that the store offers */
  coucount?: number
}

/** The lines of one store. */
export interface ShopCartGroup extends StoreCoupons {
  id: number
  name: string
  /** the store sells at 0 only */
  status: number
  shopstate?: string
  /** hides the hint at coupons to collect */
  coupon?: unknown
  items: ShopCartItem[]
}

export interface ShopConfirmGroup extends StoreCoupons {
  shopseller: ShopSeller
  items?: ShopCartItem[] | null
  logistics_type?: { lid: number; name: string }[] | null
  /** yuan for the goods */
  sumprice: number
  /** kg */
  weight?: number
}

export interface ChosenShopCoupon {
  id: number
  promotionvalue: number
  minconsume?: number
}

/** One store's part of a checkout. */
export interface ShopOrderDraft extends Pick<ReceivingAddress, 'receiver' | 'telphone' | 'areanames' | 'address'> {
  /** of the store */
  id: number
  price: number
  remark: string
  cartids: string
  ltypeid: number | ''
  coupon?: ChosenShopCoupon
}

declare module '../contract' {
  interface ApiContract {
    'shop/getShopcart': Call<object, { cartgroups?: ShopCartGroup[] | null; warehourses?: StationTab[] | null }>
    /** puts a product on the cart; `sku` is its variant as JSON text; `autoadd` adds the quantity to what is there */
    'shop/addShopCart': Call<
      { product_id: number; sku: string | null; price: number; quantity: number; autoadd: boolean; cartinfo?: true; itemtype?: 0 },
      { item?: Pick<ShopCartItem, 'id' | 'quantity' | 'price'> | null }
    >
    /** several variants at once, as the JSON text of a list of { product_id, quantity, sku } */
    'shop/addShopCarts': Call<{ itemsjson: string }, { items?: { id: number }[] | null }>
    'shop/delShopCart': Call<{ ids: number | number[] }, { ids?: number[] | null }>
    'shop/getConfirmCart': Call<
      { cartids: string; addressid: number | null },
      { address?: ReceivingAddress | null; items?: ShopConfirmGroup[] | null }
    >
    'shop/computerLogisticsCost': Call<{ cartids: string; ltypeid: number | ''; areanames_text?: string }, { lfee: number }>
    /** `supdata` is the JSON text of a list of JSON texts, each of a `ShopOrderDraft` */
    'shop/createOrderByShopCarts': Call<{ supdata: string; address_id?: number }, { finalprice: number; orderids?: number[] }>
  }
}
