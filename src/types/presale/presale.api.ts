/*
 * Merges the server calls for goods paid in advance into the shared `ApiContract`: stored bundles
 * under `pre/`, reserved harvests under `presell/`. Both groups take the same list filter, and
 * their chains of buyers share one generic alias that differs only in the product type. The
 * aliases stand outside the `declare module` block, so the contract's own types have to be
 * imported for them.
 */
import type { Call, PagedResult, PageRequest } from '../contract'
import type { ChainRow, PresellOrder, PresellProduct, PrestoreOrder, PrestoreProduct } from './presale'

export interface AdvanceFilter extends PageRequest {
  keyword?: string
  /** ids of categories, joined by "," */
  classify?: string
}

/**
 * Comes whole, without pages; ids picked from it go into `classify`, so 3 and 8 are sent as "3,8".
 */
type Categories = Call<object, { id: number; name: string }[]>
/** `strstoretime` tells when the daily window opens */
type Chain<P> = Call<PageRequest & { pid?: number | string }, PagedResult<ChainRow> & { product?: P | null; strstoretime?: string }>

declare module '../contract' {
  interface ApiContract {
    'pre/getPrestoreProducts': Call<AdvanceFilter, PagedResult<PrestoreProduct> & { strstoretime?: string }>
    'pre/getPrestoreClassify': Categories
    'pre/getSolitaireOrder': Chain<PrestoreProduct>
    /** has data when the order may be paid */
    'pre/checkPrestoreOrder': Call<{ ptid: number; quantity: number }, object>
    'pre/getPrestoreOrder': Call<PageRequest & { status: string }, PagedResult<PrestoreOrder>>

    'presell/getPresellProducts': Call<AdvanceFilter, PagedResult<PresellProduct>>
    'presell/getPresellClassify': Categories
    'presell/getSolitaireOrder': Chain<PresellProduct>
    'presell/getPresellProduct': Call<{ pspid: number | string }, PresellProduct>
    /** yuan */
    'presell/getPresellOrderTransfee': Call<{ pspid: number; quantity: number; date: string; level?: string }, number>
    /** `status`: "undelivered" or "finished"; `start` and `end` are days */
    'presell/getPresellOrder': Call<PageRequest & { status?: string; start?: string; end?: string }, PagedResult<PresellOrder>>
    'presell/cancelPresellOrder': Call<{ poid: number }, object>
  }
}
