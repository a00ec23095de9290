/** One USB printer that a print may go to. */
export interface UsbPrinterEntry {
  key: string | number
  name?: string
  vid?: number
  pid?: number
  /** endpoint of the bulk transfer */
  ep?: number
}

export interface UsbTransferRequest {
  endpoint: number
  vendorId: number
  productId: number
  /** Base64 */
  data: string
  /** ms */
  timeout: number
}

/** One setting that the user is asked for before a print. */
export interface PrintField {
  /** its name in the request, and after a "$" in the content */
  field: string
  title?: string
  value?: any
  /** "int", "number", "choices"; anything else is a text */
  type?: string
  choices?: unknown[]
  valueKey?: string
  textKey?: string
  showType?: string
  /** the value is remembered for the next print of this kind */
  store?: boolean | number
}

/** What the print sheet adds to the request for a print, beside the value of each setting. */
export interface PrintTarget {
  _blename: string
  /** "cloud:" or "usb:" and the printer's id, or a Bluetooth id */
  _bleid: string
  /** of a receipt, in dots */
  width?: number
}

export interface PrintData {
  /** the server has printed by itself */
  printed?: boolean | number
  /** the bytes as Base64; for a cloud printer the key of the print */
  data?: string
  result?: unknown
}

export interface CloudPrinter {
  id: number
  name: string
  /** one of the printer types */
  tag: string | number
  tag_text?: string
  mcode: string
  mkey?: string
  able: boolean | number
  count?: number
}

export interface PrinterType {
  value: string | number
  name: string
}
