/*
 * Turns a print job into bytes composed by the server and writes them to the chosen Bluetooth
 * printer. A reply marked `printed` skips the device altogether.
 */
import { withScreenOn } from '@/runtime/hardware/wake-lock'
import type { PageActions } from '@/services/actions/page-actions'
import type { PrintResult } from '@/services/sheets/print'
import type { PrintData } from '@/types/print/print'
import { createDeviceContext } from '../contexts'
import type { FoundDevice } from '../manager'
import { contentOf, valuesOf, type PrintJob } from './settings'

const NOTHING = '无可打印内容'

/** Has the server compose the print for that printer, and delivers it. Rejects with what the user is to be told. */
export async function print(actions: PageActions, job: PrintJob, printer: FoundDevice): Promise<PrintResult> {
  const vars = valuesOf(job.fields)
  const text = contentOf(job)
  if (!job.apiname && !text) throw new Error(NOTHING)

  // Later spreads win: an entry in `job.param` replaces a field value or printer detail of the
  // same name. The filled-in text goes along only when the job names no api of its own.
  const request = {
    ...vars,
    _blename: printer.name,
    _bleid: printer.deviceId,
    ...job.param,
    ...(!job.apiname && { text, encode: job.encode }),
  }
  const reply = await actions.$busy(() => actions.callAny(job.apiname || 'pre/getTextEncode', request), '获取数据...')
  const { printed, data, result }: PrintData = reply?.data ?? {}
  if (!printed) {
    if (!data) throw new Error(NOTHING)
    const context = await createDeviceContext(actions, printer.deviceId, job.usbDevices)
    // No context and a count of 0 bytes both end in the error below.
    const written = context && (await actions.$busy(() => withScreenOn(() => context.writeBytes(data)), '打印中...'))
    if (!written) throw new Error('打印失败')
  }
  return { vars, ok: true, ...(result !== undefined && { result }) }
}
