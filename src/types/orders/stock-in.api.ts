import type { TimeValue } from '../account/user'
import type { OrderItem } from './order'

/** A product of the buyer's own shop that can take in bought goods. */
export interface StockLink extends Pick<OrderItem, 'id' | 'name' | 'price' | 'attribute'> {
  /** joined by ";" */
  images?: string
}

/** A bought line on its way into the buyer's own shop. */
export interface RukuItem extends Pick<OrderItem, 'id' | 'name' | 'image' | 'attribute' | 'price' | 'quantity' | 'sumprice'> {
  /** bundles that are still to be taken in */
  surstock: number
  supplier_text?: string
  /** without one a new product is made */
  link?: Partial<StockLink> | null
  links?: StockLink[] | null
  /** as typed; added by the client */
  stockPrice?: string
  stockQuantity?: string
}

export interface StockInEntry {
  quantity: string
  price: string
  itemid: number
  pid: number | ''
}

/** Whether goods went into the shop; without a reply nobody knows. */
export type Stocked = boolean | 'unknown'

declare module '../contract' {
  interface ApiContract {
    /** the lines of big orders page by page (`surtostock`: "0" waiting, "1" done), or all those of `oiids` */
    'user/getBigOrderRuku': Call<
      PageRequest & { bids?: string; surtostock?: string; q__pproduct__classify_id?: number; oiids?: string },
      PagedResult<RukuItem> & { date?: TimeValue | null }
    >
    'user/doBatchStockOrder': Call<{ items: StockInEntry[] }, { count: number }>
  }
}
