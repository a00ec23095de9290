import type { DicEntry } from '../app/reference'
import type { PagedResult } from '../contract'
import type { SupplierProduct } from './product'

/** One of the user's products that sells other suppliers' goods. */
export interface ConsignmentProduct extends SupplierProduct {
  /** source products bound to it */
  srccount?: number
}

export interface Binding {
  id: number
  srcproduct_id: number
  srcproduct?: SupplierProduct | null
  srcsupplier?: { name: string } | null
  /** how stock is taken */
  stockmode?: number
  stockmode_text?: string
  sales?: number
  dststock?: number
}

export interface ConsignmentList extends PagedResult<ConsignmentProduct> {
  srcp?: SupplierProduct | null
  title?: string
  /** selected at first */
  dstpid?: number
  /** what the source is bound to already */
  bindproduct?: { supname?: string; name?: string; attr_text?: string } | null
}

/** Whatever else the server puts into it goes back. */
export interface VideoForm {
  video: string | null
  /** "[tag]" joined by "," */
  productbrands: string | null
}

declare module '../contract' {
  interface ApiContract {
    'sup/getDMProducts': Call<PageRequest & { srcpid: number | string }, ConsignmentList>
    /** `dstpid` 0 makes a new product with the source's attributes */
    'sup/bindDMProduct': Call<{ srcpid: number | string; dstpid: number }, { bind?: { srcproduct_id: number } }>
    'sup/getDMProductBinds': Call<{ dstpid: number }, { items?: Binding[] | null }>
    'sup/delDMProductBinds': Call<{ pbids: number[] }, unknown>
    'supmng/setProducts': Call<{ ids: number; price?: string; status?: number }, { items?: SupplierProduct[] | null }>
    'sup/readyProductVideo': Call<
      { pid: number | string },
      { product?: SupplierProduct; title?: string; form?: Partial<VideoForm>; brands?: DicEntry[] | null }
    >
    'sup/saveProductVideo': Call<VideoForm & { pid: number }, unknown>
  }
}
