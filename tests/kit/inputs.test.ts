/*
 * Tries the kit's inputs for dates, areas, media and signatures on the test page. Each test opens
 * one part of it, makes its choices in the dialogs and compares the text in which the page writes
 * the value. Picked files go through the browser's file chooser and, when saved or added, to the
 * upload server, so these checks wait until local addresses have turned into stored ones. The
 * birthday test fixes the clock, as its result depends on the current day.
 */
import type { Page } from '@playwright/test'
import { expect, test } from '../support/device'

const open = (name: string) => `/pages/utils/test?show=${name}`

test('dates: a choice reaches both sides of a pair before "confirm", a cancelled one nobody', async ({ device }) => {
  await device.open(open('dates'))
  const { top } = device
  const calendar = top.getByRole('dialog')
  // Other months may stand in the calendar beside the visible one. Only the slide without inert
  // takes taps, so days are looked for there.
  const day = (name: string) => calendar.locator('.van-swipe-item:not([inert])').getByLabel(name, { exact: true })

  await top.getByRole('button', { name: '2026-02-27' }).click()
  await calendar.getByLabel('下个月').click()
  await day('3月2日').click()
  await calendar.getByText('取消').click()
  // Nothing has been recorded, and the button still bears the old date, by which it is found
  // again.
  await expect(top.getByLabel('查询记录')).toHaveText('')
  await top.getByRole('button', { name: '2026-02-27' }).click()
  // The steps cross the turn of the year in both directions, by month and by year: from February
  // 2026 back to December 2025, a year on to December 2026, one month on to January 2027, and from
  // there back to 2026.
  const turns = [
    ['上个月', '2026年1月'],
    ['上个月', '2025年12月'],
    ['下一年', '2026年12月'],
    ['下个月', '2027年1月'],
    ['上一年', '2026年1月'],
    ['下个月', '2026年2月'],
    ['下个月', '2026年3月'],
  ] as const
  for (const [button, month] of turns) {
    await calendar.getByLabel(button).click()
    await expect(calendar.getByText(month, { exact: true })).toBeVisible()
  }
  await day('3月31日').click()
  await calendar.getByText('确定').click()
  // The pair has only its begin so far, so its end is written as null.
  await expect(top.getByLabel('查询记录')).toHaveText('2026-03-31~null')

  await top.getByText('送达时间：2026-03-05 09:07').click()
  // The time has a dialog of its own with its own confirmation. Only the hour is changed, so 09:07
  // becomes 11:07, and the day is chosen after that.
  await calendar.getByLabel('选择时间 09:07').click()
  await calendar.getByText('11时').click()
  await calendar.getByText('确定').click()
  await day('3月6日').click()
  await calendar.getByText('确定').click()
  await expect(top.getByText('送达时间：2026-03-06 11:07')).toBeVisible()
})

test('areas: a number stays a number, a record a record, and a new region takes its own id', async ({ device }) => {
  await device.open(open('places'))
  const { top } = device
  const wheels = top.getByRole('dialog')
  const value = async (name: string) => JSON.parse((await top.getByLabel(name, { exact: true }).textContent())!)
  // One of the values is 0, which means no region; the server must not be asked for its parents.
  expect((await device.calls('pre/getAreaParents')).map(({ request }) => request.areaid)).not.toContain(0)

  // The first value is a plain number and becomes 530115. The second is a record and gets both the
  // id and the name of the new region. 自贡市 is a city, so the line ends there without a district.
  for (const [line, area] of [
    ['云南省,昆明市,呈贡区', '晋宁区'],
    ['四川省,成都市,锦江区', '自贡市'],
  ] as const) {
    await top.getByText(line).click()
    await wheels.getByText(area).click()
    await wheels.getByText('确定').click()
    await expect(top.getByText(new RegExp(`,${area}$`))).toBeVisible()
  }
  expect(await value('地区')).toEqual([0, 530115, { id: 510300, name: '自贡市' }])

  await top.getByText('所在区域：').click()
  await wheels.getByText('盘龙区').click()
  await wheels.getByText('确定').click()
  // The names are joined by spaces in the record, while the number alone tells the region.
  await expect
    .poll(() => value('住址'))
    .toEqual({ address: '翠湖南路 8 号', areanames: '云南省 昆明市 盘龙区', area_id: 530103, latitude: '', longitude: '' })
})

const PIXEL = Buffer.from('iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==', 'base64')

/** Picks files from the album, after the tap that asks for them. */
async function pick(page: Page, ...names: string[]): Promise<void> {
  const chooser = page.waitForEvent('filechooser')
  await page.getByText('从相册选择').click()
  await (await chooser).setFiles(names.map((name) => ({ name, mimeType: 'image/png', buffer: PIXEL })))
}

test('labelled pictures come in the order of their labels, whichever was picked first', async ({ device }) => {
  await device.open(open('media'))
  const { top, page } = device
  const claim = top.getByLabel('售后图片')
  const picked: string[] = []
  for (const label of ['包装照', '正面照', '侧面照']) {
    // The addresses before the pick are kept, so that the new one can be told by its absence from
    // them, wherever it is put in. An empty text splits into one empty entry, which the count
    // below filters out.
    const before = (await claim.textContent())!.split(';')
    await top.getByRole('button', { name: label }).click()
    await pick(page, 'flower.png')
    await expect.poll(async () => (await claim.textContent())!.split(';').filter(Boolean).length).toBe(picked.length + 1)
    picked.push((await claim.textContent())!.split(';').find((path) => !before.includes(path))!)
  }
  // The labels stand in the order 正面照, 侧面照, 包装照, but 包装照 was picked first. So the second and third
  // picks come first, and the first pick goes last.
  await expect(claim).toHaveText([picked[1], picked[2], picked[0]].join(';'))
})

test('an upload list sends local files once and leaves the mark of a stored video as it was', async ({ device }) => {
  await device.open(open('media'))
  const { top, page } = device
  const post = top.getByLabel('动态内容')
  const stored = (await post.textContent())!
  expect(stored).toMatch(/\.mp4#video\?time=\d{14}$/)
  await top.getByText('动态 2/9').locator('..').getByRole('button', { name: '添加' }).click()
  await pick(page, 'a.png', 'b.png')
  await expect(top.getByText('动态 4/9')).toBeVisible()
  await top.getByText('保存动态').click()
  // Local files show up as blob addresses until they are uploaded, so their absence marks the end
  // of saving.
  await expect(post).not.toContainText('blob:')
  const entries = (await post.textContent())!.split(';')
  expect(entries.slice(0, 2).join(';')).toBe(stored)
  // Both files have equal content but need addresses of their own.
  expect(new Set(entries.slice(2)).size).toBe(2)
  // One token serves both uploads.
  await expect.poll(async () => (await device.calls('main/getUploadToken')).map(({ request }) => request.tag)).toEqual(['social'])
})

test('a video is the only one, plays on a page of its own, and goes after a question', async ({ device }) => {
  await device.open(open('media'))
  const { top, page } = device
  await top.getByText('上传视频/图片').click()
  await page.getByText('视频', { exact: true }).click()
  const chooser = page.waitForEvent('filechooser')
  await page.getByText('从相册选择视频').click()
  await (await chooser).setFiles({ name: 'rose.mp4', mimeType: 'video/mp4', buffer: PIXEL })

  await expect(top.getByLabel('查看视频1')).toBeVisible({ timeout: 15_000 })
  // With a video in place nothing more can be added; the button returns after it is deleted.
  await expect(top.getByText('上传视频/图片')).toBeHidden()
  await top.getByLabel('查看视频1').click()
  await expect(page).toHaveURL(/video-play\?url=blob/)
  await page.goBack()
  await top.getByLabel('删除视频1').click()
  await page.getByRole('dialog').getByText('确定', { exact: true }).click()
  await expect(top.getByText('上传视频/图片')).toBeVisible()
})

test('a signature is uploaded and stands upright', async ({ device }) => {
  await device.open(open('media'))
  const { top, page } = device
  await top.getByText('点此签名').click()
  await page.getByText('确定').click()
  // An empty signature is refused, and the dialog stays open for writing.
  await expect(page.locator('.van-toast')).toHaveText('请签名')
  await expect(page.locator('.van-toast')).toBeHidden()
  // written downwards on the phone, from left to right for who holds it sideways
  await page.mouse.move(200, 200)
  await page.mouse.down()
  // Several steps send moves along the way, so that a line is drawn and not just its end.
  await page.mouse.move(210, 600, { steps: 12 })
  await page.mouse.up()
  await page.getByText('确定').click()
  await expect(top.getByLabel('签名地址')).toHaveText(/^http/)
  // The stroke is 400 high and 10 wide; turned upright, the picture must be far wider than high.
  // Until it has loaded both sizes are 0, and the 1 keeps the division from giving NaN.
  const size = () => top.getByAltText('签名').evaluate((image: HTMLImageElement) => image.naturalWidth / (image.naturalHeight || 1))
  await expect.poll(size).toBeGreaterThan(5)
})

test('a range of days begins anew at a day before its begin', async ({ device }) => {
  const { top } = device
  await device.open('/pages/utils/test?show=dates')
  await top.getByText('2026-03-05~2026-03-09').tap()
  // The 20th opens the range, the 12th lies before it and becomes the new begin, and the 18th
  // closes it.
  for (const day of ['3月20日', '3月12日', '3月18日']) await top.getByRole('button', { name: day, exact: true }).tap()
  await top.getByRole('button', { name: '确定' }).tap()
  await expect(top.getByText('2026-03-12~2026-03-18')).toBeVisible()
})

test('a birthday lies in the past', async ({ device }) => {
  const { top, page } = device
  // This is noon in China, so the page's today is 5 March. It must be set before the page opens.
  await page.clock.setFixedTime('2026-03-05T04:00:00Z')
  await device.open(open('form'))
  await top.getByText('选择生日让我们更好了解你').tap()
  const day = (name: string) => top.getByRole('dialog').getByRole('button', { name, exact: true })
  await expect(day('3月6日')).toBeDisabled()
  await day('3月4日').tap()
  await day('确定').tap()
  await expect(top.getByRole('button', { name: /2026-03-04/ })).toBeVisible()
})
