import type { PagedResult } from '../contract'
import type { CartProduct } from './cart'

export type FrequentTab = 'frequent' | 'collect'

export interface FrequentProduct extends CartProduct {
  /** its supplier is open for trade */
  supliertrade?: boolean
  /** the buyer has blocked it */
  userexclude?: boolean
}

interface FrequentProducts extends PagedResult<FrequentProduct> {
  product_count?: number
  isvip?: boolean
  /** the sub-station at which they are ordered */
  whid?: number | string
}

declare module '../contract' {
  interface ApiContract {
    /** what was bought lately, or the favourites */
    'user/getNewFrequently': Call<PageRequest & { tag: FrequentTab }, FrequentProducts>
  }
}
