import type { TimeValue } from '../account/user'
import type { ShopSeller, SkuRow } from './shop-product'

/** `status` of an order with a claim on it, and of one that is over */
export const CLAIMED = 10
export const FINISHED = 1000
/** `status` of a claim */
export const CLAIM_OPEN = 0
export const CLAIM_HANDLED = 10
/** seconds within which a new order is to be paid */
export const PAY_WINDOW = 3600

export interface ShopOrderItem {
  id: number
  image?: string
  name: string
  attr_text?: string
  price: number
  quantity: number
  shopproduct?: { id: number } | null
  skudata?: SkuRow | null
}

export interface ShopAftersales {
  id: number
  status: number
  describe?: string
  quantity?: number | string
  expect?: string
  /** ids of the dictionary's "shopaftersalereason", as a list or joined by "," */
  aftersalereason?: (number | string)[] | string
  images?: string[] | null
  video?: string
  sellerhandled?: TimeValue | null
  sellerresult?: string
  discountsmoney?: number
  result?: string
  handled?: TimeValue | null
}

/** What a buyer has ordered of one store. Money in yuan. */
export interface ShopOrder {
  id: number
  ordernum: string
  shopseller?: ShopSeller | null
  status: number
  status_text?: string
  date?: TimeValue | null
  created?: TimeValue | null
  finalpaid?: TimeValue | null
  canceled?: TimeValue | null
  sent?: TimeValue | null
  received?: TimeValue | null
  commentable?: boolean
  /** different products, and pieces */
  count: number
  quantity: number
  /** for the goods */
  totalprice: number
  transportfee?: number
  otherfee?: number
  buyercomm?: number
  discount?: number
  /** what is paid */
  finalprice: number
  receiver?: string
  maskname?: string
  area_text?: string
  address?: string
  logistnumber?: string
  logisticsdata?: { sltype?: string; ordernumber?: string } | null
  aftersales?: ShopAftersales | null
  comment?: { product_star?: number; content?: string } | null
  items?: ShopOrderItem[] | null
}

export interface ShopCommentEntry {
  /** the order's line */
  oiid: number
  service_star: number
  product_star: number
  content: string
}

declare module '../contract' {
  interface ApiContract {
    /** `status`: "all", "unpay", "unreceive", "aftersales" or "canceled"; the days may be empty */
    'shop/getOrders': Call<PageRequest & { start: string; end: string; status: string }, PagedResult<ShopOrder>>
    'shop/getOrderDetail': Call<{ oid: number | string }, ShopOrder>
    /** answers the changed orders, or what to open */
    'shop/ordersAction': Call<
      { ids: number | string; action: 'cancel' | 'receive'; issup?: boolean },
      { orders?: Pick<ShopOrder, 'id'>[] | null; goto?: string }
    >
    /** the JSON text of a list of `ShopCommentEntry` */
    'shop/addOrderComment': Call<{ datajson: string }, object>
    'shop/getOrderAftersales': Call<{ oid: number | string }, ShopOrder & { productinfo?: string }>
    /** files a claim, or changes one that is open */
    'shop/saveAftersalesApply': Call<{ soid: number; datajson: string }, object>
    'shop/cancelAftersales': Call<{ aid: number }, object>
    /** accepts the store's answer, which ends claim and order */
    'shop/handleAftersales': Call<{ orderid: number }, object>
  }
}
