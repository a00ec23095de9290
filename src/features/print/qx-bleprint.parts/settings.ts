/*
 * Builds the job that a print sheet edits, and keeps its chosen values between prints. A request
 * gains the fixed fields of its type, then stored values replace the defaults by field name. After
 * editing, the values go back to storage under the same key and into the placeholders of the
 * content.
 */
import { $getStorage, $setStorage } from '@/services/device/storage'
import { asList } from '@/services/format/list'
import { $deepCopy } from '@/services/format/value'
import type { PrintRequest } from '@/services/sheets/print'
import type { PrintField, UsbPrinterEntry } from '@/types/print/print'

/** A request as the sheet shows it: with the settings of its type, and the values that were remembered. */
export interface PrintJob extends PrintRequest {
  title: string
  encode: string
  fields: PrintField[]
  usbDevices: UsbPrinterEntry[]
}

const labelFields: PrintField[] = [
  { field: 'gap', title: '标签间距(mm)', type: 'number', value: 2, store: true },
  { field: 'offsetx', title: 'X坐标偏移(mm)', type: 'number', value: 0, store: true },
  { field: 'offsety', title: 'Y坐标偏移(mm)', type: 'number', value: 0, store: true },
  { field: 'speed', title: '打印速度', type: 'choices', choices: [1, 3, 5, 7], value: 7, store: true },
]

const widths = [
  { value: 384, text: '58mm' },
  { value: 576, text: '80mm' },
]
const receiptFields: PrintField[] = [
  {
    field: 'width',
    title: '小票宽度',
    type: 'choices',
    choices: widths,
    valueKey: 'value',
    textKey: 'text',
    showType: 'radio',
    value: 384,
    store: true,
  },
]

/**
 * With key "a" the entry is "blep_a"; an empty key falls through to the api name. Requests with
 * neither share "blep_store".
 */
const storeKey = ({ key, apiname }: PrintRequest) => `blep_${key || apiname || 'store'}`

export function jobOf(request: PrintRequest): PrintJob {
  const fixed = request.type === 'label' ? labelFields : request.type === 'receipt' ? receiptFields : []
  const stored = $getStorage<Record<string, unknown>>(storeKey(request)) || {}
  // The copy keeps edits to a job's fields out of the module's own field lists, which every later
  // job starts from. `hasOwn` lets a stored 0 replace a default, as an offset may need.
  return $deepCopy({
    ...request,
    title: request.title ?? '打印标签',
    encode: request.encode ?? 'gb2312',
    usbDevices: asList(request.usbDevices),
    fields: [...fixed, ...asList(request.fields)].map((each) =>
      Object.hasOwn(stored, each.field) ? { ...each, value: stored[each.field] } : each,
    ),
  })
}

/**
 * When two fields share a name, the later one's value is kept, so a request's own field overrides
 * a fixed one here.
 */
export const valuesOf = (fields: PrintField[]): Record<string, unknown> =>
  Object.fromEntries(fields.map(({ field, value }) => [field, value]))

export function rememberValues(job: PrintJob): void {
  // Only fields flagged `store` survive to the next job; without such a field nothing is written.
  const kept = job.fields.filter(({ store }) => store)
  if (kept.length) $setStorage(storeKey(job), valuesOf(kept))
}

/** The content with the values in it. Long names go first, so that "$w" leaves "$width" whole. */
export const contentOf = ({ content, fields }: PrintJob): string =>
  [...fields]
    .sort((a, b) => String(b.field).length - String(a.field).length)
    .reduce((text, { field, value }) => text.replaceAll(`$${field}`, () => String(value ?? '')), String(content ?? ''))
