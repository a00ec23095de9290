/*
 * Drives the media buttons of one test page in a real browser: picking and previewing pictures,
 * playing a picked video, downloading a file and looking up a place. Each test opens that page
 * itself and presses its buttons through `tap`. File choosers, downloads and new tabs are listened
 * for before the tap that causes them, because an event that fires before anyone waits for it is
 * lost. The picture and the video are made in the browser, so their sizes and formats are known
 * here.
 */
import type { Page } from '@playwright/test'
import { expect, test, type Device } from '../support/device'

const tap = (device: Device, name: string) => device.top.getByRole('button', { name, exact: true }).click()

/** Two seconds of a moving square, recorded by the browser itself. */
async function recordVideo(page: Page): Promise<Buffer> {
  // `evaluate` hands back only serialisable values, so the bytes travel as a base64 string and
  // become a `Buffer` again on the Node side.
  const base64 = await page.evaluate(async () => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 320, height: 480 })
    const context = canvas.getContext('2d')!
    // A canvas stream yields a new frame only when the canvas is painted, so it is repainted every
    // 40 ms, which matches the 25 frames a second asked for below. The hue gains 200 degrees a
    // second, a full turn in 1.8 seconds.
    const timer = setInterval(() => {
      context.fillStyle = `hsl(${performance.now() / 5} 70% 50%)`
      context.fillRect(0, 0, 320, 480)
    }, 40)
    const recorder = new MediaRecorder(canvas.captureStream(25), { mimeType: 'video/webm' })
    const chunks: Blob[] = []
    recorder.ondataavailable = ({ data }) => chunks.push(data)
    recorder.start()
    await new Promise((resolve) => setTimeout(resolve, 2000))
    // `start()` had no time slice, so the data comes when the recorder stops, just before
    // `onstop`. The blob may be put together only after this wait.
    await new Promise((resolve) => {
      recorder.onstop = resolve
      recorder.stop()
    })
    clearInterval(timer)
    const bytes = new Uint8Array(await new Blob(chunks).arrayBuffer())
    // `btoa` takes only characters up to 255, so each byte becomes one character. Mapping them
    // singly also avoids passing the whole recording as arguments of one call.
    return btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''))
  })
  return Buffer.from(base64, 'base64')
}

test('pictures are picked, made smaller and shown on the whole screen', async ({ device }) => {
  const { page, top } = device
  await device.open('/pages/utils/test?show=device')
  // A data URL is a header, a comma and then the base64 text; only the part behind the comma is
  // the PNG.
  const wide = Buffer.from(
    await page.evaluate(() => Object.assign(document.createElement('canvas'), { width: 2400, height: 900 }).toDataURL().split(',')[1]!),
    'base64',
  )
  // Not awaited yet: the chooser opens only after the two clicks below.
  const chooser = page.waitForEvent('filechooser')
  await tap(device, '选图片')
  await page.getByText('从相册选择').click()
  await (await chooser).setFiles(['a', 'b'].map((name) => ({ name: `${name}.png`, mimeType: 'image/png', buffer: wide })))
  const pictures = top.getByAltText('选中的图片')
  await expect(pictures).toHaveCount(2)
  // 2400 x 900 is halved to 1200 x 450, so the proportions stay. It polls because the natural size
  // is 0 until the image has loaded.
  await expect
    .poll(() => pictures.first().evaluate((image: HTMLImageElement) => [image.naturalWidth, image.naturalHeight]))
    .toEqual([1200, 450])

  await tap(device, '看图片')
  await expect(page.getByText('2 / 2')).toBeVisible()
  expect(await page.locator('.van-image-preview').boundingBox()).toEqual({ x: 0, y: 0, width: 390, height: 844 })
  // The step back has to close the preview only; the address must still be that of the test page.
  await page.goBack()
  await expect(page.getByText('2 / 2')).toBeHidden()
  await expect(page).toHaveURL(/utils\/test/)
})

test('a picked video plays at once, and taps pause it and go on', async ({ device }) => {
  const { page, top } = device
  await device.open('/pages/utils/test?show=device')
  const video = await recordVideo(page)
  const chooser = page.waitForEvent('filechooser')
  await tap(device, '看视频')
  await page.getByText('从相册选择视频').click()
  await (await chooser).setFiles({ name: 'a.webm', mimeType: 'video/webm', buffer: video })
  await expect(page).toHaveURL(/video-play\?url=blob/)
  // Asks the element itself, since playback starts and stops some time after the tap.
  const paused = () => top.locator('video').evaluate((element: HTMLVideoElement) => element.paused)
  await expect.poll(paused).toBe(false)
  await top.locator('video').click()
  await expect(top.getByLabel('播放', { exact: true })).toBeVisible()
  await top.getByLabel('播放', { exact: true }).click()
  await expect.poll(paused).toBe(false)
})

test('a file is saved under its title and shown; one that is not there says so', async ({ device, context }) => {
  const { page } = device
  await device.open('/pages/utils/test?show=device')
  // Both waits start before the tap, though the new page is looked at only after the dialog is
  // confirmed.
  const [download, opened] = [page.waitForEvent('download'), context.waitForEvent('page')]
  await tap(device, '下载')
  expect((await download).suggestedFilename()).toBe('二维码.png')
  await page.getByRole('button', { name: '确定' }).click()
  expect((await opened).url()).toContain('blob:')
  // The route is set after the first download went through, so only the second one meets the 404.
  await page.route('**/utils/qrcode*', (route) => route.fulfill({ status: 404 }))
  await tap(device, '下载')
  await expect(page.getByText('下载失败')).toBeVisible()
})

test('the server names the place where the phone is, or where its network is', async ({ device, context }) => {
  await device.open('/pages/utils/test?show=device')
  const answer = device.top.getByRole('status')
  await tap(device, '定位')
  // Turning down the explanation leaves no position; the request then carries 0, 0, and the place
  // still gets a name.
  await device.page.getByRole('dialog').filter({ hasText: '我们将获取位置权限' }).getByText('取消').click()
  await expect(answer).toContainText('昆明市')
  await context.setGeolocation({ longitude: 121.4737, latitude: 31.2304 })
  await context.grantPermissions(['geolocation'])
  await tap(device, '定位')
  await expect(answer).toContainText('上海市')
  // The calls are compared in order: first the one without a position, then the one with the
  // granted coordinates.
  const asked = (await device.calls('main/getLocationAddress')).map(({ request }) => [request.longitude, request.latitude])
  expect(asked).toEqual([
    [0, 0],
    [121.4737, 31.2304],
  ])
})
