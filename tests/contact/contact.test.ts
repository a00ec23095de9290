/*
 * Checks what a page hands over to the world outside it: a phone call, sound, a picture and a
 * file. All tests use one test page, and replace browser functions before it loads where the
 * effect could not be seen otherwise.
 */
import { readFileSync } from 'node:fs'
import { expect, test } from '../support/device'

test("a supplier's number is decrypted for the call and shown nowhere", async ({ device }) => {
  const { page, top } = device
  await page.addInitScript(() => {
    // The original click is kept so that other links work as before. A tel: link is only noted on
    // the window, since a test cannot follow a call.
    const click = HTMLAnchorElement.prototype.click
    HTMLAnchorElement.prototype.click = function () {
      if (this.href.startsWith('tel:')) Object.assign(window, { dialled: this.href })
      else click.call(this)
    }
  })
  await device.open('/pages/utils/test?show=contact')
  await top.getByRole('button', { name: '联系商家' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect.poll(() => page.evaluate(() => (window as { dialled?: string }).dialled)).toBe('tel:13800000003')
  const [call] = await device.calls('main/decryptPhone')
  // The number is sent in its encrypted form, which starts with a dollar sign, together with the
  // page that asks.
  expect(call!.request).toMatchObject({ path: 'pages/utils/test', ep: expect.stringMatching(/^\$/) })
  await expect(page.getByText('13800000003')).toHaveCount(0)
})

test('spoken texts and short sounds play, the newest alone', async ({ device }) => {
  const { page, top } = device
  await page.addInitScript(() => {
    const ended: string[] = []
    Object.assign(window, { ended })
    const NativeAudio = window.Audio
    // A constructor that returns an object yields that object, so the page gets a real audio
    // element with a listener added.
    window.Audio = function () {
      const audio = new NativeAudio()
      audio.addEventListener('ended', () => ended.push(new URL(audio.src).pathname))
      return audio
    } as unknown as typeof Audio
  })
  await device.open('/pages/utils/test?show=contact')
  await top.getByRole('button', { name: '语音播报' }).click()
  await top.getByRole('button', { name: '扫描提示音' }).click()
  // Only the second sound may reach its end. Had the spoken text played on, its path would be in
  // the list as well.
  await expect.poll(() => page.evaluate(() => (window as unknown as { ended: string[] }).ended)).toEqual(['/static/wav/01.mp3'])
})

test('a web page is shared as a picture and as a file', async ({ device }) => {
  const { page, top } = device
  await device.open('/pages/utils/test?show=contact')
  const share = async (as: string) => {
    await top.getByRole('button', { name: '分享网页' }).click()
    await page.getByText(as).click()
  }
  await share('分享图片')
  const picture = page.locator('img[src*="/utils/urlimg/?url="]')
  // A width above zero proves that the picture was loaded and decoded, not merely placed on the
  // page.
  await expect.poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0)
  await page.goBack()
  await expect(picture).toBeHidden()

  // The wait begins before the tap, as the download may start at once.
  const download = page.waitForEvent('download')
  await share('分享PDF')
  expect((await download).suggestedFilename()).toBe('斗南花市行情.pdf')
  // Reading as latin1 keeps every byte as one character, so the file's opening signature can be
  // matched as text.
  expect(readFileSync(await (await download).path(), 'latin1')).toMatch(/^%PDF-/)
})
