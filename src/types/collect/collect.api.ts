import type { PagedResult, PageRequest } from '../contract'
import type { CollectProduct } from './collect'

export interface CollectListing extends PagedResult<CollectProduct> {
  collectclassify?: { id: number; name: string }[] | null
  /** pictures for buyers without one */
  mockusersicon?: string[] | null
  /** customer service */
  mphone?: string
  notice?: string
  /** a text that is shown in place of a call to customer service */
  nkefuid?: number
}

export interface CollectRequest extends PageRequest {
  q__id?: number | string
  q__name__icontains?: string
  q__pproduct__classify_id?: number | null
}

declare module '../contract' {
  interface ApiContract {
    'mall/getCollectProducts': Call<CollectRequest, CollectListing>
  }
}
