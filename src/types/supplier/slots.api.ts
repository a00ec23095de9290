import type { TimeValue } from '../account/user'
import type { Classify } from '../app/reference'
import type { SupplierProduct } from './product'

/** One purchase in the queue of a slot. */
export interface AdBuyerRecord {
  /** of its order */
  id: number
  aims: number
  /** 1 when it used a right to jump the queue */
  topright?: number
  product?: { name?: string; firstimg?: string } | null
}

/** A place in the promotion area of the home page. */
export interface AdPosition {
  id: number
  name: string
  /** the least number of orders that a buyer must commit to */
  aims: number
  deposit: number
  buyerrecordscount?: number
  /** the signed-in supplier may jump its queue */
  right?: boolean | number
  starttime?: TimeValue | null
  endtime?: TimeValue | null
  buyerrecords?: AdBuyerRecord[] | null
}

export interface AdPositionList {
  items: AdPosition[]
  buystart?: TimeValue
  buyend?: TimeValue
  showstart?: TimeValue
  showend?: TimeValue
  exampleimg?: string
}

export interface AdBuyRequest {
  apids: string
  productid: number
  right?: boolean | number
  aims: number | string
}

export interface AdPositionOrder {
  id: number
  /** of the slot */
  name: string
  product?: SupplierProduct | null
  position?: AdPosition | null
  status_text?: string
  aims: number
  totaldeposit: number
  depositfunded?: boolean
  finishedaims?: number
  /** per cent of the target */
  finishedrate?: number
  /** there once the product has been shown */
  showstarttime?: unknown
  salingtime?: string
  /** place in the queue */
  buyordering?: number
  finalpaid?: TimeValue | null
  starttime?: TimeValue | null
  /** the target may still be raised */
  changeable?: boolean
}

declare module '../contract' {
  interface ApiContract {
    'supmng/getAdPositionProducts': Call<object, AdPositionList>
    'supmng/getPositionConfirm': Call<{ aids: string }, { items?: AdPosition[] | null }>
    'mall/checkBuyAdPosition': Call<AdBuyRequest, unknown>
    'supmng/getSupFilter': Call<object, { classify?: Classify[] | null }>
    'supmng/getSupplierProducts': Call<PageRequest & { cids?: number; q__status: number }, PagedResult<SupplierProduct>>
    'supmng/getAdPositionOrder': Call<PageRequest & { status: string }, PagedResult<AdPositionOrder>>
    'supmng/getAdPositionOrderDetail': Call<{ oid: string }, AdPositionOrder>
    'supmng/saveAdPositionOrder': Call<{ oid: string; aims: number | string }, unknown>
  }
}
