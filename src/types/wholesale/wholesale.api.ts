import type { CategoryEntry } from '../classify/classify.api'
import type { PagedResult, PageRequest } from '../contract'
import type { Attribute, Product } from '../product/product'

/** What one batch of the collective-purchase station offers; the supplier's id is the number of the batch. */
export interface StationProduct extends Product {
  /** who looks after the batch, and the number to call */
  pextmanager?: string
  supphone?: string
  /** yuan a stem */
  unitprice?: number | string
  satisfaction?: number | string
}

interface AtStation {
  zrid: 'collects'
  keyword?: string
}

/** Filters add keys of their own. */
export interface StationQuery extends AtStation, PageRequest {
  /** category; "rec" is that of the recommended goods */
  cid: number | string | null
  pproductid?: number | string
  attribute__color_id__in?: number | string | null
  [key: string]: unknown
}

export interface StationVarieties extends PagedResult<{ id: number; name: string }> {
  colors?: Attribute[] | null
  /** picture of a QR code */
  ewmlink?: string
}

declare module '../contract' {
  interface ApiContract {
    'pfm/getClassifies': Call<AtStation, { classifies?: CategoryEntry[] | null }>
    'pfm/getPProducts': Call<StationQuery, StationVarieties>
    'pfm/getPFMProducts': Call<StationQuery, PagedResult<StationProduct>>
    /** the same goods in other batches */
    'pfm/getSameProducts': Call<AtStation & { productid: number }, { items?: StationProduct[] | null }>
  }
}
