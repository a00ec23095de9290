import { shallowRef } from 'vue'
import { chooseBluetoothDevice, isBluetoothOn } from '@/runtime/hardware/bluetooth'
import { askForUsbDevice, hasUsb } from '@/runtime/hardware/usb'
import type { PageActions } from '@/services/actions/page-actions'
import { $hasUSBPrinter, printerIds } from '@/services/device/usb'
import { asList } from '@/services/format/list'
import { onUserSet, useUserStore } from '@/store/user'
import type { UsbPrinterEntry } from '@/types/print/print'
import { CLOUD, USB } from './contexts'

export interface FoundDevice {
  deviceId: string
  name: string
}

/** A browser shows only those services of a printer that were named beforehand: these are the common ones. */
const COMMON_SERVICES = [
  '49535343-fe7d-4ae5-8fa9-9fafd205e455',
  'e7810a71-73ae-499d-8c15-faa9aef0c3f2',
  ...['ff00', 'ffe0', 'fff0', 'fee7', 'ae30'].map((short) => `0000${short}-0000-1000-8000-00805f9b34fb`),
]
const services: string[] = import.meta.env.VITE_PRINTER_SERVICES?.toLowerCase().match(/[\da-f-]{36}/g) ?? COMMON_SERVICES

const RESCAN = '--重新扫描--'
const ALLOW_USB = '--连接USB打印机--'

export function labelOf({ name, deviceId }: FoundDevice): string {
  const label = (name || deviceId).replaceAll(':', '-')
  return label.length > 20 && label.indexOf('-') > 0 ? label.slice(0, label.indexOf('-')) : label
}

const isInCloud = ({ deviceId }: FoundDevice) => deviceId.startsWith(CLOUD)

const usbPrinter = ({ key, name }: UsbPrinterEntry): FoundDevice => ({ deviceId: USB + key, name: name || String(key) })

/** Finds the printers that the user can print to, and lets them choose one. */
export class BLEManager {
  /** the printer that prints go to until another one is chosen */
  readonly chosen = shallowRef<FoundDevice | null>(null)
  /** cloud and Bluetooth printers found so far; USB printers are those that each print allows */
  private devs: FoundDevice[] = []
  private scanned = false
  /** the user whose cloud printers are listed */
  owner: number | undefined

  /** Drops what was found in the cloud: the user, or their printers, have changed. */
  forgetCloud(): void {
    this.devs = this.devs.filter((device) => !isInCloud(device))
    this.scanned = false
    if (this.chosen.value?.deviceId.startsWith(CLOUD)) this.chosen.value = null
  }

  /** Null when the user closes the choice. Rejects, mostly with a text for the user, when there is nothing to choose. */
  async getDevice(actions: PageActions, usbDevices: UsbPrinterEntry[], rescan = false): Promise<FoundDevice | null> {
    if (rescan) this.devs = []
    if (!this.scanned || !this.devs.length) await this.findInCloud(actions)
    const attached = await Promise.all(usbDevices.map(({ vid, pid }) => $hasUSBPrinter(vid, pid)))
    const byCable = usbDevices.filter((_, index) => attached[index]).map(usbPrinter)
    const listed = [...this.devs.filter(isInCloud), ...byCable, ...this.devs.filter((device) => !isInCloud(device))]
    const unknown = hasUsb() ? usbDevices.filter((_, index) => !attached[index]) : []
    const hasChoice = listed.length > 0 || unknown.length > 0

    // what is in reach of Bluetooth is listed by the browser alone
    if (rescan || !hasChoice) {
      const isOn = await isBluetoothOn()
      const found = isOn && (await this.findInReach())
      if (found) return found
      if (!hasChoice) return Promise.reject(isOn ? '没有可用设备!!' : '当前设备蓝牙不可用')
    }

    const lines = [...listed.map(labelOf), ...(unknown.length ? [ALLOW_USB] : []), RESCAN]
    const index = await actions.$choiceAction(lines, '#000')
    if (index < listed.length) return listed[index] ?? null
    if (lines[index] === ALLOW_USB) await askForUsbDevice(unknown.map(({ vid, pid }) => printerIds(vid, pid)))
    return this.getDevice(actions, usbDevices, lines[index] === RESCAN)
  }

  private async findInCloud({ $send }: PageActions): Promise<void> {
    this.owner = useUserStore().user.id
    const reply = await $send('user/getPrinterList', { size: -1 }, { busy: '正在扫描设备...' })
    this.scanned = !!reply?.data
    const printers = asList(reply?.data?.items).map(({ id, name }) => ({ deviceId: CLOUD + id, name: `云端-${name}` }))
    this.devs = [...printers, ...this.devs.filter((device) => !isInCloud(device))]
  }

  private async findInReach(): Promise<FoundDevice | undefined> {
    const device = await chooseBluetoothDevice(services)
    if (!device) return undefined
    const found = { deviceId: device.id, name: device.name }
    this.devs = [...this.devs.filter(({ deviceId }) => deviceId !== found.deviceId), found]
    return found
  }
}

/** One for all print sheets. */
export const printers = new BLEManager()

onUserSet(({ id }) => {
  if (id !== printers.owner) printers.forgetCloud()
})
