/*
 * Records with the browser's fake camera, from the test page to the JSON in its result field. An
 * early stop is refused first, then a recording past two seconds is finished with a chosen cover.
 */
import { expect, fullBrowser, test } from '../support/device'

test.use({ ...fullBrowser('--use-fake-device-for-media-stream'), permissions: ['camera', 'microphone'] })

test('a short video is recorded upright, no shorter than two seconds, with a cover', async ({ device }) => {
  const { page, top } = device
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  await device.open('/pages/utils/test')
  await button('视频拍摄').click()
  await button('录制视频').click()
  await expect(button('开始录制')).toBeEnabled()
  // pressed twice within the page, so that a busy machine cannot let two seconds pass in between
  await button('开始录制').evaluate((shutter: HTMLElement) => [shutter.click(), shutter.click()])
  await expect(page.getByText('至少录制2秒')).toBeVisible()
  // Matches from 2秒 upwards: 2 to 9 by the first branch, 10 and more by the second, while 0秒 and
  // 1秒 fail.
  await expect(page.getByRole('timer')).toHaveText(/^\s*([2-9]|\d\d)秒/)
  await button('停止录制').click()
  // The height is 0 until the video's metadata has loaded, hence the poll.
  await expect.poll(() => page.locator('video').evaluate((video: HTMLVideoElement) => video.videoHeight)).toBe(1280)
  await page.getByLabel('选择封面').fill('1')
  await button('完成').click()
  // Waits for the result, because the read and parse on the next line do not retry.
  await expect(top.getByLabel('结果')).toHaveValue(/tempFilePath/)
  const video = JSON.parse(await top.getByLabel('结果').inputValue())
  expect(video).toMatchObject({ width: 720, height: 1280, coverPath: expect.stringMatching(/^blob:/) })
})
