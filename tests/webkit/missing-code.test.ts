/*
 * Lets the gateway refuse some of the app's files, checks the message that the user gets, then
 * lets them through and checks that the page recovers. The first test recovers by the app's own
 * retry button, the others by a reload of the browser.
 */
import { expect, OFTEN, test } from './iphone'

test('a page whose files failed to come stands at the next try', async ({ iphone }) => {
  await iphone.steer('signIn', 'buyer')
  await iphone.open('/pages/home/me')
  await iphone.shows('春天里花艺')
  // the app has launched, with all that it fetches for itself
  await expect.poll(() => iphone.browser.look(() => 'scene' in localStorage), OFTEN).toBe(true)
  // From here on requests with "assets" in their address are cut off. The open document stays, so
  // what fails is what the next page still has to fetch.
  iphone.gateway.failing = /assets/
  await iphone.open('/pages/me/money')
  await iphone.shows('页面打开失败')
  iphone.gateway.failing = undefined
  await iphone.tap('重新加载')
  await iphone.shows('支出')
})

for (const [what, failing, word] of [
  ['page', /assets\/(?!first|start|libraries|rolldown|views)/, '页面打开失败'],
  ['start file', /assets\/start-.*\.js/, '加载失败'],
  ['library', /assets\/libraries-/, '加载失败'],
] as const) {
  test(`a ${what} that failed to come is there after the browser's reload`, async ({ iphone }) => {
    iphone.gateway.failing = failing
    await iphone.open('/pages/news/list')
    await iphone.shows(word)
    iphone.gateway.failing = undefined
    await iphone.browser.evaluate(() => location.reload())
    await iphone.shows('斗南今日到货')
  })
}
