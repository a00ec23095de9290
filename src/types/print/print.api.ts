/*
 * Merges the calls for cloud printers and print data into the shared `ApiContract`. For a cloud
 * printer, the `data` of a `PrintData` answer is a key, which `user/printWithDataKey` takes
 * together with the printer's id.
 */
import type { CloudPrinter, PrintData, PrinterType, PrintTarget } from './print'

declare module '../contract' {
  interface ApiContract {
    'user/getPrinterList': Call<PageRequest & { q__name__icontains?: string }, PagedResult<CloudPrinter> & { printertypes?: PrinterType[] }>
    'user/saveUserPrinter': Call<Partial<CloudPrinter>, CloudPrinter>
    'user/delUserPrinter': Call<{ pid: number }, boolean>
    'user/testUserPrinter': Call<{ pid: number; templ_name: string }, boolean>
    'user/printWithDataKey': Call<{ key: string; pid: string }, boolean>
    'pre/getTextEncode': Call<PrintTarget & { text: string; encode: string }, PrintData>
    'sup/getOrdersReceiptDataV2': Call<PrintTarget & { oids: number[]; _print?: number }, PrintData>
  }
}
