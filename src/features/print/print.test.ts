/*
 * Runs the Bluetooth printing path against a fake connection and a fake clock, then checks printer
 * labels and remembered settings. Each simulated printer records the size of every chunk it
 * accepts, so a test can compare the bytes reported with the chunks delivered and the dialogs
 * shown. The clock has to be moved by hand, because the device code waits on timers.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { unitPage } from '../../../tests/support/unit-page'
import { BleDevice } from './ble-device'
import { labelOf } from './manager'
import { contentOf, jobOf, rememberValues, valuesOf } from './qx-bleprint.parts/settings'

const $query = vi.fn()
const { actions } = unitPage({ $query })

beforeEach(() => {
  vi.useFakeTimers()
  $query.mockClear()
})
afterEach(() => void vi.useRealTimers())

function printer({ uuid = '0000ff00', failures = 0, staysConnected = true } = {}) {
  const chunks: number[] = []
  // The counter drops with every attempt, so the first `failures` writes reject and record no
  // chunk. With 2 the print still completes; with 3 it ends at 0 bytes and one dialog.
  const write = async (bytes: Uint8Array) => (failures-- > 0 ? Promise.reject({ errCode: 10008 }) : void chunks.push(bytes.length))
  const link = {
    connected: false,
    connect: vi.fn(async () => void (link.connected = staysConnected)),
    services: async () => [{ uuid, characteristics: async () => [{ writable: true, write }] }],
    close: () => void (link.connected = false),
  }
  const device = new BleDevice(link)
  async function print(): Promise<number> {
    let count: number | undefined
    // This is not awaited: the promise settles only as the loop below moves the fake clock on.
    void device.writeBytes(actions, btoa('x'.repeat(37))).then((written) => (count = written))
    while (count === undefined) await vi.advanceTimersByTimeAsync(250)
    return count
  }
  return { link, chunks, print }
}

test.each([
  [{ failures: 2 }, 37, []],
  [{ failures: 3 }, 0, ['{"errCode":10008}']],
  [{ uuid: '000018f0' }, 0, ['蓝牙设备没有可写入的特征，请检查设备或重启试试！']],
  [{ staysConnected: false }, 0, [expect.stringContaining('蓝牙设备未上电'), '"连接蓝牙设备失败！"']],
])('a Bluetooth printer with %o takes %i bytes', async (kind, count, dialogs) => {
  const { chunks, print } = printer(kind)
  expect(await print()).toBe(count)
  // 37 bytes arrive as 18 + 18 + 1.
  expect(chunks).toEqual(count ? [18, 18, 1] : [])
  expect($query.mock.calls.map(([text]) => text)).toEqual(dialogs)
})

test('its connection serves a print that follows within three seconds', async () => {
  const { link, print } = printer()
  await print()
  await vi.advanceTimersByTimeAsync(2000)
  await print()
  expect(link.connect).toHaveBeenCalledTimes(1)
  await vi.advanceTimersByTimeAsync(4000)
  await print()
  expect(link.connect).toHaveBeenCalledTimes(2)
})

test.each([
  ['AA:BB:CC:DD:EE:FF', 'AA-BB-CC-DD-EE-FF'],
  ['Printer-0123456789abcdef', 'Printer'],
  ['Printer0123456789abcdefgh', 'Printer0123456789abcdefgh'],
])('%s is listed as %s', (name, label) => {
  expect(labelOf({ name, deviceId: '1' })).toBe(label)
})

test('settings are remembered for their own kind of print, and fill the content', () => {
  const request = { type: 'receipt', key: 'a', content: '$width/$w', fields: [{ field: 'w', value: '$&' }] }
  const job = jobOf(request)
  expect(contentOf(job)).toBe('384/$&')
  // This overwrites "w" too, but that field has no `store` flag, so the job built next shows "$&"
  // again while the width stays 576.
  for (const field of job.fields) field.value = 576
  rememberValues(job)
  expect(valuesOf(jobOf(request).fields)).toEqual({ width: 576, w: '$&' })
  expect(valuesOf(jobOf({ ...request, key: 'b' }).fields).width).toBe(384)
})
