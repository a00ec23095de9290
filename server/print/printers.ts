/*
 * Keeps each user's cloud printers and looks them up for the signed-in user. The lookups hand out
 * the stored records, so callers change them directly.
 */
import type { CloudPrinter, PrinterType } from '../../src/types/print/print'
import { userSlice } from '../core/devices'
import { Refusal, signedIn, type Context } from '../core/handlers'

/**
 * A printer's tag holds one of these values, and saving refuses other tags.
 */
export const printertypes: PrinterType[] = [
  { value: 'receipt58', name: '58小票机' },
  { value: 'receipt80', name: '80小票机' },
  { value: 'label', name: '标签机' },
]

/** Everybody but a new user has a printer that works, and one that is switched off. */
const printers = userSlice(({ id, hasPast }): CloudPrinter[] =>
  hasPast
    ? [
        { id: id * 100 + 1, name: '前台小票机', tag: 'receipt58', mcode: `40046${8100 + id}`, mkey: 'stand-in', able: true, count: 326 },
        { id: id * 100 + 2, name: '冷库标签机', tag: 'label', mcode: `40047${2600 + id}`, mkey: 'stand-in', able: false, count: 48 },
      ]
    : [],
)

export const printersOf = (context: Context): CloudPrinter[] => printers(context.device, signedIn(context))

/**
 * Accepts the id as text or number. It searches only the user's own list, so another user's
 * printer counts as missing.
 */
export function printerOf(context: Context, pid: number | string): CloudPrinter {
  const printer = printersOf(context).find(({ id }) => id === Number(pid))
  if (!printer) throw new Refusal('打印机不存在')
  return printer
}
