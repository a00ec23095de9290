import type { PageRequest } from '../contract'
import type { CouponPromotion } from '../coupons/coupon'
import type { ProductsDataDic } from '../hall/hall.api'
import type { Product, Supplier } from '../product/product'
import type { Review, ReviewCounts, ReviewKind } from '../product/review.api'
import type { LiveBadge } from '../social/social'

/** A supplier with all that the store's page tells. */
export interface Store extends Supplier {
  live?: LiveBadge | null
  /** false while it is closed for trading */
  supliertrade?: boolean
  /** the user follows it */
  iscollected?: boolean
  coupon?: CouponPromotion[] | null
  redpacket?: CouponPromotion[] | null
  /** links behind the page's own tabs */
  tabs?: { title: string; type?: string; url?: string }[] | null
  commentgroup?: ReviewCounts | null
  code?: string
  /** the person in charge */
  principal?: string
  address?: string
  phone?: string
  markettips?: string
  intro?: string
}

/** Filters add keys of their own. */
export interface StoreQuery extends PageRequest {
  supid: number
  /** 0 stands for all categories */
  cid?: number
  q__name__icontains?: string | null
  orderby?: string
  /** a filter that came with the link */
  attr?: unknown
  [key: string]: unknown
}

declare module '../contract' {
  interface ApiContract {
    'mall/getSupplierInfoData': Call<{ supid: number }, Store>
    'mall/getSupplierClassifies': Call<{ supid: number }, { id: number; name: string }[]>
    'mall/getSupplierProducts': Call<StoreQuery, PagedResult<Product>>
    'mall/getSuppliercomments': Call<PageRequest & { supid: number; type: ReviewKind }, PagedResult<Review>>
    'mall/getSupplierDataDic': Call<{ supid: number; types: string }, ProductsDataDic>
  }
}
