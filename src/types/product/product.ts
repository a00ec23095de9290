import type { TimeValue } from '../account/user'
import type { SocialPost } from '../social/social'

/** One of the flower's properties: the id from the data dictionary and its text. */
export interface Attribute {
  id: number
  value: string
}

/** From `quantity` bundles on, each costs `reduce` yuan less. */
export interface BulkTier {
  quantity: number
  reduce: number
}

/** From `quantity` bundles on, `freequantity` more come free. */
export interface FreeFillTier {
  quantity: number
  freequantity: number
}

export interface Supplier {
  id: number
  name: string
  showname?: string
  icon?: string
  /** bracketed names joined by "," */
  brands?: string
  flag?: string
  /** delivers by the hour */
  hours?: boolean
  age?: string
  /** per cent; 0 or absent means none yet */
  satisfaction?: number
  is_new?: boolean
  invoice?: boolean
  is_flag_fast?: boolean
  is_flag_quality?: boolean
  goodrate?: number
  goodcount?: number
  regions?: string
}

export type AttributeName = 'color' | 'level' | 'norm' | 'length' | 'maturity' | 'flaw' | 'feature'

/** What a supplier sells: one variety in one quality, by the bundle. */
export interface Product {
  id: number
  name: string
  subname?: string
  brand?: string
  /** the variety */
  pproduct_id: number
  pproduct_name: string
  /** addresses joined by ";", the first is the cover */
  images?: string
  /** the cover alone, where a list sends it */
  firstimg?: string
  /** pictures that tell the price themselves */
  posters?: string | string[] | null
  video?: string
  live?: { id: number; image?: string; path?: string; status?: number } | null
  /** a post of the feed in lists, all posts on the product's own page */
  social_info?: { id: number; image?: string } | SocialPost[] | null
  /** VIP price, yuan */
  price: number
  /** price without VIP */
  nprice: number
  /** bundles at hand */
  stock: number
  /** bundles first listed */
  total?: number
  /** 0 or absent means 1 */
  minquantity?: number
  /** 0 or absent means no limit */
  maxquantity?: number
  totalsales?: number
  sales?: number
  /** what a video that sells it earns: yuan a bundle, or a share as "5%" */
  supproductreward?: string
  /** how many have bought lately, and the pictures of some of them */
  hotsaleinfo?: { count?: number; icon?: string[] | null } | null
  place?: string
  area_text?: string
  info?: string
  attribute?: Partial<Record<AttributeName, Attribute>>
  bulkable?: boolean
  bulk?: BulkTier[]
  freefillable?: boolean
  freefill?: FreeFillTier[]
  productbrands?: string
  supplier?: Supplier
  supplier_warehouse_text?: string
  classifyid?: number
  updated?: TimeValue
  showordering?: boolean
  rpordering?: string
  iscollected?: boolean
  /** in the user's own trader column */
  collectrec?: boolean
  /** code of a kind of `ITEM_TYPES` */
  itemtype?: number

  /** what the client writes on the record: the quantity being picked … */
  quantity?: number | string
  /** … where the product was found, as "reccolumn:5" … */
  productsource?: string
  /** … "normal" when a list asks its page to open the pick-product sheet … */
  buyType?: string
  /** … whether a list shows origin and description … */
  showDetail?: boolean
  /** … and whether it is picked in a list with check boxes. */
  _checked?: boolean
}

/** A product at its flash-sale price, which holds `addprice` when it is handed to the pick-product sheet. */
export interface FlashSale extends Product {
  /** the listed product that it sells */
  product?: { id: number }
  seller?: { id: number; name: string }
  warehouse?: Warehouse
  addprice?: number
}

/** A sub-station of the marketplace. */
export interface Warehouse {
  id: number
  name: string
}

/** Kinds of purchase-list rows: calls name them, records carry the code. */
export const ITEM_TYPES = {
  normal: 0,
  seckill: 40000,
  collects: 60000,
  wxvideo: 120000,
  hours: 170000,
} as const

export type ItemType = keyof typeof ITEM_TYPES

/** A line of the purchase list. */
export interface CartRow {
  id: number
  product_id: number
  itemtype: number
  quantity: number
  price: number
  product: Product
}
