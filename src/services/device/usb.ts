import { askForUsbDevice, bulkTransfer, findUsbDevice, hasUsb, type UsbIds } from '@/runtime/hardware/usb'
import { $base64 } from '@/services/format/encode'
import type { UsbTransferRequest } from '@/types/print/print'

/** The receipt printer that is built into the cashier terminals stands for ids that are not given. */
export const printerIds = (vendorId?: number, productId?: number): UsbIds => ({
  vendorId: Number(vendorId) || 0x154f,
  productId: Number(productId) || 0x1300,
})

/** Whether this is a cashier terminal, as far as the browser tells its maker. */
export const $isCashier = async (): Promise<boolean> => /SUNMI|neostra/i.test(navigator.userAgent)

export const $hasUSBPrinter = async (vendorId?: number, productId?: number): Promise<boolean> =>
  !!(await findUsbDevice(printerIds(vendorId, productId)))

/**
 * Sends a print to a USB printer; a truthy `data` says that it went out. False where the browser has no USB. It never
 * rejects. The first print to a printer asks the user to allow it.
 */
export async function $doPrint(request: UsbTransferRequest): Promise<false | { data?: number; code?: number; msg?: string }> {
  if (!hasUsb()) return false
  try {
    const ids = printerIds(request.vendorId, request.productId)
    const device = (await findUsbDevice(ids)) ?? (await askForUsbDevice([ids]))
    if (!device) return { code: 1, msg: 'no device' }
    return { data: await bulkTransfer(device, request.endpoint, $base64.toBytes(request.data), request.timeout || 3000) }
  } catch (error) {
    return { code: 2, msg: String(error) }
  }
}
