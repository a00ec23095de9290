/*
 * Reloads a picker that was opened from a form and follows the position that the app keeps in the
 * history's state: 0 for the list, 1 for the form. The reload has to end at 1, and the arrow at 0.
 */
import { expect, OFTEN, test } from './iphone'

test('a picker gives way to its opener at a reload, forward does not open it, and the arrow leads further back', async ({ iphone }) => {
  const { browser } = iphone
  const position = () => browser.look(() => history.state?.position)
  await iphone.steer('signIn', 'grower')
  await iphone.open('/pages/transfer/list')
  await iphone.tap('新建需求单')
  await iphone.tap('收货地址')
  await iphone.isAt(/address\/list/)
  await browser.evaluate(() => location.reload())
  await expect(async () => expect(await position()).toBe(1)).toPass(OFTEN)
  await iphone.shows('录入需求单')

  await browser.evaluate(() => {
    addEventListener('popstate', () => (document.body.dataset.steps += '.'))
    document.body.dataset.steps = ''
    // The listener adds a dot for each history step, so ".." means that forward was taken and then
    // undone.
    history.forward()
  })
  // there, and back again
  await expect.poll(() => browser.look(() => document.body.dataset.steps), OFTEN).toBe('..')
  await iphone.isAt(/transfer\/edit/)
  await iphone.tap('返回')
  await iphone.isAt(/transfer\/list/)
  await expect.poll(position, OFTEN).toBe(0)
})
