import type { VarietyLink } from '../hall/hall.api'
import type { Product, Supplier } from '../product/product'

export interface SearchItem {
  key?: string
  title?: string
  subtitle?: string
  desc?: string
  icon?: string
  image?: string
  /** its link, under either name */
  path?: string
  url?: string
  /** a trader's column */
  re?: { image?: string; name?: string } | null
  /** varieties; spelled so by the server */
  pproduts?: VarietyLink[] | null
}

export interface SearchGroup {
  /** says how it is shown: "first", "RecColumn", "news"; any other stands for functions of the app */
  key: string
  title?: string
  items?: SearchItem[] | null
}

export interface SearchResult {
  groups?: SearchGroup[] | null
  /** the words as the server has understood them */
  keyword?: string
  /** items shown before "more": of a group, and of the traders' columns */
  maxshow?: number
  maxshowRec?: number
}

/** What a buyer often takes of one supplier. */
export interface FrequentGroup {
  supplier?: { id: number; name: string; warehouse?: string } | null
  product?: Product[] | null
}

export interface FoundSupplier extends Supplier {
  /** name of its sub-station */
  warehouse?: string
  mainproduct?: string[] | null
  product?: { id: number; image?: string; name: string; price: number }[] | null
  path?: string
}

export interface SupplierSearch {
  keyword: string
  orderby: string
  /** sub-stations, joined by "," */
  warehouseids?: string
}

declare module '../contract' {
  interface ApiContract {
    'main/getSearchResult': Call<{ keyword: string; whid?: string; hsups?: number[] }, SearchResult>
    'user/getFrequently': Call<PageRequest, PagedResult<FrequentGroup>>
    /** each id is followed by "," */
    'user/setFrequentlyProducts': Call<{ pids: string; value: boolean }, object>
    /** with the names of the sub-stations that can be chosen, by id */
    'mall/getSupplierSearch': Call<SupplierSearch, { sups?: FoundSupplier[] | null; warehouseids?: Record<string, string> | null }>
  }
}
