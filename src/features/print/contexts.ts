import { BluetoothLink } from '@/runtime/hardware/bluetooth'
import type { PageActions } from '@/services/actions/page-actions'
import { $doPrint } from '@/services/device/usb'
import type { UsbPrinterEntry } from '@/types/print/print'
import { BleDevice, bleErrorDialog } from './ble-device'

export const CLOUD = 'cloud:'
export const USB = 'usb:'

/** The way to one printer. `writeBytes` takes what the server prepared, and answers 0 when it was not delivered. */
export interface DeviceContext {
  writeBytes(data: string): Promise<number>
}

const cloudDevice = ({ $callapi }: PageActions, pid: string): DeviceContext => ({
  async writeBytes(key) {
    const reply = await $callapi('user/printWithDataKey', { key, pid })
    // it may stand far away, and have printed all the same
    if (!reply) throw new Error('没有收到打印结果，请先查看打印机')
    return reply.data ? key.length : 0
  },
})

const usbDevice = ({ ep, vid, pid }: UsbPrinterEntry): DeviceContext => ({
  async writeBytes(data) {
    const reply = await $doPrint({ endpoint: ep || 0, vendorId: vid || 0, productId: pid || 0, data, timeout: 3000 })
    return reply && reply.data ? data.length : 0
  },
})

/** A Bluetooth printer keeps its connection from one print to the next. */
const deviceContextMap = new Map<string, BleDevice>()

export async function createDeviceContext(
  actions: PageActions,
  deviceId: string,
  usbDevices: UsbPrinterEntry[],
): Promise<DeviceContext | null> {
  if (deviceId.startsWith(CLOUD)) return cloudDevice(actions, deviceId.slice(CLOUD.length))
  if (deviceId.startsWith(USB)) {
    const entry = usbDevices.find(({ key }) => USB + key === deviceId)
    if (entry) return usbDevice(entry)
    await bleErrorDialog(actions, `创建设备上下文失败:${deviceId}`)
    return null
  }
  if (!deviceContextMap.has(deviceId)) deviceContextMap.set(deviceId, new BleDevice(new BluetoothLink(deviceId)))
  return { writeBytes: (data) => deviceContextMap.get(deviceId)!.writeBytes(actions, data) }
}
