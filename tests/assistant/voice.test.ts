import { expect, fullBrowser, test } from '../support/device'

test.use({ ...fullBrowser('--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'), permissions: ['microphone'] })

test('what is spoken is recorded as MP3 and asked; a short or cancelled recording is not', async ({ device }) => {
  const { top, page } = device
  let uploads = 0
  page.on('request', (request) => void (request.url().endsWith('/utils/asr') && uploads++))
  await device.steer('signIn', 'buyer')
  await device.open('/pages/zai/index')
  await top.getByLabel('语音输入').click()

  async function speak(ms: number, slide = 0): Promise<void> {
    const bar = top.getByLabel('按住说话')
    await bar.hover()
    await page.mouse.down()
    await expect(top.getByText('松开发送，上滑取消')).toBeVisible()
    await page.waitForTimeout(ms)
    const { x, y, height } = (await bar.boundingBox())!
    await page.mouse.move(x + 50, y + height / 2 - slide)
    await page.mouse.up()
  }

  await page.clock.setFixedTime(Date.now())
  await speak(0)
  await expect(page.getByText('录音时长太短')).toBeVisible()
  await page.clock.setSystemTime(Date.now())
  await speak(1500, 40)
  await speak(2500)
  await expect(top.getByText('今日行情')).toBeVisible({ timeout: 15_000 })
  expect(uploads).toBe(1)
})
