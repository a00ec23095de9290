import type { TimeValue } from '../account/user'
import type { Attribute, AttributeName } from '../product/product'

/** Paid in advance and received a few bundles at a time, or reserved of a harvest to come. */
export type AdvanceMode = 'prestore' | 'presell'

type Attributes = Partial<Record<AttributeName, Attribute>> | null

interface Seller {
  id: number
  showname?: string
  warehouse?: { name?: string } | null
}

export interface AdvanceProduct {
  id: number
  name: string
  images?: string
  intro?: string
  supplier?: Seller | null
  attribute?: Attributes
  /** bundles left */
  stock?: number
  /** bundles of one order; 0 or absent: no limit */
  minquantity?: number
  maxquantity?: number
  /** bundles ordered so far, by how many buyers, and the pictures of some */
  order?: { count?: number; buyer?: number; images?: string[] | null } | null
}

/** What an order at the supplier has to reach for stored bundles to come with it: an amount, or bundles. */
export interface ReturnCondition {
  genre?: 'money' | 'number' | (string & {})
  needpaymoney?: number
  needpaystock?: number
  /** bundles that come with each such order */
  backcount?: number
}

export interface PrestoreProduct extends AdvanceProduct, ReturnCondition {
  /** the listed product that it sells */
  product?: { id: number } | null
  /** bracketed names joined by "," */
  prestorebrands?: string
  price: number
  /** what a bundle costs on the market now */
  getporductprice?: number
  /** today's window */
  starttime?: TimeValue | null
  endtime?: TimeValue | null
}

/** A day for which a harvest can be reserved. */
export interface PresellDate {
  /** "2026-03-05" */
  date: string
  level?: string
  length?: string
  /** yuan a bundle, without the product's `addprice` */
  price: number
  stock?: number
  sales?: number
}

export interface PresellProduct extends AdvanceProduct {
  /** kg */
  weight?: number | string
  prebrands?: string
  presellpricerange?: string
  sales?: number
  /** yuan on top of each date's price */
  addprice?: number
  dateset?: PresellDate[] | null
  /** above 0 for a buyer who is one */
  vip?: number
  /** service fee in per cent of the flower money */
  buyerrate?: number
}

/** One buyer in the chain of those who have ordered a product. */
export interface ChainRow {
  image?: string
  /** member code */
  code?: string
  /** bundles */
  number?: number
  created?: TimeValue | null
}

interface AdvanceOrder {
  id: number
  ordernum: string
  status_text?: string
  supplier?: Seller | null
}

export interface PrestoreOrder extends AdvanceOrder, ReturnCondition {
  created?: TimeValue | null
  remark?: string
  product?: { name: string; images?: string; attribute?: Attributes } | null
  prestoreproduct?: { intro?: string } | null
  /** bundles stored, and returned so far */
  pretotalquantity?: number
  havebackcount?: number
  buyerlimitecount?: number
  /** "system": purchases on the whole platform count */
  itemtype?: string
  /** yuan for the whole batch */
  sellprice?: number
}

export interface PresellOrder extends AdvanceOrder {
  presellproduct?: { name: string; images?: string } | null
  attribute?: Attributes
  /** of the delivery */
  date?: TimeValue | null
  /** yuan a bundle, `addprice` included */
  price: number
  addprice?: number
  quantity: number
  /** flower money, `addtotal` included */
  totalprice: number
  addtotal?: number
  /** service fee */
  buyercomm?: number
  transfee?: number
  finalprice: number
  finalpaid?: boolean
  delivered?: boolean
  canceled?: boolean
  finished?: boolean
  cancancelPresellOrder?: boolean
}
