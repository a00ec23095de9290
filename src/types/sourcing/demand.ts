import type { TimeValue } from '../account/user'
import type { ReceivingAddress } from '../places/address'
import type { Attribute, AttributeName, Product } from '../product/product'

/** A flower by the ids of its attributes; 0 means not set. */
export type AttributeRecord = Record<`${AttributeName}_id`, number>

export const DEMAND_STATUS = { open: 0, confirmed: 10, finished: 1000 } as const

/** Goods that the marketplace buys on a user's behalf, and ships on one day. */
export interface DemandOrder {
  id: number
  ordernum?: string
  buyer?: { id: number; name?: string } | null
  logisticstype?: Attribute | null
  created?: TimeValue | null
  /** nothing of it has been stocked in: it may be deleted, and its header edited */
  cancelable?: boolean
  /** varieties */
  count?: number
  quantity?: number
  /** kg, estimated */
  totalweight?: number
  /** bought so far */
  sumcompletion?: number | null
  /** of the delivery */
  date?: TimeValue | null
  /** received, and waiting for the stock-in */
  sumsurtostock?: number | null
  remark?: string | null
  status: number
  status_text?: string
  /** there once the platform handles the order */
  bigorder?: object | null
  /** goods not yet in their position */
  seatcount?: number
  xpackager?: object | null
  xdeliveryman?: object | null
  address?: ReceivingAddress | null
  items?: DemandItem[] | null
}

/** What one seller supplies for a line. */
export interface PurchaseRecord {
  supplier: string
  price: number
  quantity: number
  /** still to be bought */
  pickrecord: boolean
  productid: number
}

/** One line of a demand order. */
export interface DemandItem {
  id: number
  quantity: number
  name?: string
  product?: {
    name?: string
    images?: string
    attribute?: Product['attribute'] | null
    classify?: { name: string } | null
    pproduct?: { id: number } | null
  } | null
  /** paid for a unit, on average */
  avgprice?: number
  /** stocked in */
  comtostock?: number
  /** received, and waiting for the stock-in */
  surtostock?: number
  /** expected for a unit */
  price?: number
  sumprice?: number
  avgsumprice?: number
  /** tags joined by ",", with or without brackets */
  info?: string | null
  remark?: string | null
  items?: PurchaseRecord[] | null
  /** earlier picks from sellers' stock */
  pickrecord?: { pid: number | string; quantity: number }[] | null
}

export interface StockInItem extends DemandItem {
  /** of the product into which the goods go */
  productprice: number | string
  order?: Pick<DemandOrder, 'id' | 'buyer'> | null
}

/** What the pages that add lines are told of the order, as JSON in their query. */
export interface OrderData {
  deliverydate?: string | null
  logisticid?: number | null
  /** sub-station */
  whid?: number
  id?: number | string
  /** delivery address */
  aid?: number
}

/** A variety of the catalogue. The attributes that it allows are dictionary ids joined by ",". */
export interface CatalogueProduct {
  id: number
  name: string
  firstimg?: string
  images?: string
  colors?: string
  lengths?: string
  levels?: string
  maturities?: string
  norms?: string
  colorsmap?: Attribute[] | null
  unit?: { value: string } | null
  price?: number
  /** is in stock at the sub-station */
  localstock?: boolean

  /** what its card writes on the record */
  image?: string
  colors_text?: string
  lengths_text?: string
  levels_text?: string
  norms_text?: string
}

/** The sellers' goods of one variety in one colour. */
export interface StockGroup {
  image?: string
  ctext?: string
  priceranges?: { min: number; max: number } | null
  items?: Product[] | null
}

/** A product of a buyer's international edition. */
export interface IntProduct {
  id: number
  name: string
  images?: string
  price: number
  attribute_text?: string
}
