export interface ShelfLine {
  id: number
  name: string
  attr?: string
  quantity: number
  /** lies on its shelf */
  seat?: boolean
}

/** A big order, as those see it who put its goods on the shelves. */
export interface ShelfOrder {
  id: number
  items?: ShelfLine[] | null
  /** its shelf position: "12", "12-3" or "10~15"; empty while it has none */
  mark?: string | null
  total?: number
  /** may be placed by button, and not only by a scan of the shelf */
  enable?: boolean
}

export interface ShelfFilter {
  /** "seating", "seated" or "all" */
  seat: string
  /** a typed shelf number */
  search: string
  /** a scanned text */
  keyword: string
}

export interface SignData {
  user?: { id: number; icon?: string | null; name?: string; code?: string; openid?: string | null }
  bindid?: number | string
  /** today's sign-in and sign-out, "hh:mm" */
  times?: string[] | null
}

export interface ScanRecord {
  terminal: string
  tag: string
  subtype: string
  position: '片区签到' | '片区签退'
  bindid: number | string
}

declare module '../contract' {
  interface ApiContract {
    'sup/getBigOrderList': Call<PageRequest & ShelfFilter, PagedResult<ShelfOrder> & { title?: string; date?: string }>
    'sup/setOrderItemRecordData': Call<{ date: string; oiids: number[]; tag: 'seat'; source: string }, { seat?: number[] }>
    'sup/getSignData': Call<{ code: string }, SignData>
    'sup/saveScanRecord': Call<ScanRecord, unknown>
  }
}
