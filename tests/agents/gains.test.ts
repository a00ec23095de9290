/*
 * Checks that loading a further page leaves the totals of the first reply on show.
 */
import { expect, test } from '../support/device'

test('the accumulated figures are those of the first page', async ({ device }) => {
  const { top } = device
  const api = 'pickup/getPicksiteAgentDetail'
  const entries = (from: number) => Array.from({ length: 10 }, (_, at) => ({ id: from + at, reason: `第${from + at}笔`, quantity: 1 }))
  await device.steer('signIn', 'zone')
  await device.steer('bend', { api, reply: { code: 0, data: { items: entries(1), total: 20, allv: 4321 } }, times: 1 })
  // Replies after the first say 19 and 0, so totals taken from the second page would read "共19条"
  // and lose 4321.
  await device.steer('bend', { api, reply: { code: 0, data: { items: entries(11), total: 19, allv: 0 } } })
  await device.open('/pages/me/pickupsite/gainsdetail')
  await top.getByText('点击加载更多').tap()
  await expect(top.getByText('第11笔')).toBeAttached()
  await expect(top.getByText('4321')).toBeAttached()
  await expect(top.getByText('共20条')).toBeAttached()
})
