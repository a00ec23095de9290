/*
 * Checks the ad layout, the sort bar with its filter drawer, and the search fields on the test
 * page. For the ads the server's reply is bent, and both the drawn sizes and the number of calls
 * are measured, since a stored ad is shown before the server has answered. The sort bar and the
 * search fields write what they hand over into outputs, which are compared after each tap, so a
 * change reported too early or twice is noticed.
 */
import type { AdLayout } from '../../src/types/app/ad.api'
import { expect, test, type Device } from '../support/device'

const ADS = '/pages/utils/test?show=adlayout&key=demo'
const picture = '/pictures/rose-red.webp?w=400&h=100&_='

const answerWith = (device: Device, data: AdLayout | null) => device.steer('bend', { api: 'pre/getADLayout', reply: { code: 0, data } })

test('an ad draws its rows in the proportions they ask for', async ({ device }) => {
  // Two rows share these cells: the first takes three of them, the second gets all four.
  const cells = [1, 2, 3, 4].map((each) => ({ title: `格${each}`, image: picture, url: '/pages/news/list' }))
  await answerWith(device, {
    rows: [
      { cells: cells.slice(0, 3), cellmargin: '0' },
      { define: 'l1r2', cellmargin: '5px', cells },
      { hide: true, cells: [{ title: '不显示', url: '/' }] },
      null as never,
      { cells: null },
      { titledisplay: 'show', height: '80px', cells: [{ title: '标题', image: 'http://127.0.0.1:9/none.png' }] },
    ],
  })
  await device.open(ADS)
  const ad = device.top.locator('section').first()
  await expect(ad.getByText('标题')).toBeVisible()
  await expect(ad.getByLabel('不显示')).toHaveCount(0)
  // The layout l1r2 has one place on the left and two on the right, so the fourth cell is left
  // out.
  await expect(ad.getByLabel('格4')).toHaveCount(0)

  const width = (await ad.boundingBox())!.width
  const plain = ad.getByLabel('格1').first()
  // Three cells share the width, and the picture is four times as wide as high: at a width of 390
  // a cell is 130 wide and 32.5 high, a twelfth of the whole.
  await expect.poll(async () => (await plain.boundingBox())!.height).toBeCloseTo(width / 12, 0)
  expect((await plain.boundingBox())!.width).toBeCloseTo(width / 3, 0)

  // The second row begins where the first one ends, as that row has no margin.
  const top = (await plain.boundingBox())!.y + width / 12
  const large = (await ad.getByLabel('格1').last().boundingBox())!
  expect(large.x - (await ad.boundingBox())!.x).toBeCloseTo(4, 0)
  expect(large.y - top).toBeCloseTo(5, 0)
  // The large cell takes 70 percent of the width, less 5 pixels of margin on either side.
  expect(large.width).toBeCloseTo(width * 0.7 - 10, 0)
  expect(large.height).toBeCloseTo(110, 0)
})

test('the last ad stands there at once, and a failed load takes it away', async ({ device }) => {
  await answerWith(device, {
    title: '花节',
    rows: [{ cells: [{ title: '旧横幅', image: picture, path: '/pages/news/list', url: '/pages/other/about' }] }],
  })
  await device.open(ADS)
  await expect(device.top.getByLabel('旧横幅')).toBeVisible()
  // each zone has ads of its own: only from here on it stays the same
  await expect.poll(() => device.page.evaluate(() => localStorage.getItem('zoneinfo'))).toBeTruthy()
  await device.page.reload()
  await expect(device.top.getByLabel('旧横幅')).toBeVisible()
  // The reload may still be asking for its ad; its call has to be over before the count is taken
  // as a base.
  await device.page.waitForLoadState('networkidle')
  const before = (await device.calls('pre/getADLayout')).length
  // a reply is good for a minute, until the page wants a fresh one
  const asked = async () => (await device.calls('pre/getADLayout')).length - before
  // The numbers are sums since the base. The plain load is served from the stored reply and adds
  // nothing, the forced one makes 1, and the plain one after it asks again, which makes 2.
  for (const [button, times] of [
    ['再次加载', 0],
    ['强制加载', 1],
    ['再次加载', 2],
  ] as const) {
    await device.top.getByRole('button', { name: button }).click()
    await expect.poll(asked).toBe(times)
  }
  await device.top.getByLabel('旧横幅').click()
  // The cell has both a path and a url, and the path wins.
  await expect(device.page).toHaveURL(/news\/list/)

  await device.steer('straighten')
  let release = () => {}
  // The request hangs until release is called, so the old banner seen meanwhile can only come from
  // the browser's own storage.
  const held = new Promise<void>((resolve) => (release = resolve))
  await device.page.route('**/pre/getADLayout', (route) => held.then(() => route.fulfill({ status: 502 })))
  // a reply less than a minute old would do
  await device.page.evaluate(() =>
    Object.keys(localStorage).forEach((key) => key.startsWith('pre/getADLayout') && localStorage.removeItem(key)),
  )
  await device.open(ADS)
  await expect(device.top.getByLabel('旧横幅')).toBeVisible()
  release()
  await expect(device.top.getByLabel('旧横幅')).toHaveCount(0)
  // The stored ad is emptied too, so the next start does not bring the banner back.
  await expect.poll(() => device.page.evaluate(() => localStorage.getItem('adlayout-demo'))).toBe('{}')
})

test('the sort bar turns its keys and hands over filter and keyword with them', async ({ device }) => {
  await device.open('/pages/utils/test?show=sort')
  const { top } = device
  const output = top.locator('output').first()
  const value = async () => JSON.parse((await output.textContent()) || '{}')
  // Each tap goes one step along its list, and the empty text at the end means no order. The price
  // starts upwards, the sales start downwards, and 综合 has a single direction.
  for (const [name, orders] of Object.entries({
    价格: ['price', '-price', ''],
    销量: ['-totalsales', 'totalsales', ''],
    综合: ['composite', ''],
  })) {
    for (const orderby of orders) {
      await top.getByRole('button', { name }).click()
      await expect.poll(value).toEqual({ orderby, searchValue: null })
    }
  }

  await top.getByPlaceholder('请输入关键字').fill('雪山')
  // Typing alone changes nothing; the keyword is handed over by Enter.
  await expect.poll(value).toMatchObject({ searchValue: null })
  await top.getByPlaceholder('请输入关键字').press('Enter')
  await expect.poll(value).toEqual({ orderby: '', searchValue: '雪山' })

  await top.getByRole('button', { name: '筛选' }).click()
  const drawer = top.getByRole('dialog')
  // Levels add up to the list 1,3, while of the two places tapped only one remains in the value.
  for (const name of ['A级', 'C级', '斗南', '嵩明', '仅看有货']) await drawer.getByRole('button', { name, exact: true }).click()
  await drawer.getByPlaceholder('最低价').fill('5')
  const varieties = drawer.getByRole('region', { name: '品种' })
  // Folded, the region shows 15 varieties, opened all 40, and the search narrows them to 12.
  await expect(varieties.locator('.chip')).toHaveCount(15)
  await varieties.getByLabel('展开品种').click()
  await expect(varieties.locator('.chip')).toHaveCount(40)
  await varieties.getByLabel('搜索').click()
  await varieties.getByLabel('关键字').fill('雪山')
  await varieties.getByLabel('关键字').press('Enter')
  await expect(varieties.locator('.chip')).toHaveCount(12)
  await drawer.getByRole('button', { name: '确定' }).click()
  await expect(drawer).toBeHidden()
  const chosen = { minPrice: '5', q__attribute__level__in: '1,3', place: '1', productstock: true }
  await expect.poll(value).toEqual({ orderby: '', ...chosen, searchValue: '雪山' })

  await top.getByRole('button', { name: '筛选' }).click()
  await drawer.getByRole('button', { name: '重置' }).click()
  // The reset takes away the filter but keeps the keyword, which belongs to the bar and not to the
  // drawer. It also folds the varieties again.
  await expect.poll(value).toEqual({ orderby: '', searchValue: '雪山' })
  await expect(varieties.locator('.chip')).toHaveCount(15)
  // The drawer stays open after a reset; the way back closes it and does not leave the page.
  await device.page.goBack()
  await expect(drawer).toBeHidden()
  // The drawer was opened and closed twice, and each change was reported once.
  await expect(top.locator('output').last()).toHaveText('true false true false')
})

test('search fields tell what was typed when it is searched for', async ({ device }) => {
  await device.open('/pages/utils/test?show=search')
  const { top } = device
  const [events, bound] = [top.locator('output').first(), top.locator('output').last()]
  const field = top.getByPlaceholder('搜索订单')
  await field.fill('玫瑰')
  await expect(events).toHaveText('')
  await field.press('Enter')
  // Enter reports the input first and then the search; clearing does the same with an empty text.
  await expect(events).toHaveText('input:玫瑰 search:玫瑰')
  await top.getByLabel('清空').first().click()
  await expect(events).toHaveText('input:玫瑰 search:玫瑰 input: search:')

  await top.getByPlaceholder('每次输入都告知').fill('百合')
  // This field writes the shared value at each input, and the other field shows it at once.
  await expect(bound).toHaveText('百合')
  await expect(top.getByPlaceholder('请输入商品名')).toHaveValue('百合')
  await top.getByPlaceholder('请输入商品名').fill('丝带')
  // The second field keeps its text to itself until its button is tapped.
  await expect(bound).toHaveText('百合')
  await top.getByRole('button', { name: '搜索', exact: true }).nth(-2).click()
  await expect(bound).toHaveText('丝带')

  const glyph = top.getByRole('button', { name: '搜索', exact: true }).last()
  // The first tap only opens the field with the current value; the second one searches for it.
  await glyph.click()
  await expect(top.getByLabel('关键字')).toHaveValue('丝带')
  await expect(events).not.toContainText('bar:')
  await glyph.click()
  await expect(events).toContainText('bar:丝带')
})
