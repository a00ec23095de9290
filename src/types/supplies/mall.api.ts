import type { TimeValue } from '../account/user'
import type { PagedResult, PageRequest } from '../contract'
import type { CouponPromotion } from '../coupons/coupon'
import type { ShopProduct, ShopSeller, ShopSkuData } from './shop-product'

export interface MallShopQuery extends PageRequest {
  whid?: string
  keyword?: string
  q__shopclassify_id?: string | number
  q__shopclassify__parent_id?: string | number
  q__shopseller_id?: number
  /** "needreward" asks for goods whose promotion is rewarded */
  flag?: string
  /** "sales", "price" or "calcdistance"; falling with a leading "-" */
  orderby?: string
  q__price__gte?: number
  q__price__lte?: number
  canbuy?: boolean
  iscollection?: boolean
  /** sent free of freight */
  freighttype?: boolean
  /** JSON text of a list of screening values */
  filters?: string
}

/** The values by which a list can be narrowed, by the name of their group. */
export type Screening = Record<string, string[]>

export interface ShopClass {
  id: number
  name: string
}

export interface ShopProductDetail extends ShopProduct {
  sales?: number
  videourl?: string
  full_attr_list?: { key: string; name: string; value: string }[] | null
  commentcount?: number
  /** there is a description; `ninfo` holds it */
  info?: string
  ninfo?: { type: string; data: string }[] | null
}

export interface ShopComment {
  user?: { name?: string; image?: string } | null
  product_star?: number
  service_star?: number
  content?: string
  created?: TimeValue | null
}

/** A flagship store on its own page. */
export interface ShopStore extends ShopSeller {
  icon?: string
  isCollection?: boolean
  areanames?: string
  /** km from the buyer */
  calcdistance?: number
  principal?: string
  remark?: string
  /** pictures of the premises, joined by ";" */
  placeimages?: string
}

export interface StoreProducts extends PagedResult<ShopProduct> {
  classify?: ShopClass[] | null
  infodata?: ShopStore | null
  shopinfo?: { shopstate?: string } | null
  coupon?: CouponPromotion[] | null
}

declare module '../contract' {
  interface ApiContract {
    'shop/getMallShop': Call<MallShopQuery, PagedResult<ShopProduct> & { screening?: Screening | null }>
    'shop/getReadyAddCartProduct': Call<{ spid: number }, ShopSkuData>
    'shop/getProductDetail': Call<{ pid: number | string }, ShopProductDetail>
    'shop/getProductsByShop': Call<
      Pick<MallShopQuery, 'page' | 'size' | 'keyword' | 'orderby' | 'q__shopclassify_id'> & { shopsellerid?: number | string },
      StoreProducts
    >
    /** of a product, or of a store */
    'shop/getComment': Call<PageRequest & { pid?: number | string; sid?: number | string }, PagedResult<ShopComment>>
  }
}
