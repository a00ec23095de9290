import type { TimeValue } from '../account/user'
import type { AttributeName } from '../product/product'

export type Attributes = Partial<Record<AttributeName, { value?: string } | null>> | null

interface Buyer {
  showname: string
  phone?: string
}

interface Seller {
  id: number
  name: string
  showname: string
}

export interface SiteOrderItem {
  id: number
  name: string
  image?: string
  attribute?: Attributes
  price: number
  quantity: number
  sumprice: number
  /** `qh`: the bundles that the site has reported missing */
  pickupsitereason?: { qh?: number } | null
}

export interface SummaryRow {
  supplier?: Seller | null
  pproduct?: { name: string } | null
  attribute?: Attributes
  quantity: number
  item: SiteOrderItem
}

export interface SiteSubOrder {
  supplier?: Seller | null
  status_text: string
  items: SiteOrderItem[]
  created?: TimeValue
  quantity: number
  totalprice: number
}

export interface SiteOrderDetail {
  remark?: string
  orderstat?: { items?: SummaryRow[] | null; sum?: { quantity: number } | null } | null
  orders?: SiteSubOrder[] | null
}

/** A big order that is collected at the keeper's site. The list leaves out its detail. */
export interface SiteOrder extends SiteOrderDetail {
  id: number
  bigordernum: string
  advancerule_text?: string
  date?: TimeValue
  buyer?: Buyer | null
  sentdate?: string
  feedback?: unknown
  /** the storage slot */
  bigordermark?: string
  /** kg, once weighed */
  weight?: number
  possibleweight?: number
  /** its share of the day's weight, percent */
  possiblepickupsiterate?: number | string
  /** yuan; charged once */
  pickupsite_fee?: number | string
  logisticsname?: string
  /** unfolded; set by the client, as are the lines that the keeper has ticked off and the sub-orders that he has folded, by their first line */
  show?: boolean
  marked?: Record<'lines' | 'folded', Set<number>>
}

export interface ShortageMark {
  /** the order item */
  oid: number
  items: { name: string; key: 'qh'; value: number }[]
  maxnumber: number
}

/** The fee of one big order, or that of a day, which the server spreads by weight. */
export type SiteFee = { boid: number; value: string } | { date: string; allfee: string }

export interface SiteScanOrder {
  buyer?: Buyer | null
  bigordermark?: string
  bigorderquantity: number
  items: { id: number; seller_text?: string; name: string; attribute?: Attributes; quantity: number; barcodes: { code: string }[] }[]
}

export interface DeliveryFilter {
  /** a storage slot */
  keyword: string
  date: string
  /** all sites when empty */
  pickupsites: number[]
}

export interface Delivery {
  id: number
  date: string
  receiver: string
  /** may be encrypted */
  telphone?: string
  bigordermark?: string
  bigorderquantity: number
  areanames?: string
  address: string
  /** WGS-84 */
  longitude: number | string
  latitude: number | string
  /** the pickup site */
  pkupname?: string
}

export interface DeskRange {
  startdate: string
  enddate: string
}

interface PrintJob {
  pid: number
  templ_name: string
}

declare module '../contract' {
  interface ApiContract {
    'pickup/getBigOrder': Call<PageRequest & DeskRange & { status: string; keyword?: string }, PagedResult<SiteOrder>>
    'pickup/getBigOrderDetail': Call<{ boid: number }, SiteOrderDetail>
    'pickup/pickupSiteFee': Call<SiteFee, { count: number }>
    'pickup/doOrders': Call<{ orders: ShortageMark[] }, { count: number }>
    'pickup/statisPickBigOrderFee': Call<DeskRange, { productfee: number }>
    'pickup/exportPickupOrder': Call<DeskRange & { keyword: string }, { url: string; title?: string; fileType?: string }>
    'pickup/getUserPrinterlist': Call<object, { items: { id: number; name: string; mcode: string }[] }>
    'pickup/printOrder': Call<PrintJob & { boid?: string }, { taskid?: string }>
    'pickup/printAllOrders': Call<PrintJob & { bodate: string }, { taskids?: string[] }>
    'pickup/getOrders': Call<{ date: string }, { items?: SiteScanOrder[] | null }>
    'pickup/updateOrderScan': Call<{ code: string }, object>
    'pickup/getBigOrdersDelivery': Call<
      PageRequest & DeliveryFilter,
      PagedResult<Delivery> & { pickupsites?: { id: number; name: string }[] | null }
    >
  }
}
