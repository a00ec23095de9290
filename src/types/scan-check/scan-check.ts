import type { TimeValue } from '../account/user'

/** A line of an order with the labels of its bundles. */
export interface LabelledLine {
  id: number
  name: string
  /** in words */
  attribute: string
  seller_text?: string
  quantity: number
  barcodes: string[]
}

export interface ScanBigOrder {
  id: number
  bigordernum: string
  /** the storage slot; empty while there is none */
  bigordermark?: string
  status: number
  showScan?: boolean
  date?: TimeValue | null
  items: LabelledLine[]
}

export interface ShortageBigOrder {
  bigorderid: number
  bigordernum: string
  bigordermark?: string
  orderitems: {
    id: number
    product?: { name?: string; attr_text?: string } | null
    supplier?: { name?: string } | null
    /** bundles that are missing */
    notpass: number
    quantity: number
  }[]
}

export interface CaseDetail {
  case_info?: { casenum: string; carton: string; boxremark?: string } | null
  /** `count` of a line's `quantity` bundles lie in this carton */
  items: { name: string; attribute: string; quantity: number; count: number; image?: string }[]
}
