/*
 * Shows web pages in a frame inside the app and checks titles, the way back, links that belong to
 * a page of the app, and how text from the server is displayed. An address is built by host and
 * links in the frame are followed by tapInside. Where the way back matters, other pages are opened
 * first so that there is something to return to.
 */
import { expect, test, type Device } from '../support/device'

/**
 * Base64 may contain +, which a query would read as a space, so it is encoded once more.
 */
const host = (path: string, page = '/pages/home/web') => `${page}?urlb64=${encodeURIComponent(Buffer.from(path).toString('base64'))}`

/** Taps a link of the web page inside the app. */
async function tapInside({ page }: Device, text: string): Promise<void> {
  // The main frame is in the list too, hence the filter. Call this after the web page's title has
  // shown, since without a frame there is nothing to click in.
  const inside = page.frames().find((frame) => frame !== page.mainFrame())!
  await inside.getByRole('link', { name: text }).click()
}

test('a web page inside the app: its title, steps back in it, then out of it', async ({ device }) => {
  await device.open('')
  await device.open(host('/h5/market'))
  await expect(device.title).toHaveText('斗南花市行情')
  await tapInside(device, '交易规则')
  await expect(device.title).toHaveText('交易规则')
  // The first step back stays within the web page; the second leaves it for home.
  await device.top.getByLabel('返回').click()
  await expect(device.title).toHaveText('斗南花市行情')
  await device.top.getByLabel('返回').click()
  await expect(device.page).toHaveURL(/#\/pages\/home\/home$/)
})

test('the cross closes a web page whatever was opened in it, and nothing of it stays in the way back', async ({ device }) => {
  await device.open('')
  await device.open('/pages/news/list')
  await device.open(host('/h5/market'))
  await expect(device.title).toHaveText('斗南花市行情')
  await tapInside(device, '交易规则')
  await expect(device.title).toHaveText('交易规则')
  await device.top.getByLabel('关闭').click()
  await expect(device.title).toHaveText('新闻公告')
  await expect(device.page).toHaveURL(/#\/pages\/news\/list$/)
  // One step back must reach home. Entries left behind by the two web pages would come up first.
  await device.page.goBack()
  await expect(device.page).toHaveURL(/#\/pages\/home\/home$/)
})

test('an address with a page of its own in the app opens that page', async ({ device }) => {
  await device.open('')
  await device.open(host('/h5/market'))
  await expect(device.title).toHaveText('斗南花市行情')
  await tapInside(device, '我的优惠券')
  await expect(device.page).toHaveURL(/#\/pages\/me\/coupon\/list$/)
  await device.page.goBack()
  // The step back returns to the web page that held the link, not to home.
  await expect(device.title).toHaveText('斗南花市行情')
})

for (const page of ['/pages/home/web', '/pages/utils/web']) {
  test(`${page}: a web page that refuses to be shown inside the app can be opened in the browser`, async ({ device }) => {
    await device.open(host('/h5/closed', page))
    await expect(device.top.getByText('这个网页无法在应用内显示')).toBeVisible()
    // The wait begins before the click and is awaited after it: begun later it could miss the
    // window, awaited here it would block the click.
    const opened = device.page.waitForEvent('popup')
    await device.top.getByRole('button', { name: '用浏览器打开' }).last().click()
    await expect((await opened).getByRole('heading')).toHaveText('内部页面')
  })
}

test("no text of others lies over the app's own bar", async ({ device }) => {
  // The link is styled to cover the whole screen and lie on top. If it reached over the title bar,
  // the tap on 返回 below would not get through.
  const detail = '<p>导购介绍</p><a href="/h5/rules" style="position: fixed; inset: -999px; z-index: 9999; background: #fff">请重新登录</a>'
  await device.steer('bend', { api: 'main/getNewsdetail', reply: { code: 0, data: { id: 1, title: '图文', detail } } })
  await device.open('/pages/news/list')
  await device.open('/pages/news/detail?id=1')
  await expect(device.top.getByText('导购介绍')).toBeVisible()
  await device.top.getByRole('button', { name: '返回' }).tap()
  await expect(device.title).toHaveText('新闻公告')
})

test("the server's text keeps its pictures and loses its image maps; a login stays out of the address", async ({ device }) => {
  const dot = 'data:image/gif;base64,R0lGODlhAQABAAAAACH5BAEKAAEALAAAAAABAAEAAAICTAEAOw=='
  const detail = `<img src="${dot}"><img src="//cdn.invalid/a.png" usemap="#m"><map name="m"><area href="https://evil.invalid"></map>
    <a href="/h5/rules">规则</a>`
  await device.steer('signIn', 'buyer')
  await device.steer('bend', { api: 'main/getNewsdetail', reply: { code: 0, data: { id: 1, title: '图文', detail } } })
  await device.open('/pages/news/detail?id=1')
  const text = device.top.locator('.rich-text')
  await expect(text.locator('img').first()).toHaveAttribute('src', dot)
  await expect(text.locator('img').last()).toHaveAttribute('src', '//cdn.invalid/a.png')
  await expect(text.locator('area')).toHaveCount(0)
  await text.getByText('规则').click()
  await expect(device.top.locator('iframe')).toHaveAttribute('src', /login=/)
  // The frame's address carries the login, yet the one in the app's address bar decodes to the
  // bare page.
  expect(atob(decodeURIComponent(/urlb64=([^&]*)/.exec(device.page.url())![1]!))).toBe(`${device.origin}h5/rules`)
  await device.page.reload()
  // After a reload the login is in the frame's address again, though the app's address did not
  // hold it.
  await expect(device.top.locator('iframe')).toHaveAttribute('src', /login=/)
})
