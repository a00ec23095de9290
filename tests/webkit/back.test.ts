/*
 * Tests the back button of the browser itself on an iPhone, where WebKit passes over history
 * entries that were made without a tap. Pages that open by themselves, from a notice or a slow
 * scan, must still be reached one by one. The iphone fixture drives the browser, and most checks
 * wait for an address or a position in the history.
 */
import { drawCode } from '../support/codes'
import { expect, OFTEN, test, type IPhone } from './iphone'

/** Opens the page of a notice, which no tap has asked for. */
async function notify(iphone: IPhone, id: number): Promise<void> {
  // The notice is sent again for as long as the answer is 0, that is, until it has reached
  // someone.
  await expect.poll(() => iphone.steer('notice', { type: 'link', link: `/pages/news/detail?id=${id}` })).toBeGreaterThan(0)
  await iphone.isAt(new RegExp(`news/detail\\?id=${id}`))
}

test("the browser's own back skips no page, and does not leave the app, after pages that opened by themselves", async ({ iphone }) => {
  const { browser, gateway } = iphone
  const back = () => browser.send('back')
  await iphone.steer('signIn', 'buyer')
  // A page outside the app comes first, so that a step back too far would really leave the app and
  // be seen.
  await browser.send('url', { url: `${gateway.origin}t1.html` })
  await iphone.open('/pages/home/home')
  await iphone.shows('首页')
  await iphone.open('/pages/me/setinfo')
  await iphone.shows('昵称')
  await notify(iphone, 3)
  await notify(iphone, 4)
  await back()
  await iphone.isAt(/detail\?id=3/)
  await back()
  await iphone.isAt(/setinfo/)
  // Home has position 0 and the settings 1: both notices are off the stack again.
  await expect.poll(() => browser.look(() => history.state?.position), OFTEN).toBe(1)
  await back()
  await iphone.isAt(/home\/home/)

  // as when a code is read long after the tap that has opened the scanner
  await notify(iphone, 5)
  await back()
  await iphone.isAt(/home\/home/)
})

test("the browser's own back leads home from a product whose code was read long after the tap on the scanner", async ({ iphone }) => {
  const { browser, gateway } = iphone
  await iphone.steer('signIn', 'staff')
  await browser.send('url', { url: `${gateway.origin}t1.html` })
  await iphone.open('/pages/home/home')
  await iphone.tap('扫一扫')
  const picture = (await drawCode('https://elsewhere.example/qrcode/product/55 and more', 'QRCode')).toString('base64')
  await browser.evaluate((data) => {
    // the driver knows no album
    HTMLInputElement.prototype.click = function () {
      const chosen = new DataTransfer()
      chosen.items.add(new File([Uint8Array.from(atob(data), (sign) => sign.charCodeAt(0))], 'code.png', { type: 'image/png' }))
      // by then WebKit counts nothing as the doing of a tap
      setTimeout(() => this.dispatchEvent(new Event('change', { bubbles: true })), 11_000)
      // The file is in place at once; the event that makes the app read it follows 11 seconds
      // later.
      this.files = chosen.files
    }
  }, picture)
  await iphone.tap('相册')
  await iphone.isAt(/scanPurchase/)
  await browser.send('back')
  await iphone.isAt(/home\/home/)
})

test('who fills in the first page has room in the history for what will open over it, and goes on typing', async ({ iphone }) => {
  const { browser } = iphone
  const entries = () => browser.look(() => history.length)
  await iphone.steer('signIn', 'buyer')
  await iphone.open('/pages/me/address/edit')
  await iphone.shows('收货人')
  const before = await entries()
  await iphone.tap({ selector: 'input' })
  // The first tap into a field adds one entry to the history, while the position stays 0 because
  // no page has opened.
  await expect.poll(entries, OFTEN).toBe(before + 1)
  await expect.poll(() => browser.look(() => history.state?.position), OFTEN).toBe(0)
  await iphone.type('王小明')
  // The typed text arrives whole only if the added entry has not taken the focus from the field.
  expect(await browser.look(() => (document.activeElement as HTMLInputElement).value)).toBe('王小明')
})
