/*
 * Uploads three pictures from the test page, first with a failure in the middle and then to the
 * end, and checks how the stored files are served. The second run relies on the pictures that the
 * failed run left in place.
 */
import { readFileSync } from 'node:fs'
import { expect, test } from '../support/device'

const picture = (name: string) => ({ name, mimeType: 'image/png', buffer: readFileSync('public/static/images/logo.png') })

test('files are uploaded in turn; a failure tells why, sends no more and keeps what was picked', async ({ device }) => {
  const { page, top } = device
  await device.open('/pages/utils/test?show=upload')
  await top.getByLabel('选择文件').setInputFiles([picture('a.png'), picture('b.png'), picture('c.png')])

  // Only the second post gets the 507; the others fall through to the usual handling. The counter
  // is not reset, so the repeated upload below goes on from 3 and does not fail.
  let posts = 0
  await page.route('**/upload', (route) => (++posts === 2 ? route.fulfill({ body: 'full', status: 507 }) : route.fallback()))
  await top.getByRole('button', { name: '上传' }).click()
  await expect(page.getByText('上传失败:响应错误{"statusCode":507,"data":"full"},文件blob:')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(top.getByText('没有上传')).toBeVisible()
  // Two and not three: after the failure on `b.png`, `c.png` is not sent.
  expect(posts).toBe(2)
  await expect(top.locator('img[src^="blob:"]')).toHaveCount(3)

  await top.getByRole('button', { name: '上传' }).click()
  await expect(top.getByText('已上传')).toBeVisible()
  const stored = top.locator('img[src*="/uploads/"][src$="!box"]')
  await expect(stored).toHaveCount(3)
  await expect.poll(() => stored.last().evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0)

  // The shown address ends in `!box`; without it the plain stored file is asked for.
  const address = (await stored.last().getAttribute('src'))!.replace('!box', '')
  // A PNG begins with the byte 0x89 followed by the letters PNG, so bytes 1 to 3 read as that
  // word. Status 206 shows that the range was honoured rather than the whole file sent.
  const piece = await page.request.get(address, { headers: { Range: 'bytes=1-3' } })
  expect([piece.status(), (await piece.body()).toString()]).toEqual([206, 'PNG'])
  const cover = await page.request.get(`${address}?vframe/jpg/offset/1`)
  expect(cover.headers()['content-type']).toContain('image/')
})
