import { needCode } from '@/runtime/need-code'
import { isGone, type Actor } from '@/runtime/pages'
import { $checkPermission } from './permission'

export interface ScanResult {
  /** every kind of bar code counts as "EAN_13" */
  scanType: 'QR_CODE' | 'EAN_13'
  result: string
}

const BAR_CODE = /^(?:EAN_13|UPC_A|UPC_C|CODABAR|CODE_128|CODE_25),/

/** Scanners put the kind of a bar code before its text. */
export function normalizeScanResult(text: string): ScanResult {
  const result = text.replace(BAR_CODE, '')
  return { scanType: result === text ? 'QR_CODE' : 'EAN_13', result }
}

/** Reads one QR code or bar code with the camera. Rejects when nothing was read, and shows nothing of its own. */
export async function $scanCode(by: Actor): Promise<ScanResult> {
  if (!(await $checkPermission(by, 'scancode'))) return Promise.reject('无权限')
  const scanner = await needCode(() => import('@/runtime/camera/scan'))
  const code = !isGone(by) && (await scanner?.scanOnce())
  if (!code) throw new Error('scanCode:fail cancel')
  return normalizeScanResult(code.type === 'QR_CODE' ? code.text : `${code.type},${code.text}`)
}
