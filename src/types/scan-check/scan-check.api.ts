import type { CaseDetail, ScanBigOrder, ShortageBigOrder } from './scan-check'

/** One big order, or those of a day; what is not given is null. */
export interface ScanScope {
  boid: number | string | null
  date: string | null
}

declare module '../contract' {
  interface ApiContract {
    'user/getOrderScan': Call<ScanScope, { scancodes?: string[] | null; items?: ScanBigOrder[] | null }>
    'user/updateOrderScan': Call<{ code: string }, object>
    'user/getNotpassOrderItem': Call<ScanScope, { items?: ShortageBigOrder[] | null }>
    'user/exportScanOrder': Call<ScanScope, { url: string; title?: string; fileType?: string; isImage?: boolean; share?: boolean }>
    'main/getCaseDetail': Call<{ case_no: string }, CaseDetail>
  }
}
