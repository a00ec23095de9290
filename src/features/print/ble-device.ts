import type { BluetoothLink, Characteristic } from '@/runtime/hardware/bluetooth'
import type { PageActions } from '@/services/actions/page-actions'
import { $base64 } from '@/services/format/encode'
import { $sleep } from '@/services/timing/sleep'

/** the smallest packet that every printer takes */
const CHUNK = 18
const ATTEMPTS = 3
const CLOSE_AFTER = 3000

export const bleErrorDialog = ({ $query }: PageActions, text: string) => $query(text, '错误')

type Link = Pick<BluetoothLink, 'connected' | 'connect' | 'services' | 'close'>

/** A Bluetooth printer. It is connected for a print, and let go a moment later so that other phones can reach it. */
export class BleDevice {
  private closeTimer: ReturnType<typeof setTimeout> | undefined
  private characteristic: Characteristic | undefined

  constructor(private readonly link: Link) {}

  /** Answers how many bytes were printed; for 0 the user has been told why. */
  async writeBytes(actions: PageActions, data: string): Promise<number> {
    clearTimeout(this.closeTimer)
    try {
      await this.connect(actions)
      this.characteristic ??= await this.findCharacteristic()
      if (this.characteristic) return await writeChunks(this.characteristic, $base64.toBytes(data))
      void bleErrorDialog(actions, '蓝牙设备没有可写入的特征，请检查设备或重启试试！')
    } catch (failure) {
      void bleErrorDialog(actions, JSON.stringify(failure instanceof Error ? failure.message : failure))
    } finally {
      this.closeTimer = setTimeout(() => this.link.close(), CLOSE_AFTER)
    }
    return 0
  }

  /** Printers need the pauses: they drop what comes right after the connection, or after another print. */
  private async connect(actions: PageActions): Promise<void> {
    if (!this.link.connected) {
      this.characteristic = undefined
      await this.link.connect(10_000)
      await $sleep(1000)
    }
    await $sleep(2000)
    if (this.link.connected) return
    await bleErrorDialog(actions, '连接蓝牙设备失败，可能是蓝牙设备未上电或已经被其他手机连接，请检查设备或重启试试！')
    throw new Error('连接蓝牙设备失败！')
  }

  private async findCharacteristic(): Promise<Characteristic | undefined> {
    for (const service of await this.link.services()) {
      // the standard's own services print nothing
      if (/^0000[12]/.test(service.uuid)) continue
      const found = (await service.characteristics()).find(({ writable }) => writable)
      if (found) return found
    }
    return undefined
  }
}

async function writeChunks(target: Characteristic, bytes: Uint8Array): Promise<number> {
  for (let start = 0; start < bytes.length; start += CHUNK) {
    for (let attempt = 1; ; attempt++) {
      try {
        await target.write(bytes.slice(start, start + CHUNK))
        break
      } catch (failure) {
        if (attempt === ATTEMPTS) throw failure
        await $sleep(250)
      }
    }
  }
  return bytes.length
}
