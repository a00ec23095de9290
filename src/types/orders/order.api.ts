import type { TimeValue } from '../account/user'
import type { PageRequest } from '../contract'
import type { ReceivingAddress } from '../places/address'
import type { AttributeName, Product, Supplier } from '../product/product'
import type { BigOrder, LogisticsEvent, Order, OrderDetail } from './order'

/** "all", "undeliver", "unreceive" or "finished" */
export type OrderFilter = string

export interface BigOrderListRequest extends PageRequest {
  status: OrderFilter
  /** days, "2026-03-05" */
  startdate?: string
  enddate?: string
  keyword?: string
  /** a kind of big order, such as "collects" */
  bigtype?: string
  q__addr_id?: number | null
}

export interface OrderActionRequest {
  /** ids of sub-orders, each followed by "," */
  ids: string
  /** whether a supplier acts */
  issup: boolean
  action: 'cancel' | 'receive' | 'aftersales'
  /** the line that a claim is about */
  itemid?: number
}

/** An entry of the list of claims. */
export interface AftersalesEntry {
  id: number
  supplier?: { id: number; name: string } | null
  /** in words */
  status: string
  product?: { name?: string; images?: string } | null
  orderitem: {
    id: number
    attr?: Partial<Record<AttributeName, { value: string }>> | null
    price?: number
    quantity?: number
    sumprice?: number
  }
  order: { id: number }
  quantity?: number | string
  created?: TimeValue | number
  data?: { expect?: string } | null
  aftersalereason?: string
  /** yuan that the buyer gets back, with either sign */
  uservalue?: number
  handled?: unknown
  /** 1 the first claim, 2 the second one */
  aftersalestype: number
}

/** What a supplier offers again of a big order. */
export interface RebuyGroup {
  supplier: Supplier & { /** absent while it sells nothing */ supliertrade?: boolean; /** its sub-station */ warehouse_id?: number }
  items: RebuyProduct[]
}

export interface RebuyProduct extends Product {
  is_saling?: boolean
  /** kg a bundle */
  weight?: number
}

declare module '../contract' {
  interface ApiContract {
    /** the first page brings the addresses to filter by */
    'user/getBigorderList': Call<BigOrderListRequest, PagedResult<BigOrder> & { addresses?: ReceivingAddress[] | null }>
    'user/getBigorderDetail': Call<{ bid: number }, BigOrder>
    'user/getOrderDetail': Call<{ oid: number | string; itemid?: number | string }, OrderDetail>
    /** answers the changed sub-orders, or what to open */
    'user/doOrdersAction': Call<OrderActionRequest, { orders?: Pick<Order, 'id'>[] | null; goto?: string }>
    'user/doBigorderReceive': Call<{ bid: number }, { count: number }>
    'user/getLogisticsData': Call<
      { lognum: string; logtype?: string; logid?: number | string },
      { timeline?: LogisticsEvent[] | null; express_no?: string }
    >
    'user/getBigorderDownloadUrl': Call<{ boid: number; name: string }, { url: string; fileType?: string }>
    'user/addOrderComment': Call<
      { orderid: number; itemsids: number[]; service_star: number; product_star: number; content: string },
      { count: number }
    >
    /** the page of the order with that number, of any channel; with `redirect` it takes the asking page's place */
    'main/decodeOrderNum': Call<{ num: string }, { url?: string; redirect?: boolean }>
    'user/getInvoiceUrl': Call<{ iroid: number }, { url: string }>
    'user/getAftersales': Call<
      PageRequest & { q__created__gte?: string; q__created__lte?: string; keyword?: string; q__addr_id?: number | null },
      PagedResult<AftersalesEntry>
    >
    'user/cancelAftersales': Call<{ subid: number; itemid: number }, { count: number }>
    /** puts the goods of a sub-order back on the purchase list */
    'user/recoverOrder': Call<{ orderid: number }, { carids?: number[] | null; ishours?: boolean; whid?: number }>
    'user/doAnotherOrder': Call<{ bid: number }, { groups?: RebuyGroup[] | null }>
    /** blocks a supplier's variety, or lifts the block; answers the mark of the block */
    'user/hideSupplierPProduct': Call<{ iid?: number; /** a product in place of an order's line */ pid?: number }, object>
  }
}
