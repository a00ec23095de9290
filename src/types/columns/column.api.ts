import type { TimeValue } from '../account/user'
import type { DicEntry } from '../app/reference'
import type { PagedResult, PageRequest } from '../contract'
import type { StateToggle } from '../kit/filter'
import type { AttributeName, Product } from '../product/product'
import type { SocialPost } from '../social/social'

/** The goods that one trader recommends, and who that is. */
export interface TraderColumn {
  id: number
  name: string
  /** pictures, joined by ";" */
  image?: string
  /** says in a line or two what it offers */
  remark?: string | null
  /** bundles traded through it */
  quantity?: number
  /** among the user's favourites */
  collect?: boolean
  /** introduction, as HTML */
  detail?: string | null
  /** when the trader began */
  starttime?: TimeValue | null
  /** address of a picture */
  qrcode?: string | null
  /** the trader's daily quotes */
  social_info?: SocialPost[] | null
}

export interface ColumnProducts extends PagedResult<Product> {
  /** the categories of the column's goods */
  classfiy?: { id: number; name: string }[] | null
}

export interface ColumnProductsRequest extends PageRequest {
  recId: number
  /** of the category; 0 means all */
  cid?: number
  orderby?: string
  q__product__name__icontains?: string | null
  [filter: string]: unknown
}

declare module '../contract' {
  interface ApiContract {
    /** the column for an area and the user's markers */
    'mall/getHomeRecColumnInfo': Call<{ uareaid?: number; uflag?: string }, TraderColumn>
    'mall/getRecColumnInfo': Call<{ recId: number | string }, TraderColumn>
    'mall/getRecColumn': Call<PageRequest & { q__name__icontains: string }, PagedResult<TraderColumn>>
    /** the user's favourites, and the column that the user runs */
    'user/getUserReccolumn': Call<object, { items?: TraderColumn[] | null; myrec?: TraderColumn | null }>
    'mall/getRecColumnProducts': Call<ColumnProductsRequest, ColumnProducts>
    /** the qualities that occur in the column, by type; types are joined by "," */
    'mall/getRecColumnDataDic': Call<
      { recId: number; types: string },
      Partial<Record<AttributeName, DicEntry[] | null>> & { productState?: StateToggle[] | null }
    >
  }
}
