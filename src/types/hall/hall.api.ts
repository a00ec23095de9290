import type { CategoryEntry } from '../classify/classify.api'
import type { PagedResult, PageRequest } from '../contract'
import type { FilterOption, StateToggle } from '../kit/filter'
import type { Product, Warehouse } from '../product/product'

/** What narrows and orders the products of a sub-station; filters add keys of their own. */
export interface HallQuery extends PageRequest {
  /** words, or a code: "PP101,C3" is a variety in a colour, "P1010" a product */
  keyword?: string
  /** sub-station */
  whid?: string
  /** a field, with "-" before it for the descending order */
  orderby?: string
  /** promotion flags joined by "," */
  flag?: string
  /** sub-stations at which the user may buy */
  uwhids?: number[] | ''
  /** trader column */
  recid?: string
  [key: string]: unknown
}

/** A variety with what is on sale of it. */
export interface HallVariety {
  id: number
  name: string
  totalsales?: number
  stocks?: number
}

export interface VarietyLink {
  name: string
  image?: string
  link?: string
}

export interface Norm {
  id: number
  value: string
}

export interface HallProducts extends PagedResult<Product> {
  /** the categories; spelled so by the server */
  classfiy?: CategoryEntry[] | null
  /** the variety that the keyword names */
  pproduct?: HallVariety | null
  /** varieties that match the keyword */
  pproducts?: VarietyLink[] | null
  /** packings of the current category or variety */
  cnorms?: Norm[] | null
}

export interface VarietyStats {
  /** prices of today and yesterday, and the difference, yuan a bundle */
  market?: { tprice?: number | string; dprice?: number | string; yprice?: number | string } | null
  /** kg a bundle, by grade */
  weight?: { level: number; weight: number }[] | null
}

/** Options that occur among the asked products, by kind. */
export type ProductsDataDic = { [kind: string]: FilterOption[] | null | undefined } & { productState?: StateToggle[] | null }

export interface Brand {
  id: number | string
  name: string
  /** an article about it */
  news?: { id?: number; image?: string; title?: string; intro?: string } | null
}

declare module '../contract' {
  interface ApiContract {
    'mall/getMallProducts': Call<HallQuery, HallProducts>
    'mall/getMallPProductStats': Call<{ ppid: number; normid: string }, VarietyStats>
    'mall/getProductsDataDic': Call<{ types: string; [key: string]: unknown }, ProductsDataDic>
    'mall/getMallBrand': Call<object, { items?: Brand[] | null }>
    /** the sub-stations of a city; 0 stands for all cities */
    'mall/choicesWarehouse': Call<{ areaid: number }, { warehouse?: Warehouse[] | null; citys?: { id: number; name: string }[] | null }>
  }
}
