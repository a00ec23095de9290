import type { TimeValue } from '../account/user'
import type { CollectProduct } from '../collect/collect'

/** What buyers have bought through an endorser, or through one of his offers. Sums are yuan. */
export interface EndorsedTrade {
  buyercount?: number
  totalprice?: number
  /** bundles */
  quantity?: number
  income?: number
}

/** Somebody who recommends collective products under his own name, for a share. */
export interface Spokesman extends EndorsedTrade {
  id?: number
  name: string
  slogan?: string
  intro?: string
  logo?: string
}

/** The endorser's own words and pictures. */
export interface EndorsedWords {
  title?: string
  intro?: string
  /** with the mark "#video"; empty or "None" for none */
  video?: string
  /** addresses joined by ";" */
  images?: string
}

/** A collective product as one endorser presents it. */
export interface EndorsedProduct extends EndorsedWords, EndorsedTrade {
  id: number
  /** views */
  click?: number
  created?: TimeValue
  spokesman?: Spokesman | null
  collectproduct?: (CollectProduct & { is_saling?: boolean }) | null
  /** the endorser's share: percent, or else yuan a bundle */
  finalinrate?: number
  finalincomequantity?: number
}

/** Changes the one with that `id`, or makes one of a collective product. */
export type EndorsedDraft = EndorsedWords & { id?: number; collectproduct_id?: number }

declare module '../contract' {
  interface ApiContract {
    /** whether the user may endorse, and what he recommends the product with already */
    'presell/readyCollectionProductSpoke': Call<{ cpid: number }, { spokesman?: object | null; product?: { id: number } | null }>
    'presell/getCollectionSpokesMan': Call<object, Spokesman | null>
    'presell/saveCollectionSpokesMan': Call<Spokesman, Spokesman>
    'presell/getCollectionSpokeProducts': Call<PageRequest, PagedResult<EndorsedProduct>>
    'presell/getCollectionSpokeProductDetail': Call<{ cspid: number }, EndorsedProduct>
    'presell/getCollectionSpokeProduct': Call<{ cspid?: string }, EndorsedDraft>
    'presell/getCollectionProduct': Call<{ cpid?: string }, CollectProduct>
    'presell/saveCollectionSpokeProduct': Call<EndorsedDraft, { id: number }>
  }
}
