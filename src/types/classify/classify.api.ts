import type { PagedResult, PageRequest } from '../contract'
import type { Warehouse } from '../product/product'

/** A category of flowers; one with a text as its id is a special list, such as "promote". */
export interface CategoryEntry {
  id: number | string
  name: string
}

/** A variety with what is on sale of it. */
export interface ListedVariety {
  id: number
  name: string
  images?: string
  /** yuan a bundle */
  priceranges?: { min: number; max: number } | null
  /** bundles on sale */
  stocks?: number
  totalsales?: number
  /** the section in which it stands */
  group?: { id: number; value: string } | null
  /** opened in place of the trading hall */
  url?: string
}

export interface ClassifyListing extends PagedResult<ListedVariety> {
  /** link of the whole category */
  url?: string
  /** those that occur in it */
  colors?: { id: number; value: string }[] | null
}

export interface ListingRequest extends PageRequest {
  q__classify_id: string
  /** sub-station */
  whid: number | string | null
  colorid?: number
  /** sub-stations at which the user may buy */
  uwhids?: number[]
  sorted: string
}

/** A department of the supplies mall. */
export interface ShopTopClassify {
  id: number
  name?: string
  items?: { id: number; name: string; image?: string; url?: string }[] | null
}

declare module '../contract' {
  interface ApiContract {
    'mall/getClassifyData': Call<{ needotherclassify?: boolean }, { warehouses?: Warehouse[] | null; classifies?: CategoryEntry[] | null }>
    'mall/getMallClassify': Call<ListingRequest, ClassifyListing>
    'shop/getTopShopClassify': Call<{ needtop?: boolean; parents?: string }, ShopTopClassify[]>
  }
}
