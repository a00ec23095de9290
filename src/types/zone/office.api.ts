import type { TimeValue } from '../account/user'
import type { PageRequest } from '../contract'

export interface ZoneIndex {
  title?: string
  items: { title: string; time?: string; statis: { title: string; value: number | string; suffix?: string }[] }[]
}

/** `bigtype` of orders, and of rules, with free shipping */
export const FREE_SHIPPING = 200

interface Member {
  phone?: string
  /** above 0 for a VIP */
  vipflag?: number
  vipflag_text?: string
}

/** A buyer's big order with the zone's figures for it. Sums are yuan. */
export interface ZoneOrder {
  id: number
  settled?: TimeValue | number | null
  created: TimeValue | number
  /** kg, estimated */
  weight: number
  /** bundles */
  quantity: number
  allfee: number
  bigtype: number
  bigtype_text: string
  /** freight received, without … */
  trstotal: number
  /** … the fee of an order that is too light to ship free */
  shortfee: number
  transfee: number
  transprofit: number
  /** the zone's earnings apart from freight */
  areaprofit1: number
  buyer?: Member | null
  bigorder?: {
    id: number
    bigordernum: string
    receiver?: string
    feedback?: unknown
    bigordermark?: string
    city?: string
    address?: string
    pickupsite_id?: number
    pickupsite?: { name: string } | null
    /** which of the buyer's orders it is, from 1 */
    bigordercount: number
    advancerule_text?: string
    routename?: string
  } | null
}

export interface ZoneOrderRequest extends PageRequest {
  stype: string
  keyword: string
  q__date__gte: string
  q__date__lte: string
  /** a field, with "-" in front for descending */
  orderby: string
}

export interface ZoneOrderGoods {
  items: { key: string; name: string; att: string; sup: string; price: number; quantity: number; sumprice: number }[]
  price?: number | null
  quantity: number
  sumprice: number
}

export interface ZoneUser extends Member {
  id: number
  icon?: string
  showname: string
  bigcount: number
  created?: TimeValue | number
  lasttime?: TimeValue | number | null
  /** id of the business type */
  work?: number | null
  work_text?: string
  area_text?: string
  /** 0, 1000, 2000; others are lost users */
  stage: number
  stage_text: string
  servicenote?: string
}

export interface ZoneUsersIndex {
  /** the first option of each is its default */
  filters?: { name: string; title: string; options: { value: string; text: string }[] }[] | null
  areaids?: number[] | null
  userworks?: { id: number | null; value: string }[] | null
}

/** A list of ids, or a text of them joined by "," */
export type AreaIds = number[] | string

/** Further keys are the server's own filters. */
export interface ZoneFilter {
  datekey?: string
  startDate?: string
  endDate?: string
  areas?: AreaIds
  [key: string]: unknown
}

/** One of the three. */
export interface ZoneUserChange {
  addservicenote?: string
  servicenote?: string
  work?: number | string
}

export interface FigureLink {
  /** the page that a figure opens, and what goes with it */
  turl?: string
  param?: Record<string, unknown> | null
}

export interface DashboardFigure extends FigureLink {
  title?: string
  text?: string
  value?: number | string
  prefix?: string
  suffix?: string
  /** where it stands, it has to be true for the figure to be shown */
  ismaster?: boolean
}

export interface OrderDashboard {
  statis: DashboardFigure[]
  rules?: { id: number | string; name: string }[] | null
  titles?: { title: string; field: string }[] | null
  tables?: Record<string, unknown>[] | null
}

export interface UserDashboard {
  statis?: Record<string, number | { value?: number; url?: FigureLink } | null> | null
  areaids?: number[] | null
}

declare module '../contract' {
  interface ApiContract {
    'zone/getZoneIndex': Call<object, ZoneIndex>
    /** `ismaster`: the agent may see the freight figures */
    'zone/getBigOrderZoneExtends': Call<ZoneOrderRequest, PagedResult<ZoneOrder> & { ismaster?: boolean }>
    'zone/getOrderItemZoneExtends': Call<{ bozeid: number }, ZoneOrderGoods>
    'zone/getZoneUsersIndex': Call<object, ZoneUsersIndex>
    'zone/getZoneUsers': Call<PageRequest & ZoneFilter & { keyword: string }, PagedResult<ZoneUser>>
    'zone/saveZoneUser': Call<{ uid: number } & ZoneUserChange, Partial<ZoneUser>>
    'zone/getDashboardOrdersV2': Call<ZoneFilter, OrderDashboard>
    'zone/getDashboardUsers': Call<ZoneFilter, UserDashboard>
  }
}
