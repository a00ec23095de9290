const bleErrorTable = {
  10001: '当前蓝牙适配器不可用',
  10002: '没有找到指定设备',
  10003: '连接失败',
  10004: '没有找到指定服务',
  10005: '没有找到指定特征值',
  10006: '当前连接已断开',
  10007: '当前特征值不支持此操作',
  10008: '其余所有系统上报的异常',
}

/** What everything here rejects with. */
export interface BleFailure {
  errCode: keyof typeof bleErrorTable
  errMsg: string
}

const failure = (errCode: BleFailure['errCode']): BleFailure => ({ errCode, errMsg: bleErrorTable[errCode] })

/** The devices that the user has chosen in the browser's list, by id. */
const allowed = new Map<string, BluetoothDevice>()

export const isBluetoothOn = async (): Promise<boolean> => !!(await navigator.bluetooth?.getAvailability().catch(() => false))

/**
 * The browser's list of what is in reach; nothing when the user closes it. Only the named services of the chosen device
 * can be seen afterwards. The browser asks only shortly after a tap.
 */
export async function chooseBluetoothDevice(services: string[]): Promise<{ id: string; name: string } | undefined> {
  try {
    const device = await navigator.bluetooth.requestDevice({ acceptAllDevices: true, optionalServices: services })
    allowed.set(device.id, device)
    return { id: device.id, name: device.name ?? '' }
  } catch (error) {
    if (['NotFoundError', 'SecurityError'].includes((error as Error).name)) return undefined
    throw failure(10001)
  }
}

export interface Characteristic {
  /** takes a write with response */
  writable: boolean
  write(bytes: Uint8Array<ArrayBuffer>): Promise<void>
}

export interface Service {
  uuid: string
  characteristics(): Promise<Characteristic[]>
}

/** The link to a device that the user has chosen. */
export class BluetoothLink {
  constructor(private readonly id: string) {}

  private get gatt(): BluetoothRemoteGATTServer | undefined {
    return allowed.get(this.id)?.gatt
  }

  get connected(): boolean {
    return !!this.gatt?.connected
  }

  async connect(timeout: number): Promise<void> {
    if (!this.gatt) throw failure(10002)
    let timer: ReturnType<typeof setTimeout> | undefined
    try {
      await Promise.race([this.gatt.connect(), new Promise((_, reject) => (timer = setTimeout(reject, timeout)))])
    } catch {
      this.close()
      throw failure(10003)
    } finally {
      clearTimeout(timer)
    }
  }

  async services(): Promise<Service[]> {
    const services = await this.listed(this.gatt!.getPrimaryServices(), 10004)
    return services.map((service) => ({
      uuid: service.uuid,
      characteristics: async () =>
        (await this.listed(service.getCharacteristics(), 10005)).map((each) => ({
          writable: each.properties.write,
          write: (bytes) =>
            each.writeValueWithResponse(bytes).catch((error: Error) => this.fail(error.name === 'NotSupportedError' ? 10007 : 10008)),
        })),
    }))
  }

  close(): void {
    this.gatt?.disconnect()
  }

  /** The browser reports an empty list as an error. */
  private listed<T>(asked: Promise<T[]>, code: BleFailure['errCode']): Promise<T[]> {
    return asked.catch((error: Error) => (error.name === 'NotFoundError' ? [] : this.fail(code)))
  }

  private fail(code: BleFailure['errCode']): never {
    throw failure(this.connected ? code : 10006)
  }
}
