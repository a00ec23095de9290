import { isOutlived, heldByPage } from '@/runtime/pages'
import { $toast } from '@/services/dialogs/dialogs'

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
  fields?: object[]
  usbDevices?: object[]
}

export interface PrintResult {
  ok: true
  /** every setting by name */
  vars: Record<string, unknown>
  result?: unknown
}

/** Prints, through the page's print sheet; nothing when the user cancels. */
export async function $bleprint(request: PrintRequest): Promise<PrintResult | undefined> {
  if (isOutlived()) return
  const sheet = heldByPage<{ readyPrint(request: PrintRequest): Promise<PrintResult | undefined> }>('bleprint')
  if (!sheet) {
    void $toast('页面中需先注入<qx-bleprint ref="bleprint"></qx-bleprint>')
    return
  }
  return sheet.readyPrint(request)
}
