/*
 * Tests the share sheet by its results: the clipboard text, the downloaded files and the poster
 * request. Posters are decoded with a barcode reader, so their code is compared with the link
 * itself. The other tests cover a failed poster, a saved video and titles that hold emoji.
 */
import { readFileSync } from 'node:fs'
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader'
import { $encodeData } from '../../src/services/format/encode'
import { agree, button, toast } from '../account/steps'
import { expect, test } from '../support/device'

// Gives the reader its WebAssembly from disk, so decoding needs no download. It has to be set
// before the first readBarcodes call.
prepareZXingModule({
  overrides: { wasmBinary: new Uint8Array(readFileSync('node_modules/zxing-wasm/dist/reader/zxing_reader.wasm')).buffer },
})

test.use({ permissions: ['clipboard-read', 'clipboard-write'] })

test('the copied link and the code on either poster open the shared page on another phone', async ({ device, page, another }) => {
  await device.steer('signIn', 'vip')
  await device.open('/pages/me/vip/level')
  await button(device, '我要邀请').tap()
  await button(device, '微信好友').tap()
  await expect(page.getByText('需要使用手机App')).toBeVisible()
  await agree(device)
  await button(device, '复制链接').tap()
  await toast(device, '链接已复制')
  const link = `${device.origin}pages/me/vip/buyvip?rebateuid=5002`
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(`加入VIP享双倍交易返利 ${link}`)

  for (const way of ['海报', '二维码']) {
    await button(device, way).tap()
    // The wait for the download begins before the tap, or a quick download could be missed.
    const saving = page.waitForEvent('download')
    await button(device, '保存海报').tap()
    const [code] = await readBarcodes(new Uint8Array(readFileSync(await (await saving).path())))
    // A poster without a readable code gives undefined here and fails the comparison.
    expect(code?.text).toBe(link)
  }

  // A second device with its own sign-in opens the link, so nothing stored by the sharer can help
  // it.
  const friend = await another('buyer')
  await friend.page.goto(link)
  await expect(friend.title).toHaveText('锦绣鲜花批发邀您升级为VIP')
})

test("a post's video is saved, and a poster that fails leaves the sheet usable", async ({ device, page }) => {
  await device.steer('bend', { api: 'social/getInfoDetail', reply: { code: 0, data: { image_list: ['/videos/1.webm#video'] } } })
  // Aborting the request makes the poster fail as a broken connection would; the download below
  // must still work.
  await page.route('**/genposter*', (route) => route.abort())
  await device.open(
    `/pages/other/share?data=${$encodeData({ path: '/pages/social/index', model: 'SocialInfo', objid: 1 })}&excludes=wxfriend,moments`,
  )
  await expect(button(device, /微信好友|朋友圈|Tavimo/)).toHaveCount(0)
  await button(device, '海报').tap()
  await toast(device, '加载海报失败')
  const saving = page.waitForEvent('download')
  await button(device, '下载').tap()
  expect((await saving).suggestedFilename()).toMatch(/\.webm$/)
})

test('a poster is made of a title that is cut at an emoji', async ({ device, page }) => {
  // Each rose takes two UTF-16 units, so a cut after 15 units would halve the first one. The
  // expected title keeps 14 flowers and one whole rose. The content ends in half a pair, on which
  // encodeURIComponent throws.
  const title = `${'花'.repeat(14)}🌹🌹`
  await device.open(`/pages/other/share?data=${$encodeData({ title, content: '半个\ud83c', path: '/pages/mall/index' })}`)
  const poster = page.waitForRequest(/genposter/)
  await button(device, '海报').tap()
  expect(new URL((await poster).url()).searchParams.get('title')).toBe(`${'花'.repeat(14)}🌹...`)
})
