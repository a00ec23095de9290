import { randomUUID } from 'node:crypto'
import type { PrintData, PrintTarget } from '../../src/types/print/print'
import { marketSlice } from '../core/devices'
import { Refusal, type Context } from '../core/handlers'
import { steerings } from '../core/steer'
import { printerOf } from './printers'

/** prints that wait for their key */
const prepared = marketSlice(() => new Map<string, string>())
const printed = marketSlice((): { printer: string; text: string }[] => [])

/** What has come out of the market's cloud printers, the newest last. */
steerings.printed = (device) => printed(device)

/** What a handler answers to the print sheet: a key for a cloud printer, else the bytes. */
export function printData({ device }: Context, { _bleid }: Pick<PrintTarget, '_bleid'>, text: string, encode = 'gb2312'): PrintData {
  if (!String(_bleid).startsWith('cloud:')) return { data: printerBytes(text, encode) }
  const key = randomUUID()
  prepared(device).set(key, text)
  return { data: key }
}

export function printPrepared(context: Context, pid: number | string, key: string): void {
  const text = prepared(context.device).get(key)
  if (text === undefined) throw new Refusal('打印内容已失效')
  printInCloud(context, pid, text)
  prepared(context.device).delete(key)
}

/** Prints on one of the user's cloud printers. */
export function printInCloud(context: Context, pid: number | string, text: string): void {
  const printer = printerOf(context, pid)
  if (!printer.able) throw new Refusal('打印机未启用')
  printer.count = (printer.count ?? 0) + 1
  printed(context.device).push({ printer: printer.name, text })
}

/** For a receipt printer, as Base64: reset, the text, and paper enough to tear it off. */
export function printerBytes(text: string, encode = 'gb2312'): string {
  const lines = `\x1b@${text}\n\n\n`
  return Buffer.from(/^gb/i.test(encode) ? inGb2312(lines) : Buffer.from(lines)).toString('base64')
}

let pairs: Map<string, number[]> | undefined

/** Node only reads this encoding, so the table is made by reading all of it once. */
function inGb2312(text: string): Uint8Array {
  if (!pairs) {
    const decoder = new TextDecoder('gbk')
    pairs = new Map()
    for (let row = 0xa1; row <= 0xf7; row++)
      for (let cell = 0xa1; cell <= 0xfe; cell++) pairs.set(decoder.decode(Uint8Array.of(row, cell)), [row, cell])
  }
  return Uint8Array.from([...text].flatMap((char) => (char < '\x80' ? [char.charCodeAt(0)] : (pairs!.get(char) ?? [0x3f]))))
}
