import type { TimeValue } from '../account/user'
import type { PageRequest } from '../contract'

export interface Named {
  id: number
  name: string
}

/** What is on offer of a variety at one sub-station. */
export interface StationOffer {
  supplier__warehouse__name?: string
  suppliercount?: number
  sumstocks?: number
  sumsales?: number
}

export interface PriceCourse {
  /** the days, "yyyy-MM-dd" */
  count?: string[] | null
  /** of each grade, a price for each day; 0 where none was sold */
  items?: { name: string; data?: number[] | null }[] | null
  name?: string
  ppimage?: string
  statis?: StationOffer[] | null
}

export interface PriceCourseRequest {
  date_start: string
  date_end: string
  /** of the variety */
  pid: number | string
  classify?: number
  /** back from today */
  days: number
}

/** How the price of a variety stands against yesterday's. */
export interface Quote {
  id: number
  pproduct_id: number
  name: string
  brand?: string | null
  /** the latest average price */
  tprice?: number
  /** above 0 for a rise */
  dprice?: number
  /** per cent */
  rateprice?: number
  price?: number
}

export interface QuotesRequest extends PageRequest {
  q__pproduct__classify_id?: number | string
  /** "tprice" or "rateprice"; with "-" before it the other way round */
  orderby?: string
}

declare module '../contract' {
  interface ApiContract {
    'main/getClassifies': Call<object, Named[]>
    'main/getPproducts': Call<{ cid: number }, Named[]>
    'main/getMarketOrderItem': Call<PriceCourseRequest, PriceCourse>
    'mall/getPProductMarkets': Call<QuotesRequest, PagedResult<Quote> & { update?: Pick<TimeValue, 'timestamp'> | null }>
  }
}
