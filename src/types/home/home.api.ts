import type { Deal, HourSupplier, IndexData, MarketPrices, RedPackets } from './home'

/** Each page tells what its part of the market depends on. */
export interface IndexRequest {
  /** suppliers who deliver by the hour in the user's zone */
  hsups?: number[]
  zrid?: number
  /** sub-station */
  whid?: number | string
  needcollectpicklist?: boolean
}

declare module '../contract' {
  interface ApiContract {
    'mall/getIndexData': Call<IndexRequest, IndexData>
    'mall/getHourSupIndex': Call<{ hsups: number[] }, { hours?: HourSupplier[] | null }>
    /** the newest deals, and the red packets on offer */
    'mall/getIndexOrderStatis': Call<object, { items?: Deal[] | null; redpacket?: RedPackets | null }>
    'mall/getIndexPProductMarket': Call<object, MarketPrices>
    /** the page behind the code of a scanned mini-program picture */
    'main/getWXAScenePage': Call<{ scene: string }, { page?: string }>
  }
}
