/*
 * Prints a receipt to a Bluetooth printer that is emulated through the browser's debugging
 * protocol. One session plays the radio and answers each operation, and another answers the device
 * prompt of the page. The bytes accepted by the emulated printer are collected and finally decoded
 * as one text.
 */
import { expect, fullBrowser, test } from '../support/device'

test.use(fullBrowser('--enable-blink-features=WebBluetooth'))

const address = '09:09:09:09:09:09'
const serviceUuid = '0000ff00-0000-1000-8000-00805f9b34fb'

test('a receipt reaches a Bluetooth printer in small chunks, past a write that fails', async ({ device, browser, context }) => {
  const { page, top } = device
  // The radio belongs to the whole browser, whereas the device prompt below needs a session on the
  // page.
  const radio: any = await browser.newBrowserCDPSession()
  const emulate = (order: string, fields: object) => radio.send(`BluetoothEmulation.${order}`, fields)
  await emulate('enable', { state: 'powered-on', leSupported: true })
  await emulate('simulatePreconnectedPeripheral', { address, name: 'Printer-01', manufacturerData: [], knownServiceUuids: [serviceUuid] })
  // The steps depend on each other: the peripheral must exist before its service, whose returned
  // id the characteristic needs.
  const { serviceId } = await emulate('addService', { address, serviceUuid })
  await emulate('addCharacteristic', { serviceId, characteristicUuid: serviceUuid.replace('ff00', 'ff02'), properties: { write: true } })
  // An operation stays pending until it is answered; code 0 reports success.
  radio.on('BluetoothEmulation.gattOperationReceived', ({ type }: any) =>
    emulate('simulateGATTOperationResponse', { address, type, code: 0 }),
  )
  const chunks: Buffer[] = []
  let writes = 0
  radio.on('BluetoothEmulation.characteristicOperationReceived', ({ characteristicId, type, data }: any) => {
    // The second write is refused and its bytes are not kept, so the text is complete only if that
    // chunk is sent again.
    const fails = ++writes === 2
    if (!fails) chunks.push(Buffer.from(data, 'base64'))
    return emulate('simulateCharacteristicOperationResponse', { characteristicId, type, code: fails ? 1 : 0 })
  })

  await device.steer('signIn', 'supplier')
  await device.open('/pages/utils/test')
  const chooser = await context.newCDPSession(page)
  await chooser.send('DeviceAccess.enable')
  let chosen = false
  chooser.on('DeviceAccess.deviceRequestPrompted', ({ id, devices: [found] }) => {
    // the browser does not survive a second choice
    if (found && !chosen) void chooser.send('DeviceAccess.selectPrompt', { id, deviceId: found.id })
    // A prompt may arrive with no device in it yet; only one that had a device counts as the
    // choice.
    chosen ||= !!found
  })
  await top.getByRole('button', { name: 'BLE打印测试' }).click()
  await top.getByRole('button', { name: '确定打印' }).click()
  await page.getByRole('button', { name: '--重新扫描--' }).click()
  await expect(top.getByRole('button', { name: 'Printer-01' })).toBeVisible()
  await expect(top.getByText('打印小票')).toBeHidden({ timeout: 15_000 })
  // All chunks but the last must be 18 bytes; the last holds the remainder.
  expect(chunks.slice(0, -1).every(({ length }) => length === 18)).toBe(true)
  // Joined before decoding, because a cut at 18 bytes can split a two-byte GBK character.
  expect(new TextDecoder('gbk').decode(Buffer.concat(chunks))).toMatch(/斗南阳光玫瑰园\n-{32}\n订单 159\n-{32}\n谢谢惠顾/)
})
