/*
 * Tests code scanning with a browser whose camera plays a film drawn beforehand, and with pictures
 * picked from the album. The film is written before the tests and removed after them, and the
 * browser flags point at the same path. What a scan gave is read from the status element of the
 * test page.
 */
import { rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { drawCode, filmCode } from '../support/codes'
import { expect, fullBrowser, test, type Device } from '../support/device'

/**
 * The process id keeps workers that run side by side from overwriting or deleting each other's
 * film.
 */
const FILM = `${tmpdir()}/code-${process.pid}.y4m`

// The code holds a link with words behind it; the first test expects just the 55 out of it.
test.beforeAll(async () => writeFileSync(FILM, await filmCode('https://elsewhere.example/qrcode/product/55 and more')))
test.afterAll(() => rmSync(FILM))
test.use(fullBrowser('--use-fake-device-for-media-stream', `--use-file-for-fake-video-capture=${FILM}`))

const tap = (device: Device, name: string) => device.top.getByRole('button', { name, exact: true }).click()

test('the camera reads a code, and what it stands for is opened', async ({ device, context }) => {
  await context.grantPermissions(['camera'])
  const foreign: string[] = []
  // Must be attached before the page opens, or early requests go unseen. Blob addresses have an
  // empty hostname and would otherwise count as foreign.
  device.page.on(
    'request',
    (request) => new URL(request.url()).hostname !== 'localhost' && !request.url().startsWith('blob:') && foreign.push(request.url()),
  )
  await device.open('/pages/utils/test?show=device')
  await tap(device, '扫商品')
  await expect(device.top.getByRole('status')).toHaveText('"55"')
  await tap(device, '扫码打开')
  await expect(device.page).toHaveURL(/#\/pages\/mall\/scanPurchase$/)
  await expect.poll(() => device.calls('mall/getProductByScan')).toMatchObject([{ request: { pid: '55' } }])
  expect(foreign).toEqual([])
})

test('a step back leaves the camera before the page', async ({ device, context }) => {
  await context.grantPermissions(['camera'])
  await device.open('/pages/utils/test?show=device')
  // Without its decoder the scanner cannot read the film, so no result can arrive before the step
  // back.
  await device.page.route('**/zxing_reader*.wasm', (route) => route.abort())
  await tap(device, '扫码')
  await expect(device.page.getByText('将二维码或条形码放入框内')).toBeVisible()
  await device.page.goBack()
  await expect(device.top.getByRole('status')).toHaveText(/cancel/)
  await expect(device.page).toHaveURL(/utils\/test/)
})

test('without permission there is an explanation, and a no opens no camera', async ({ device }) => {
  await device.open('/pages/utils/test?show=device')
  // The second round shows that a refusal is not remembered: the explanation comes up again.
  for (let time = 0; time < 2; time++) {
    await tap(device, '扫码')
    await device.page.getByRole('dialog').filter({ hasText: '我们将获取您的摄像头权限，用于识别二维码' }).getByText('取消').click()
    await expect(device.top.getByRole('status')).toHaveText('无权限')
  }
})

test('codes are read from pictures of the album too', async ({ device, context }) => {
  await context.grantPermissions(['camera'])
  // a camera that sees nothing
  await device.page.addInitScript(() => (navigator.mediaDevices.getUserMedia = () => Promise.reject(new DOMException('', 'NotFoundError'))))
  // Init scripts run when a page loads, so the camera has to be replaced before this call.
  await device.open('/pages/utils/test?show=device')
  // Format drawn, text in the code, then expected type and result. The first QR text is cut at its
  // first comma, so `EAN_13` becomes the type and the rest keeps its own comma. The second also
  // has a comma, but what stands before it is no type, so the text stays whole. The bar codes are
  // expected as `EAN_13` whatever their real format is.
  const cases = [
    ['QRCode', 'EAN_13,a link, with commas', 'EAN_13', 'a link, with commas'],
    ['QRCode', '鲜花, 扫码', 'QR_CODE', '鲜花, 扫码'],
    ['EAN13', '6901234567892', 'EAN_13', '6901234567892'],
    ['UPCA', '036000291452', 'EAN_13', '036000291452'],
    ['Code128', 'SN-6901234567890', 'EAN_13', 'SN-6901234567890'],
    ['Codabar', 'A123456B', 'EAN_13', 'A123456B'],
    ['ITF', '12345678901231', 'EAN_13', '12345678901231'],
  ] as const
  for (const [format, text, scanType, result] of cases) {
    await tap(device, '扫码')
    await expect(device.page.getByText('没有可用的摄像头')).toBeVisible()
    const chooser = device.page.waitForEvent('filechooser')
    await device.page.getByRole('button', { name: '相册' }).click()
    await (await chooser).setFiles({ name: 'code.png', mimeType: 'image/png', buffer: await drawCode(text, format) })
    // `format` is the message of the assertion, so a failure names the case.
    await expect(device.top.getByRole('status'), format).toHaveText(JSON.stringify({ scanType, result }))
  }
})
