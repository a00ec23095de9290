import type { TimeValue } from '../account/user'
import type { DicEntry } from '../app/reference'
import type { PagedResult, PageRequest } from '../contract'
import type { Product } from '../product/product'

/** The goods that one trader recommends, and who that is. */
export interface TraderColumn {
  id: number
  /** introduction, as HTML */
  detail?: string | null
  /** when the trader began */
  starttime?: TimeValue | null
  /** address of a picture */
  qrcode?: string | null
  social_info?: unknown
  [key: string]: unknown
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
    'mall/getRecColumnProducts': Call<ColumnProductsRequest, ColumnProducts>
    /** the qualities that occur in the column, by type; types are joined by "," */
    'mall/getRecColumnDataDic': Call<{ recId: number; types: string }, Record<string, DicEntry[] | null>>
  }
}
