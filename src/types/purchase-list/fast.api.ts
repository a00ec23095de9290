/** A value of one wanted property; a preference has a key in place of an id. */
export interface DemandEntry {
  id?: number
  key?: string
  value: string
}

export type DemandKey = 'levelid' | 'normid' | 'orderby' | 'colorid'

/** What a buyer asks for: a variety and its properties. */
export type Demand = Partial<Record<DemandKey | 'pproductid', number | string>>

/** What is on sale of a demand. Further fields go back to the server as they came. */
export interface DemandMatch {
  /** without it nothing is matched */
  fkey?: string
  name?: string
  /** bundles */
  sumstock?: number
  /** yuan a bundle */
  avgprice?: number
  [key: string]: unknown
}

export interface DemandLine extends DemandMatch {
  fkey: string
  image?: string
  quantity: number | string
  attr_text?: { level_text?: string; color_text?: string; norm_text?: string } | null
  orderby_text?: string
  filters?: { pproduct_id__in?: number[]; attribute__color_id?: number; attribute__level_id?: number; attribute__norm_id?: number } | null
}

export interface DemandOffer extends Partial<Record<'levels' | 'norms' | 'like' | 'colors', DemandEntry[] | null>> {
  default?: Partial<Record<`d${DemandKey}`, number | string>> | null
  pres?: DemandMatch | null
  /** who else orders this way, and their pictures */
  userinfo?: { info?: string; icon?: string[] | null } | null
}

export interface FastVariety {
  id: number
  name: string
  firstimg?: string
}

/** A demand list that was saved under a name. */
export interface OftenList {
  id: number
  name: string
  /** varieties */
  count: number
  /** bundles */
  quantity: number
}

declare module '../contract' {
  interface ApiContract {
    'mall/getFastMallProducts': Call<Demand, DemandOffer>
    'mall/getFastPProductSearch': Call<{ keyword: string }, FastVariety[]>
    /** `isadd` adds to a line's quantity; without it the quantity takes its place */
    'mall/addPurchase': Call<{ form: DemandMatch & { quantity: number; filters: Demand }; isadd: boolean }, object>
    'mall/getPurchase': Call<object, { id: number; items?: DemandLine[] | null }>
    'mall/delPurchaseItem': Call<{ puid: number; fkey: string }, object>
    /** "export" copies a saved list into the demand list */
    'mall/doFastPurchase': Call<{ puid: number; action: 'export' | 'delete' }, object>
    'mall/saveFastOften': Call<{ puid: number; name: string }, object>
    'mall/getFastOftenList': Call<PageRequest, PagedResult<OftenList>>
    /** turns the demand list into rows of the purchase list */
    'user/addToCarts': Call<{ puid: number }, object>
  }
}
