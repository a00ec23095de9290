import type { TimeValue } from '../account/user'
import type { ReceivingAddress } from '../places/address'
import type { AttributeName, Supplier } from '../product/product'

/** What a buyer claims for a line of an order. */
export interface AftersalesClaim {
  describe?: string
  /** stems or bundles, as the claim form asks for them */
  quantity?: number | string
  /** the solution that the buyer asks for */
  expect?: string
  images?: string[]
  video?: string
  /** what the supplier says against it */
  appeal?: string
  /** absent while the claim is open */
  result?: string
  /** yuan paid to the buyer */
  uservalue?: number
  /** 0 while it is being handled */
  status: number
}

/** One product line of a sub-order. */
export interface OrderItem {
  id: number
  /** the product */
  pid: number
  /** code of a kind of `ITEM_TYPES`, or `PRE_STORE` */
  itemtype: number
  image?: string
  name: string
  hotproduct?: string
  /** yuan a bundle */
  price: number
  attribute?: Partial<Record<AttributeName, { value: string }>>
  discountitem?: number
  /** bundles */
  quantity: number
  reason?: string
  sumprice: number
  aftersales?: AftersalesClaim
  secaftersales?: AftersalesClaim
  /** present when the line has been commented */
  comment?: unknown
  /** present while the buyer blocks this supplier's variety */
  ishidepproduct?: unknown
}

/** A line of goods that the buyer had stored; free ones cost 0. */
export const PRE_STORE = 30000

export const ORDER_STATUS = {
  cancelled: -1,
  /** paid, not sent yet */
  paid: 0,
  /** on its way or delivered */
  sent: 10,
  finished: 1000,
} as const

/** The sub-order of one supplier. */
export interface Order {
  id: number
  ordernum: string
  supplier?: Supplier
  itemtype_text?: string
  /** see `ORDER_STATUS`; others have no consequence */
  status: number
  status_text: string
  reason?: string
  cancelable?: boolean
  /** -10 withholds the cancelling */
  cancelabletime?: number
  items: OrderItem[]
  /** varieties */
  count: number
  /** bundles */
  quantity: number
  discount?: number
  totalprice: number
  finalprice: number
  otherfee?: number
  paytype_text?: string
  xpackaged?: boolean
  sent?: boolean
  received?: boolean
  /** set once a claim exists */
  aftersales_id?: number
  commentable?: boolean
  /** the lines are unfolded; set by the client */
  showorder?: boolean
}

/** A sub-order as its own page gets it. */
export interface OrderDetail extends Order {
  created?: TimeValue
  finalpaid?: TimeValue
  receiver?: string
  addr?: Partial<ReceivingAddress> | null
  trade_text?: string
  /** who deals with claims on it */
  afxuser?: { phone?: string } | null
  aftersales?: AftersalesClaim
  secaftersales?: AftersalesClaim
  comment?: { product_star?: number; content?: string } | null
  invoice?: { id: number; status_text: string; pdfurl?: string } | null
}

export interface Shipment {
  /** "zuvwl" is the platform's own delivery in the city */
  key?: string
  id?: number
  logisticsname?: string
  /** there is a shipment once this is given */
  logisticnum?: string
}

export interface LogisticsEvent {
  time: string
  event: string
  status?: string
  phone?: string
}

export interface OrderStatRow {
  name: string
  at_text: string
  supplier_text: string
  quantity: number
  sumprice: number
  meanprice: number
}

export interface OuterOrder {
  id: number
  ordernum: string
  outerordernum: string
  finalprice: number
  status_text: string
}

/** `bigtype` of a big order that carries orders of an outside channel */
export const WITH_OUTER_ORDERS = 300

/** Everything that a buyer bought for one day at one sub-station. Lists send the upper half, the detail all of it. */
export interface BigOrder {
  id: number
  bigordernum: string
  date: TimeValue
  /** negative when cancelled, 1000 when finished */
  status: number
  payment: number
  /** what is left of the advance */
  settlement: number
  /** present when the quality inspection has written */
  feedback?: unknown
  addr?: ReceivingAddress | null
  logisticsv2?: Shipment | null
  /** bundles */
  bigorderquantity: number
  /** kg, once weighed */
  weight?: number
  can_invoice?: { can?: boolean; yikai?: boolean } | null

  orders?: Order[]
  xdelivered?: boolean
  possibleweight?: number
  bigtype?: number
  /** the storage slot */
  bigordermark?: string
  seat_ratio?: { seat: number; quantity: number } | null
  productfee?: number
  buyercomm?: number
  is_free_trans?: boolean
  shortfee?: number
  alltransportfee?: number
  packagefee?: number
  otherfee?: number
  allfee?: number
  /** rebate money deducted */
  rebordermoney?: number
  /** coupons deducted */
  usercounp_money?: number
  /** settled already; below 0 when taken back from the balance */
  presettlement?: number
  piecenum?: number
  pickupsite_text?: string
  pickupsite_address?: string
  receivermsg?: string
  remark?: string
  /** how it is sent */
  logisticsmsg?: string
  orderstat?: { stats?: OrderStatRow[]; sumstat?: { sumquantity: number; sumprice: number; meanprice: number } } | null
  outerorders?: OuterOrder[]
  zuvdelivery?: { order?: unknown; status_text?: string; contacts?: string; telphone?: string } | null

  /** what the client notes on the record: unfolded … */
  show?: boolean
  /** … with the sub-orders unfolded … */
  showorders?: boolean
  /** … the further information hidden … */
  showother?: boolean
  /** … the rows marked in its tables … */
  marked?: Record<'bought' | 'outer', Set<number>>
  /** … and whether its bundles may be checked by scanning. */
  showScan?: boolean
}
