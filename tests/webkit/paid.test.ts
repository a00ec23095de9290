/*
 * Pays for an order after a reload under the open pay sheet, then walks the history to see that
 * the paid order cannot be reached again. Steps are counted by `popstate`, because the address
 * alone looks the same whether the app came back or never moved.
 */
import { expect, OFTEN, test } from './iphone'

test('after a reload under the pay sheet and the payment, neither forward nor back leads to the paid order', async ({ iphone }) => {
  const { browser } = iphone
  await iphone.steer('signIn', 'buyer')
  await iphone.open('/pages/me/score/details?pid=2')
  await iphone.tap('立即兑换')
  await iphone.tap('提交订单')
  await iphone.shows('余额支付')
  const loadedAt = () => browser.look(() => performance.timeOrigin)
  const first = await loadedAt()
  await browser.evaluate(() => location.reload())
  // A later time origin means that the new document stands; without this wait the next tap could
  // hit the old one.
  await expect(async () => expect((await loadedAt()) - first).toBeGreaterThan(100)).toPass(OFTEN)
  await iphone.tap('提交订单')
  await iphone.tap('余额支付')
  await iphone.isAt(/score\/record/)

  await browser.evaluate(() => {
    addEventListener('popstate', () => (document.body.dataset.steps += '.'))
    document.body.dataset.steps = ''
    history.forward()
  })
  // there, and back again
  await expect.poll(() => browser.look(() => document.body.dataset.steps), OFTEN).toBe('..')
  await iphone.isAt(/score\/record/)
  await browser.evaluate(() => history.back())
  await iphone.isAt(/score\/details/)
})
