/*
 * Walks through the app's stack of pages and checks that browser history, address and visible page
 * agree after each move. Calling device.open in a running app puts a page on top of the stack,
 * while in a fresh browser it starts the app at that address. The tests then go back and forward
 * by the app's own buttons and by the browser, with dialogs, sheets, an embedded web page and
 * refused history entries in between.
 */
import { expect, test } from '../support/device'

test('pages stack: back by button, by arrow and by browser, state and scroll offset kept', async ({ device }) => {
  const { page, top } = device
  await device.open('/pages/news/list')
  await expect(top.getByText('斗南今日到货').first()).toBeVisible()
  await top.locator('.page-body').evaluate((element) => element.scrollTo(0, 700))
  await top.getByText('冷链车次调整').nth(1).click()
  await expect(device.title).toHaveText('新闻资讯')
  await page.goBack()
  await expect(device.title).toHaveText('新闻公告')
  await expect(page).toHaveURL(/#\/pages\/news\/list$/)
  // The list was left at 700. Anything above 500 counts as kept, which allows a small shift but
  // not a list that starts at the top again.
  expect(await top.locator('.page-body').evaluate((element) => element.scrollTop)).toBeGreaterThan(500)

  await page.goForward()
  await expect(device.title).toHaveText('新闻资讯')
  await top.getByLabel('返回').click()
  await expect(device.title).toHaveText('新闻公告')
  await expect(page).toHaveURL(/#\/pages\/news\/list$/)
})

test('a page opened by its address stands alone, and its arrow leads home', async ({ device }) => {
  await device.open('/pages/mall/detail?pid=5&name=%E8%8A%B1+%25')
  await expect(device.title).toHaveText('商品详情')
  // The bare plus is read as a plus and not as a space: the name is 花+%, and the address is
  // written back with %2B.
  await expect(device.page).toHaveURL(/detail\?pid=5&name=%E8%8A%B1%2B%25$/)
  await device.top.getByLabel('首页').first().click()
  await expect(device.top.getByRole('button', { name: '首页' })).toHaveAttribute('aria-current', 'page')
})

test('a reload keeps the page on top, and the way back from it', async ({ device }) => {
  const { page, top } = device
  await device.open('')
  await expect(top.getByRole('button', { name: '首页' })).toHaveAttribute('aria-current', 'page')
  await device.open('/pages/news/list')
  await expect(device.title).toHaveText('新闻公告')
  await page.reload()
  await expect(device.title).toHaveText('新闻公告')
  await page.goBack()
  await expect(page).toHaveURL(/#\/pages\/home\/home$/)
  await expect(top.getByRole('button', { name: '首页' })).toHaveAttribute('aria-current', 'page')
})

test('a tab that opens a page leads back to the home tab', async ({ device }) => {
  const { page, top } = device
  await device.steer('signIn', 'buyer')
  await device.open('')
  await top.getByRole('button', { name: '采购单' }).click()
  await expect(page).toHaveURL(/#\/pages\/mall\/shopcart$/)
  await page.goBack()
  await expect(page).toHaveURL(/#\/pages\/home\/home$/)
  await top.getByRole('button', { name: '采购单' }).click()
  await expect(page).toHaveURL(/#\/pages\/mall\/shopcart$/)
})

test('a step back closes a question before it leaves the page, and a step forward opens no second one', async ({ device }) => {
  const { page } = device
  // The changed reply is given once, and it is what makes the list ask about signing in.
  await device.steer('bend', { api: 'main/getNewsList', reply: { code: 2001, msg: 'x' }, times: 1 })
  await device.open('/pages/news/list')
  await expect(page.getByText('是否现在去登录')).toBeVisible()
  await page.goBack()
  await expect(page.getByText('是否现在去登录')).toBeHidden()
  await page.goForward()
  await expect(device.title).toHaveText('新闻公告')
  // The forward entry belonged to the question that was closed; stepping onto it must neither
  // bring the question back nor stack a page.
  await expect(page.locator('.page')).toHaveCount(1)
})

test('after a download, the step back that closes its question is one, and the next leads to the page below', async ({ device }) => {
  const { page, top } = device
  await device.steer('signIn', 'buyer')
  await device.open('/pages/news/list')
  // The news list lies below this page, so a step too many after the download would show at once
  // as its title.
  await device.open('/pages/me/order/invoice/list')
  await top.getByText('点击下载pdf').first().click()
  await expect(page.getByText('是否打开')).toBeVisible()
  await page.goBack()
  await expect(page.getByText('是否打开')).toBeHidden()
  await expect(page).toHaveURL(/invoice\/list/)
  await page.goBack()
  await expect(device.title).toHaveText('新闻公告')
})

test('what was done in a web page leaves no empty steps above the sheet that it was opened from', async ({ device }) => {
  const { page, top } = device
  const sheet = top.getByText('找人代付')
  await device.steer('signIn', 'buyer')
  await device.open('/pages/utils/test?show=pay')
  await top.getByRole('button', { name: '订单', exact: true }).click()
  await expect(sheet).toBeVisible()
  // Base64 can contain +, / and =, which have to be percent-encoded to survive in a query.
  await device.open(`/pages/home/web?urlb64=${encodeURIComponent(btoa(`${device.origin}t1.html`))}`)
  await expect.poll(() => page.frame({ url: /t1/ })).toBeTruthy()
  // Navigating inside a frame adds an entry to the history that it shares with the page. Closing
  // the web page must therefore pass over two entries, its own and this one; otherwise the step
  // back below would not reach the sheet.
  await page.frame({ url: /t1/ })!.evaluate(() => (location.search = '?next'))
  await expect.poll(() => page.frame({ url: /next/ })).toBeTruthy()
  await top.getByLabel('关闭').click()
  await expect(sheet).toBeVisible()
  await page.goBack()
  await expect(sheet).toBeHidden()
})

test('after several steps back at once, as many lead forward again', async ({ device }) => {
  const { page } = device
  await device.open('')
  for (const [index, address] of ['/pages/news/detail?id=1', '/pages/news/detail?id=2', '/pages/news/list'].entries()) {
    await device.open(address)
    // The home page counts as the first, so the three rounds expect 2, 3 and 4 pages. Waiting here
    // keeps the openings from overlapping.
    await expect(page.locator('.page')).toHaveCount(index + 2)
  }
  // From the fourth page two steps back lead to id=1 with 2 pages; the loop then goes forward to 3
  // and 4.
  await page.evaluate(() => history.go(-2))
  for (const [address, pages] of [
    [/detail\?id=1$/, 2],
    [/detail\?id=2$/, 3],
    [/news\/list$/, 4],
  ] as const) {
    await expect(page).toHaveURL(address)
    await expect(page.locator('.page')).toHaveCount(pages)
    if (pages < 4) await page.goForward()
  }
})

test('the history catches up with the pages after the browser has refused entries for a while', async ({ device }) => {
  const { page, top } = device
  await device.open('/pages/news/list')
  await page.evaluate(() => {
    // An own property hides the method of the prototype; deleting it further down brings the real
    // pushState back.
    history.pushState = () => {
      throw new DOMException('too many entries', 'SecurityError')
    }
  })
  await top.getByText('冷链车次调整').first().click()
  await expect(device.title).toHaveText('新闻资讯')
  await page.evaluate(() => Reflect.deleteProperty(history, 'pushState'))
  // No further tap is made: the app has to write the missed entry by itself, and the step back
  // then relies on it.
  await expect(page).toHaveURL(/news\/detail/)
  await page.goBack()
  await expect(device.title).toHaveText('新闻公告')
})
