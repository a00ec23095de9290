/*
 * Exercises the pay sheet through a test page that asks for orders of different kinds and lists
 * the result of each. `ask` signs in, opens that page and taps one request; the tests then choose
 * a way to pay and read the list. They cover full and partial wallet payments, transfers, bank
 * pages, lost replies and payments that arrive after the sheet was closed. Counts of recorded
 * calls show that nothing is checked or charged more often than it should be.
 */
import { expect, test, type Device } from '../support/device'
import { payAtBank, payUnheard } from './bank'

const button = ({ top }: Device, name: string) => top.getByRole('button', { name, exact: true })
const results = ({ top }: Device) => top.getByLabel('结果')
const sheet = ({ top }: Device) => top.getByRole('dialog', { name: '支付订单费用' })

/**
 * `request` is the name of a button on the test page, and returns as the label in front of its
 * result in the list.
 */
async function ask(device: Device, request = '订单'): Promise<void> {
  await device.steer('signIn', 'buyer')
  await device.open('/pages/utils/test?show=pay')
  await button(device, request).tap()
}

test('the wallet pays a whole order, or its part of one', async ({ device }) => {
  await ask(device)
  await expect(sheet(device)).toContainText('￥328.50(余额:￥2680.50)')
  await button(device, '余额支付').tap()
  await expect(device.page.getByText('支付成功！')).toBeVisible()
  await expect(results(device)).toHaveText('订单: 已支付')
  await expect(sheet(device)).toBeHidden()

  await button(device, '大额订单').tap()
  // 2680.50 less the 328.50 just paid leaves 2352.00. With the switch on, the wallet gives all of
  // that and 10328.00 is left for another way, 12680.00 in total.
  await expect(sheet(device)).toContainText('(余额:￥2352.00)')
  await device.top.getByRole('switch').tap()
  await expect(sheet(device)).toContainText('其他方式支付￥10328.00。')
  await button(device, '线下转账').tap()
  await expect(sheet(device).getByRole('status')).toContainText('到账后自动完成')
  // The sheet has not looked for a result yet, so the success below can only follow from
  // `confirmPay`.
  expect(await device.calls('pay/checkPayResult')).toEqual([])
  await device.steer('confirmPay')
  await expect(results(device)).toHaveText('订单: 已支付 大额订单: 已支付', { timeout: 8000 })
  await button(device, '订单').tap()
  // The wallet was emptied by its part of the large order, so the sheet no longer shows a balance.
  await expect(sheet(device)).not.toContainText('余额:')
})

test('a way to pay takes no tap while it still moves under the finger', async ({ device }) => {
  // Asks what a tap on the middle of the button would really hit. Something lying above it, or
  // nothing, counts as not reached.
  const reached = () =>
    button(device, '余额支付').evaluate((way) => {
      const { x, y, width, height } = way.getBoundingClientRect()
      const met = document.elementFromPoint(x + width / 2, y + height / 2)
      return met && way.contains(met)
    })
  await device.steer('signIn', 'buyer')
  await device.open('/pages/utils/test?show=pay')
  // Stretches the animations to two seconds; at their usual speed the blocked state could be over
  // before the first poll.
  await device.page.evaluate(() => document.documentElement.style.setProperty('--van-duration-base', '2s'))
  await button(device, '订单').tap()
  await expect.poll(reached).toBe(false)
  await expect.poll(reached).toBe(true)
})

test('a payment on a web page is found when that page closes', async ({ device }) => {
  const { page, top } = device
  await ask(device)
  await button(device, '网银支付').tap()
  await expect(top.locator('header h1')).toHaveText('网银支付')
  // Leaves the bank page unpaid. The sheet goes on waiting, and trying the same way again first
  // asks for a confirmation.
  await page.goBack()
  await expect(sheet(device).getByRole('status')).toContainText('等待网银支付结果')
  await button(device, '网银支付').tap()
  await page.getByRole('button', { name: '继续支付' }).tap()
  await payAtBank(device)
  // Counted just before the page closes, to separate the looks caused by closing it from earlier
  // ones.
  const looks = (await device.calls('pay/checkPayResult')).length
  await top.getByLabel('关闭').tap()
  // sooner than it looks by itself
  await expect(results(device)).toHaveText('订单: 已支付', { timeout: 4500 })
  // one look at each of the two orders that were begun
  expect(await device.calls('pay/checkPayResult')).toHaveLength(looks + 2)
})

test('a way that a browser has not leaves the others in use; a payment whose answer was lost counts', async ({ device }) => {
  const { page } = device
  await ask(device)
  await button(device, '微信支付').tap()
  await expect(page.getByText('无法处理支付方式:ewxa')).toBeVisible()
  // The server carries out the payment while the page sees its request fail, so success has to be
  // found in some other way.
  await page.route('**/pay/readyPay', async (route) => {
    await route.fetch()
    await route.abort()
  })
  await button(device, '余额支付').tap()
  await expect(results(device)).toHaveText('订单: 已支付')
})

test('a payment that comes in after its sheet was closed is not made again', async ({ device }) => {
  const { page } = device
  await ask(device)
  await button(device, '线下转账').tap()
  await expect(sheet(device).getByRole('status')).toContainText('到账后自动完成')
  await page.goBack()
  await expect(results(device)).toHaveText('订单: null')
  await button(device, '充值').tap()
  const isHeard = await payUnheard(device)
  await device.top.getByRole('button', { name: '取消' }).tap()
  await button(device, '订单').tap()
  // The order is already being asked for again when this is awaited, so a late result meets the
  // sheet of a different purchase.
  await isHeard()
  await button(device, '余额支付').tap()
  // Accepts the payment found for the earlier order instead of making a new one. The single
  // `payRequest` checked below is thus not from this order.
  await page.getByRole('button', { name: '就是这笔' }).tap()
  await expect(results(device)).toHaveText('订单: null 充值: null 订单: 已支付')
  // the transfer had come in meanwhile: nothing was paid twice
  expect(await device.calls('pay/payRequest')).toHaveLength(1)
})
