import { heldByPage, isGone, type Actor } from '@/runtime/pages'
import { $toast } from '@/services/dialogs/dialogs'
import type { PrintField, UsbPrinterEntry } from '@/types/print/print'

/** What to print, with the settings that the user is asked for. */
export interface PrintRequest {
  /** adds the settings of a label or the width of a receipt */
  type?: 'label' | 'receipt' | (string & {})
  title?: string
  /** the settings are remembered under it */
  key?: string
  /** gives the printer's data; without it `content` is printed */
  apiname?: string
  param?: Record<string, unknown>
  content?: string
  encode?: string
  fields?: PrintField[]
  usbDevices?: UsbPrinterEntry[]
}

export interface PrintResult {
  ok: true
  /** every setting by name */
  vars: Record<string, unknown>
  result?: unknown
}

/**
 * Prints, through the `<qx-bleprint />` that the page holds; nothing when the user cancels. On the stand-in server the
 * handler of `apiname` answers with `printData` of server/print/jobs; in tests see `printInCloud` of tests/support/hardware.
 */
export async function $bleprint(by: Actor, request: PrintRequest): Promise<PrintResult | undefined> {
  if (isGone(by)) return
  const sheet = heldByPage<{ readyPrint(request: PrintRequest): Promise<PrintResult | undefined> }>(by, 'bleprint')
  if (!sheet) {
    void $toast('页面中需先注入<qx-bleprint ref="bleprint"></qx-bleprint>')
    return
  }
  return sheet.readyPrint(request)
}
