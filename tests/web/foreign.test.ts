/*
 * Shows the app pages from sites it does not know and checks the limits set to them: no tap caught
 * by a surprise dialog, a bar that says whose page it is, no app inside a foreign frame, no script
 * from an upload. The site fixture serves given HTML from a small server on its own port, hence
 * its own origin, for the length of one test. openFull puts such an address into the full-screen
 * host. Several checks start watching before the step that they watch, and that order must stay.
 */
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { expect, test as base, type Device } from '../support/device'

/** `site(html)` is the address of a foreign page. */
const test = base.extend<{ site: (html: string, ends?: boolean) => Promise<string> }>({
  site: async ({}, use) => {
    const servers: Server[] = []
    // With ends false the HTML is sent but the response stays open: the page is drawn, yet its
    // load event never comes.
    await use(async (html, ends = true) => {
      const server = createServer((_request, response) => {
        response.writeHead(200, { 'Content-Type': 'text/html; charset=utf-8' }).write(`<!doctype html>${html}`)
        if (ends) response.end()
      })
      servers.push(server)
      // Port 0 lets the system choose a free one, which is known only once the server listens; so
      // the address is read after this.
      await new Promise<void>((resolve) => server.listen(0, resolve))
      return `http://127.0.0.1:${(server.address() as AddressInfo).port}/`
    })
    // close alone waits for open connections, and a response that never ends would hold it for
    // good.
    for (const server of servers) server.close().closeAllConnections()
  },
})

/**
 * Base64 may contain +, / and =, which have a meaning of their own in a query, so it is encoded
 * once more.
 */
const openFull = (device: Device, address: string) => device.open(`/pages/utils/web?urlb64=${encodeURIComponent(btoa(address))}`)
const signInConfirmation = `/pages/utils/tool?action=auth&data=${btoa(encodeURIComponent('{"key":"sample"}'))}`

// Two ways to bring up a question of the app: a request for authorisation, and a jump to the page
// that confirms a sign-in. Each row names the button that agrees and the call it leads to.
for (const [message, confirm, api] of [
  [{ action: 'startAppAuth' }, '确定', 'user/readyWebAppAuth'],
  [{ action: '$goto', url: signInConfirmation }, '确认登录', 'user/doAuthAction'],
] as const) {
  test(`what a foreign page brings up by "${message.action}" takes no tap at first`, async ({ device, page, site }) => {
    await device.steer('signIn', 'buyer')
    // The JSON is full of double quotes, so the onclick below stands in single ones.
    const send = `VandoroBridge.send(${JSON.stringify(message)})`
    await openFull(device, await site(`<script src="${device.origin}bridge.js"></script><button onclick='${send}'>领奖</button>`))
    // asked in the page, in the very frame in which the button comes: a tap from outside might be late
    const underFinger = page.evaluate(
      (name) =>
        new Promise((resolve) => {
          const look = () => {
            const button = [...document.querySelectorAll('button')].find((each) => each.textContent.trim() === name)
            const box = button?.getBoundingClientRect()
            // Looks again in the next frame while the button is missing, has no width or still
            // reaches over the right edge, as it does while sliding in.
            if (!box?.width || box.right > innerWidth) return requestAnimationFrame(look)
            // Asks what a finger at the middle of the button would hit at this moment.
            resolve(document.elementFromPoint(box.x + box.width / 2, box.y + box.height / 2)?.className)
          }
          look()
        }),
      confirm,
    )
    // The watch above is already running and not yet awaited; started after this tap, it could
    // miss the button's first frame.
    await device.top.frameLocator('iframe').getByRole('button').tap()
    // there a swipe still scrolls
    expect(await underFinger).toBe('page-body')
    // Playwright's tap waits until the button itself takes the touch, so this passes only if the
    // block is lifted again.
    await page.getByRole('button', { name: confirm, exact: true }).tap()
    // Calls with the action ready are made without the user's consent and are left out; one
    // confirmation must remain.
    await expect.poll(async () => (await device.calls(api)).filter(({ request }) => request.action !== 'ready')).toHaveLength(1)
  })
}

test("after the user's own steps back out of a foreign page, the pages below take taps", async ({ device, page, site }) => {
  await device.open('/pages/news/list')
  await device.open('/pages/news/detail?id=1')
  await openFull(device, await site('<h1>合作伙伴</h1>'))
  await expect(device.top.getByText(/^网页由 127/)).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL(/news\/detail/)
  // Here time is allowed: the check is repeated until the content at the middle of the screen can
  // be hit.
  await expect.poll(() => page.evaluate(() => !!document.elementFromPoint(195, 400)?.closest('.page-body > *'))).toBe(true)
  // Started before the second step back and judged once, in the first frame that shows the list. A
  // poll would hide a short spell in which taps are lost.
  const takesTap = page.evaluate(
    () =>
      new Promise((resolve) => {
        const look = () => {
          if (document.querySelector('.page[data-shown] h1')?.textContent !== '新闻公告') return requestAnimationFrame(look)
          resolve(!!document.elementFromPoint(195, 400)?.closest('.page-body > *'))
        }
        look()
      }),
  )
  await page.goBack()
  expect(await takesTap).toBe(true)
})

test('in the frame of another site the app draws nothing', async ({ device, page, site }) => {
  await device.steer('signIn', 'buyer')
  // Waits until the network is quiet, since an empty frame proves nothing before the app in it has
  // had time to load.
  await page.goto(await site(`<iframe src="${device.origin}#${signInConfirmation}"></iframe>`), { waitUntil: 'networkidle' })
  await expect(page.frameLocator('iframe').locator('body > *')).toHaveCount(0)
})

for (const ends of [true, false]) {
  test(`a page of a server on another origin that leads on to a foreign one, which ${ends ? 'loads' : 'never ends loading'}, gets the bar`, async ({
    device,
    page,
    site,
  }) => {
    const server = new URL(device.origin)
    server.hostname = server.hostname === 'localhost' ? '127.0.0.1' : 'localhost'
    // The app is told that its server is the one with the other host name. The script runs in each
    // frame, and the test for top keeps it out of the web page's own storage.
    await page.addInitScript((origin) => window === top && localStorage.setItem('_APIURL', JSON.stringify(origin)), server.origin)
    await page.clock.install()
    await openFull(device, `/t1.html?app=${new URL(device.origin).origin}`)
    const heading = device.top.frameLocator('iframe').getByRole('heading')
    await expect(heading).toBeVisible()
    // longer than the app waits for a page to say where it is
    await page.clock.runFor(1200)
    // A page of the server itself gets no bar, even after that wait.
    await expect(device.top.getByLabel('关闭')).toHaveCount(0)
    // The step is made inside the frame, so the app is not told the new address.
    await heading.evaluate((_heading, address) => location.assign(address), await site('<h1>请输入支付密码</h1>', ends))
    // A browser does not let the app read the address of a frame from another origin, so the bar
    // can only say that it is some other site.
    await expect(device.top.getByText('网页由 其他网站 提供')).toBeVisible()
    await expect(device.top.getByLabel('关闭')).toBeVisible()
  })
}

// A link with a hash names a page of the app and opens it; one with only a query leads to home.
for (const [address, route] of [
  ['#/pages/other/help', /other\/help$/],
  ['?from=singlemessage', /home\/home$/],
] as const) {
  test(`a foreign page names the way into the browser, and gives way to the app that it leads to by "${address}"`, async ({
    device,
    page,
    site,
  }) => {
    await device.open('/pages/home/blank')
    await device.open('/pages/news/list')
    const bank = await site(`<a href="${device.origin}${address}">返回商家</a>`)
    await device.open(`/pages/home/web?urlb64=${encodeURIComponent(btoa(bank))}`)
    // Waiting begins before the tap, or the new window could open unnoticed.
    const opened = page.waitForEvent('popup')
    await device.top.getByRole('button', { name: '看不到内容？用浏览器打开' }).tap()
    await expect(await opened).toHaveURL(bank)
    await device.top.frameLocator('iframe').getByRole('link').tap()
    await expect(page).toHaveURL(route)
    await expect(page.locator('iframe')).toHaveCount(0)
    // home, as a tab, has none below it
    if (address.startsWith('?')) return
    // Back from the help page comes the news and not the foreign page, whose host has left the
    // history.
    await page.goBack()
    await expect(device.title).toHaveText('新闻公告')
  })
}

test('an uploaded picture runs no script, by whichever address it is opened', async ({ device, page }) => {
  await device.steer('signIn', 'buyer')
  const { token, action: store } = await device.api('main/getUploadToken')
  // If the picture were run as a document of the app's origin, its script would leave the entry
  // "ran" in the storage.
  const buffer = Buffer.from('<svg xmlns="http://www.w3.org/2000/svg"><script>localStorage.setItem("ran", 1)</script></svg>')
  const uploaded = await page.request.post(store, { multipart: { token, file: { name: 'a.svg', mimeType: 'image/svg+xml', buffer } } })
  const [{ url }] = await uploaded.json()
  // A tab of the same context shares the storage, so what a script did there can be read from the
  // app afterwards.
  const tab = await page.context().newPage()
  // Tries the stored address itself and the one that goes through the app's own server.
  for (const address of [url, `${device.origin}utils/urlimg/?url=${encodeURIComponent(url)}`]) await tab.goto(address)
  await device.open('/pages/home/blank')
  expect(await page.evaluate(() => localStorage.getItem('ran'))).toBeNull()
})

test('an address of the app itself opens its page, and no second app in the frame', async ({ device, page }) => {
  await device.open('/pages/home/blank')
  await openFull(device, '/t1.html')
  const heading = device.top.frameLocator('iframe').getByRole('heading')
  await heading.click()
  await heading.evaluate(() => location.assign('/index.html#/pages/news/list'))
  await expect(device.title).toHaveText('新闻公告')
  // Frame 0 is the page itself and 1 the iframe: it has stayed on t1.html while the app moved to
  // the news.
  expect(page.frames()[1]!.url()).toContain('t1.html')

  await openFull(device, '/index.html#/pages/other/help')
  await expect(page).toHaveURL(/#\/pages\/other\/help$/)
  // The one frame allowed is that of t1.html opened before; the address of the app has added none.
  await expect(page.locator('iframe')).toHaveCount(1)
})
