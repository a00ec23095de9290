import type { IntProduct, StockInItem } from './demand'

export interface BatchEntry {
  id: number
  /** as the server sent it, or as it was typed */
  price: number | string
  /** the international-edition product that takes the goods; 0 for none */
  int_id?: number
  raw_name?: string
}

/** At once the filter of the list and the body of a batch. */
export interface StockInRequest {
  q__order_id?: string
  q__date?: string
  q__surtostock__gte?: number
  q__surtostock__lt?: number
  q__product__classify_id?: number
  data: BatchEntry[]
}

declare module '../contract' {
  interface ApiContract {
    'trans/getTransferOrderitemList': Call<PageRequest & StockInRequest, PagedResult<StockInItem>>
    'trans/batchSynProductStocks': Call<StockInRequest, unknown>
    'trans/batchIntProduct': Call<StockInRequest, unknown>
    'trans/batchSynProductPrice': Call<StockInRequest, unknown>
    'trans/getIntProduct': Call<PageRequest & { name?: string; new_buyer_id?: number }, PagedResult<IntProduct>>
  }
}
