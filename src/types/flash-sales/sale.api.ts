import type { TimeValue } from '../account/user'
import type { PagedResult } from '../contract'
import type { AttributeName, FlashSale } from '../product/product'

export const NOT_STARTED = 0
export const RUNNING = 10
export const ENDED = 100

/** The three times of a day at which goods are on sale. */
export const SLOTS = ['first', 'second', 'third'] as const
export type Slot = (typeof SLOTS)[number]

/** A flash sale as the lists have it. The buyer sees and pays `price` + `addprice`. */
export interface ListedSale extends FlashSale {
  /** names its reminder */
  obj_key?: string
  /** `NOT_STARTED`, `ENDED`; any other value is on sale */
  status?: number
  sellout?: boolean
  /** the ordinary price */
  product_price?: number
  /** bundles sold in this sale */
  sales?: number
  starttime?: TimeValue | null
  endtime?: TimeValue | null
  attribute_dict?: Partial<Record<AttributeName, string>> | null
  /** bundles sold, how many have bought, and the pictures of some of them */
  hotsaleinfo?: { quantity?: number; count?: number; icon?: string[] | null } | null
  seller?: { id: number; name: string; showname?: string }
  seller_img?: string
  seller_text?: string
}

export interface SlotRecord {
  time?: string
  status?: string
}

export interface SlotSales extends PagedResult<ListedSale> {
  onedates?: SlotRecord | null
  secdates?: SlotRecord | null
  thirddates?: SlotRecord | null
  classify?: { id: number; name: string }[] | null
}

declare module '../contract' {
  interface ApiContract {
    /** `cid` "" asks for all categories */
    'mall/getSecProductsV2': Call<PageRequest & { needmore: true; producttype: 'mall'; tag: Slot; cid: number | string }, SlotSales>
    /** of all slots; states are joined by "," */
    'mall/getSecProducts': Call<PageRequest & { producttype: 'mall'; q__status__in: string }, PagedResult<ListedSale>>
  }
}
