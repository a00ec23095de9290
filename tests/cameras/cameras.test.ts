/*
 * Collects the requests for `.live` pictures while the page shows one camera, is switched to
 * another and is then left. The page clock is installed before the page opens, so that three
 * seconds can be run off after leaving to prove that the collection no longer grows.
 */
import { expect, test } from '../support/device'

test('frames change, follow the chosen camera, and stop with the page', async ({ device }) => {
  const { top, page } = device
  const fetched: string[] = []
  page.on('request', (request) => request.url().includes('.live') && fetched.push(request.url()))
  await page.clock.install()
  await device.open('/pages/tools/nvrlive?whid=1')
  await expect(top.getByRole('button', { name: /DN-0|JC-0/ })).toHaveCount(3)
  const picture = top.getByAltText('摄像头画面')
  await expect(picture).not.toHaveAttribute('src', (await picture.getAttribute('src'))!)
  await expect(top.getByText(/\d\.\dFPS/)).toBeVisible()
  await top.getByText('打包区').tap()
  await expect.poll(() => fetched.at(-1)).toContain('/2.live')

  await page.evaluate(() => (location.hash = '/pages/news/list'))
  await expect(device.title).not.toHaveText('分拣直播')
  const count = fetched.length
  await page.clock.runFor(3000)
  expect(fetched).toHaveLength(count)
})
