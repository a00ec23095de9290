/*
 * Tests printing to cloud printers and to a USB printer faked inside the page, and the management
 * of cloud printers. Failures come from bent replies, and the `printed` log shows what really
 * reached a printer. Checking that log as a whole also proves that refused attempts printed
 * nothing.
 */
import { expect, test, type Device } from '../support/device'

const tap = ({ page }: Device, name: string) => page.getByRole('button', { name, exact: true }).click()

test('a receipt goes to the cloud printer; a failed print keeps the sheet, and its settings are remembered', async ({ device }) => {
  const { page, top } = device
  await device.steer('signIn', 'supplier')
  await device.open('/pages/utils/test')
  await tap(device, 'BLE打印测试')
  await top.getByRole('radio', { name: '80mm' }).click()
  await tap(device, '确定打印')
  await tap(device, '取消')
  await expect(page.getByText('未选择打印机')).toBeVisible()
  await device.steer('bend', { api: 'user/printWithDataKey', reply: { code: 1, msg: '缺纸' }, times: 1 })
  await tap(device, '确定打印')
  await tap(device, '云端-前台小票机')
  await expect(page.getByText('打印失败')).toBeVisible()
  // The first failure was a refusal with a reply; this one brings no usable answer and needs a
  // different message.
  await device.steer('bend', { api: 'user/printWithDataKey', status: 502, times: 1 })
  // No printer is picked this time, so the choice made before the failure is still in force.
  await tap(device, '确定打印')
  await expect(page.getByText('没有收到打印结果')).toBeVisible()
  await tap(device, '取消打印')

  await tap(device, 'BLE打印测试')
  // The sheet was closed in between, so the paper width has been remembered beyond it.
  await expect(top.getByRole('radio', { name: '80mm' })).toBeChecked()
  await tap(device, '确定打印')
  await expect(top.getByText('打印小票')).toBeHidden()
  // One entry in all: the cancelled choice and the two failures left nothing printed.
  await expect.poll(() => device.steer('printed')).toEqual([{ printer: '前台小票机', text: expect.stringContaining('订单 159') }])
  const [first] = await device.calls('sup/getOrdersReceiptDataV2')
  // The 80mm chosen on the sheet is sent as a width of 576, together with the name and id of the
  // chosen cloud printer.
  expect(first!.request).toMatchObject({ width: 576, _print: 1, oids: [159], _blename: '云端-前台小票机', _bleid: 'cloud:301' })
})

test('a USB printer is offered to the print that names it, and to no other', async ({ device }) => {
  const { page } = device
  // Init scripts run before the scripts of the page, so the fake devices are in place when it
  // first looks for them.
  await page.addInitScript(() => {
    const done = async () => {}
    const endpoints = [{ direction: 'out', type: 'bulk', endpointNumber: 2 }]
    const printer = {
      vendorId: 7,
      productId: 8,
      open: done,
      close: done,
      claimInterface: done,
      configuration: { interfaces: [{ interfaceNumber: 0, alternate: { endpoints } }] },
      async transferOut(endpoint: number, bytes: Uint8Array) {
        // Keeps the last transfer on the window, where the test reads it back; reporting the full
        // length tells the caller that nothing is left to send.
        Object.assign(window, { sent: [endpoint, new TextDecoder('gbk').decode(bytes)] })
        return { status: 'ok', bytesWritten: bytes.length }
      },
    }
    // `navigator.usb` cannot simply be assigned, so the property is redefined on the object
    // itself.
    Object.defineProperty(navigator, 'usb', { value: { getDevices: async () => [printer] } })
    Object.defineProperty(navigator, 'bluetooth', { value: undefined })
  })
  // Without cloud printers the USB printer is the one left to choose.
  await device.steer('bend', { api: 'user/getPrinterList', reply: { code: 0, data: { items: [] } } })
  await device.open(`/pages/home/web?urlb64=${btoa('/t1.html')}`)
  await expect(device.title).toHaveText('网页接口测试')
  // Sends from within the embedded frame, as the web page itself would; the data is passed along
  // as an argument because the function runs in the browser.
  const print = (data: object) => page.frame({ url: /t1/ })!.evaluate((each) => (window as any).send({ action: 'print', data: each }), data)
  await print({ content: '玫瑰', usbDevices: [{ key: 'desk', name: '收银台', vid: 7, pid: 8, ep: 2 }] })
  await tap(device, '收银台')
  // The content arrives on endpoint 2, the `ep` that was named, with a short prefix and three line
  // feeds around it.
  await expect.poll(() => page.evaluate(() => (window as any).sent)).toEqual([2, '\x1b@玫瑰\n\n\n'])
  await expect(device.top.locator('iframe')).toBeVisible()
  // This print names no USB device, so the connected printer is not offered and the missing
  // Bluetooth is reported.
  await print({ content: '百合' })
  await expect(page.getByText('当前设备蓝牙不可用')).toBeVisible()
})

test('cloud printers are added, tested and deleted; a refusal keeps the form and is no success', async ({ device }) => {
  const { page, top } = device
  await device.steer('signIn', 'keeper')
  await device.open('/pages/tools/printerlist')
  // Buttons repeat on each card, so they are looked up within the card of the named printer.
  const inCard = (name: string, button: string) => top.getByRole('article', { name }).getByRole('button', { name: button, exact: true })
  const confirm = () => page.locator('.van-dialog').getByRole('button', { name: '确定' }).click()
  await inCard('冷库标签机', '测试').click()
  await confirm()
  await expect(page.getByText('打印机未启用')).toBeVisible()
  await expect(page.getByText('开始打印')).toBeHidden()

  await tap(device, '添加打印机')
  await top.getByRole('radio', { name: '80小票机' }).click()
  await top.getByPlaceholder('请填写打印机名称').fill('后门')
  await top.getByPlaceholder('请填写机器码').fill('400')
  await tap(device, '确定')
  await expect(page.getByText('请输入机器秘钥')).toBeVisible()
  await expect.poll(async () => (await device.calls('user/saveUserPrinter'))[0]?.request.able ?? '').toBe('')
  await top.getByPlaceholder('请填写机器秘钥').fill('k')
  await tap(device, '确定')
  await inCard('后门', '测试2').click()
  await confirm()
  await expect(page.getByText('开始打印')).toBeVisible()
  // Only the new printer has printed; the refused test of the disabled one left no entry.
  await expect.poll(() => device.steer('printed')).toEqual([{ printer: '后门', text: '测试页 printertest.xml' }])
  await inCard('后门', '删除').click()
  await confirm()
  // The added printer is gone again and two cards remain.
  await expect(top.getByRole('article')).toHaveCount(2)
})
