import type { Classify, DicEntry } from '../app/reference'
import type { PagedResult } from '../contract'
import type { SupplierProduct } from './product'

/** A product that a seller lists under an origin supplier. */
export interface OriginProduct extends SupplierProduct {
  /** its seller has closed for the day */
  suppliertradeable?: boolean
  rulename?: string
  /** 10 on the shelf, 0 off it */
  oristatus?: number
  /** shown on the home page */
  oribrands?: unknown
}

export interface OriginFilter {
  orisupid?: number | string
  oristatus: string
  keyword?: string
  q__classify_id__in?: number
  originproduct__addpriceexp_id__in?: string
  attribute__color_id__in?: string
  minPrice?: string
  maxPrice?: string
  productstock?: boolean
  suppliertrading?: boolean
  vipproduct?: boolean
}

export interface OriginList extends PagedResult<OriginProduct> {
  allcount?: number
  showcount?: number
  hidecount?: number
  classfiy?: Classify[] | null
}

export interface OriginChange {
  oristatus?: 'show' | 'hide'
  brands?: 'add' | 'cancel'
  ruleid?: number
}

export const RULE_STATUS = { locked: -1, open: 0 } as const

export interface PriceRule {
  id: number
  name: string
  /** "min~max:exp" for each interval, joined by "," */
  rules_text?: string
  status?: number
  /** of a rule that belongs to a category */
  classify_id?: number | null
}

/** Prices from `min` to `max` get the storage fee `exp`: an amount, or a share such as "10%". */
export interface PriceInterval {
  min: string
  max: string
  exp: string
}

declare module '../contract' {
  interface ApiContract {
    'orig/getOriginProducts': Call<PageRequest & OriginFilter, OriginList>
    'orig/getProductsDataDic': Call<object, { origquery?: DicEntry[]; color?: DicEntry[] }>
    'orig/saveOriginProduct': Call<OriginChange & { pid: number | string }, unknown>
    'orig/saveOriginProducts': Call<OriginChange & { pids: string }, unknown>
    'orig/getOriginPriceRules': Call<PageRequest & { tag?: string; keyword?: string }, PagedResult<PriceRule>>
    'orig/getOriginPriceRule': Call<{ aid: string }, PriceRule>
    'orig/saveOriginPriceRule': Call<{ ruleid: number | string; status?: number; name?: string; rules?: PriceInterval[] }, unknown>
  }
}
