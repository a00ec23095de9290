import type { AttributeName, Attribute } from '../product/product'
import type { LiveBadge } from '../social/social'

/** From `quantity` bundles on, each costs `price` yuan. */
export interface PriceTier {
  quantity: number
  price: number
}

export interface BuyerLine {
  icon?: string
  buyername?: string
  quantity?: number
  buyerareacity?: string
}

/** Goods that many buyers take together, cheaper the more one takes, in a window of hours each day. */
export interface CollectProduct {
  id: number
  name: string
  title?: string
  intro?: string
  /** addresses joined by ";" */
  images?: string
  firstimg?: string
  /** may be the text "None" */
  video?: string
  warehouse?: { name?: string } | null
  live?: LiveBadge | null
  /** bundles at hand, of those that were offered */
  stock: number
  rawstock?: number
  minquantity?: number
  /** bundles bought so far */
  finishquantity?: number
  sellprice: number
  /** the lowest price */
  bulkpickprice?: number
  bulkset?: PriceTier[] | null
  attribute?: Partial<Record<AttributeName, Attribute>> | null
  /** kg a bundle */
  weight?: number
  tag?: string
  /** times of day */
  starttime?: string
  endtime?: string
  buyercommdisable?: boolean
  /** "[A,B]" */
  coproductbrands?: string
  collectordersdetail?: BuyerLine[] | null
  needspokesman?: boolean
}

/** One line that goes to the confirmation. */
export interface CollectItem {
  cid: number
  quantity: number
  /** yuan a bundle */
  price: string | number
  /** the endorsed product through which it is bought */
  spoid?: number
}
