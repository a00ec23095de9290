import type { Attribute, AttributeName, CartRow, Product, Supplier } from '../product/product'

/** A tab above the purchase list: a sub-station, "qjd" for the supplies mall or "frequent" for frequent products. */
export interface StationTab {
  wh: { id: number | string; name: string }
  ci?: { count?: number } | null
}

export interface CartProduct extends Product {
  /** on sale */
  is_saling?: boolean
  /** kg per bundle */
  weight?: number
  supplier_id?: number
}

export interface CartLine extends Omit<CartRow, 'quantity' | 'product'> {
  /** bundles; the typed text while the buyer types */
  quantity?: number | string
  /** price before reduction */
  rawprice?: number
  /** a favourite of the buyer */
  is_collected?: boolean
  product: CartProduct
}

interface StoredProduct {
  name: string
  images?: string
  weight?: number
}

/** Goods paid for earlier, of which some bundles come back with the next order at their supplier. */
export interface GroupProrder {
  id: number
  prestoreproduct?: StoredProduct | null
  color_text?: string
  /** bundles prepaid */
  pretotalquantity?: number
  /** bundles that come with this order */
  backcount?: number
  /** bundles that have come so far */
  havebackcount?: number
  /** what has to be bought at the supplier for it: an amount, or bundles */
  genre?: 'money' | 'number'
  needpaymoney?: number
  needpaystock?: number
}

/** Goods that join an order once it reaches an amount: prepaid ones, or a special offer. */
export interface PlatformProrder {
  id: number
  itemtype: 'system' | 'give'
  title?: string
  product?: StoredProduct | null
  attribute?: Partial<Record<AttributeName, Attribute>> | null
  backcount?: number
  pretotalquantity?: number
  havebackcount?: number
  needpaymoney?: number
  /** price of the whole offer */
  sellprice?: number
}

export interface CartSupplier extends Supplier {
  /** open for trade; false while it rests */
  supliertrade?: boolean
  /** label of an hourly delivery */
  hourname?: string
  /** what its chosen lines cost: coupons are measured against it */
  shopmoney?: number
}

/** What a buyer wants of one supplier. */
export interface CartGroup {
  supplier: CartSupplier
  items: CartLine[]
  prorders: GroupProrder[]
  /** coupons and red packets of the buyer for this supplier */
  uccount?: number
  /** coupons of the supplier still to collect */
  coucount?: number
  coupon?: unknown
}

/** From `quantity` bundles on, a coupon for the next day. */
export interface NextDayRule {
  quantity: number
  promotionvalue: number
}

/** A light order costs a fee. */
export interface ShortFreight {
  shortfee?: number
  /** kg */
  minweight?: number
}

export interface CartData {
  warehouses?: StationTab[] | null
  whid?: number | string
  cartgroups?: CartGroup[] | null
  prorderssystem?: PlatformProrder[] | null
  zdata?: ShortFreight | null
  zoneremark?: string
  showzoneremark?: boolean
  acrule?: { couponsetjson?: NextDayRule[] | null } | null
}

/** The products of a passed settle check as parallel lists. Stored as "checkShopCarts" for the confirmation page. */
export type SettleItems = Record<
  | `product_${'ids' | 'names' | 'colors' | 'levels' | 'places' | 'lengths' | 'maturitys' | 'prices' | 'quantitys'}`
  | 'products_weights'
  | `pproduct_${'ids' | 'names'}`
  | `supplier_${'ids' | 'names'}`,
  unknown[]
>

export interface SettleCheck {
  /** lines that the server adds for goods paid for earlier */
  prciids?: number[] | null
  /** delivered by the hour */
  ishour?: boolean
  /** of the collective-purchase station */
  iscollect?: boolean
  /** sub-station of the order */
  whid?: number | string
  pitems?: SettleItems
  /** the checked lines */
  ids?: number[]
  warehouse?: { id: number }
}
