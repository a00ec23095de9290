/*
 * Checks what the app shows when its account or its surroundings change behind its back: another
 * tab switches the user, the user returns from another site, or a foreign page holds the app in a
 * frame. The other site is `t1.html` behind the same gateway, and `otherSiteStands` has to pass
 * before a test goes on from it.
 */
import type { WebKit } from './browser'
import { expect, OFTEN, test } from './iphone'

/** A step back out of a document that is still loading may lead nowhere. */
const otherSiteStands = (browser: WebKit) =>
  expect.poll(() => browser.look(() => `${document.title} ${document.readyState}`).catch(String), OFTEN).toBe('网页接口测试 complete')

test('a tab that comes to the front follows the account that another one has switched to', async ({ iphone }) => {
  await iphone.steer('signIn', 'buyer')
  await iphone.open('/pages/me/wallet')
  await iphone.shows('2680.50')
  await iphone.steer('signIn', 'florist')
  await iphone.browser.evaluate(() => {
    localStorage.setItem('_account', '10')
    // The window never really goes to the back, so the event is sent by hand, after the new
    // account is stored.
    document.dispatchEvent(new Event('visibilitychange'))
  })
  await iphone.isAt(/home\/home/)
  await iphone.tap('我的')
  await iphone.shows('半夏花坊')
})

test('back from another site, the pages of a user who has given way meanwhile do not wait for the server', async ({ iphone }) => {
  const { browser, gateway } = iphone
  await iphone.steer('signIn', 'buyer')
  await iphone.open('/pages/me/wallet')
  await iphone.shows('2680.50')
  await browser.send('url', { url: `${gateway.origin}t1.html` })
  await otherSiteStands(browser)
  await iphone.steer('signIn', 'florist')
  // The answer takes 60 seconds while the check below allows 3, so the old balance has to vanish
  // without it.
  await iphone.steer('bend', { api: 'user/getUserInfo', delay: 60_000 })
  await browser.evaluate(() => {
    localStorage.setItem('_account', '10')
    history.back()
  })
  // While the document changes a look may fail. The error then becomes a string, which is not
  // `true`, and the poll goes on.
  await expect.poll(() => browser.look(() => !!document.querySelector('.page')).catch(String), OFTEN).toBe(true)
  await expect.poll(() => browser.look(() => document.body.textContent!.includes('2680.50')), { ...OFTEN, timeout: 3000 }).toBe(false)
  await iphone.steer('straighten')
})

test('in the frame of another site the app draws nothing', async ({ iphone }) => {
  const { browser, gateway } = iphone
  await browser.send('url', { url: `${gateway.origin.replace('localhost', '127.0.0.1')}t1.html` })
  await otherSiteStands(browser)
  // the driver cannot look into such a frame, so the frame tells
  gateway.script = `setInterval(() => parent.postMessage(document.readyState + ' ' + document.body?.childElementCount, '*'), 100)`
  await browser.evaluate((src) => {
    addEventListener('message', ({ data }) => (document.title = data))
    document.body.append(Object.assign(document.createElement('iframe'), { src }))
  }, gateway.origin)
  // The document has loaded and its body has no child elements.
  await expect.poll(() => browser.look(() => document.title), OFTEN).toBe('complete 0')
  // Brings back a document with `seen`, which the fixture reads at the end, and replaces the
  // script that was set for the frame.
  await iphone.open('/pages/home/blank')
})
