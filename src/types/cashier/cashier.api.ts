import type { UsbTransferRequest } from '../print/print'
import type { Product } from '../product/product'

export interface ScannedProduct extends Product {
  /** its supplier sells */
  supplier_trade?: boolean
  /** its sub-station */
  whid?: { id: number } | null
}

/** A line of a sale at the desk. */
export interface DeskItem {
  product_id: number
  quantity: number
  /** the unit price set at the desk, 0 for none */
  setprice: number
  isvdqcsyt: true
}

declare module '../contract' {
  interface ApiContract {
    'mall/getProductByScan': Call<{ pid: number | string }, ScannedProduct>
    /** what a JSON list of desk items costs, yuan */
    'mall/readyFastOrder': Call<{ itemsjson: string }, { money: number }>
    /** the receipt, ready for the desk's printer */
    'sup/getOrdersReceiptData': Call<{ oids: number[] }, UsbTransferRequest>
  }
}
