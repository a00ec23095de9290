/*
 * Buys from timed sales and watches their slots begin and end. The date is fixed before the page
 * opens, since the time decides which slots are over, running or still to come. Later the phone's
 * clock is moved forward to cross a slot's border without waiting. Prices and stock are taken from
 * the server's own reply, so the expected numbers follow its data.
 */
import { button, chooseLogistics, payByWallet } from '../confirm/steps'
import { expect, test } from '../support/device'

const PAGE = '/pages/mall/seckill'

test('a sale is bought at its price, its stock goes down, and it ends with its slot', async ({ device }) => {
  const { top, page } = device
  // An hour before the running slot ends at 17:00, which is why the tab shows 59 minutes and some
  // seconds.
  await device.setClock('2027-03-10T16:00+08:00')
  await device.steer('signIn', 'buyer')
  const [sale] = (await device.api('mall/getSecProductsV2', { tag: 'second' })).items
  const card = top.locator(`[data-goods="${sale.id}"]`)
  await device.open(PAGE)
  await expect(top.getByRole('tab', { selected: true })).toContainText(/00:59:\d\d12:00场/)
  await card.getByRole('button', { name: '已省' }).tap()
  await button(device, '立即秒杀').tap()
  await chooseLogistics(device, '冷链专车次日达')
  // The least quantity is preselected. With a price of 10, an addition of 2 and a least quantity
  // of 5 the page must show ￥60.00.
  await expect(top.getByText(`￥${((sale.price + sale.addprice) * sale.minquantity).toFixed(2)}`).first()).toBeVisible()
  await button(device, '立即下单').tap()
  await payByWallet(device)
  await expect(device.title).toHaveText('我的订单')

  await device.open(PAGE)
  // The page was opened again, so this is the server's stock after the order and not a number
  // counted down on the phone.
  await expect(card).toContainText(`${sale.stock - sale.minquantity}/40`)
  // the phone sleeps past the end
  await device.steer('clock', Date.parse('2027-03-10T17:01+08:00'))
  // The server's clock and the phone's are moved separately; 61 minutes bring the phone from 16:00
  // to 17:01 as well.
  await page.clock.fastForward('01:01:00')
  await expect(top.getByRole('tab', { selected: true })).toContainText('已结束')
  await expect(card).toContainText('已结束')
})

test('who waits for a slot can buy when it begins, without a pull', async ({ device }) => {
  const { top, page } = device
  await device.setClock('2027-03-10T11:59+08:00')
  await device.steer('signIn', 'buyer')
  await device.open(PAGE)
  await top.getByRole('tab', { name: '12:00场' }).tap()
  const card = top.locator('article', { hasText: '即将开始' }).first()
  await card.getByRole('button', { name: '已省' }).tap()
  await expect(page.getByText('秒杀未开始')).toBeVisible()
  // From 11:59 this passes 12:00 by a second; nothing reloads the page by hand.
  await page.clock.fastForward(61_000)
  // The earlier locator looks for 即将开始 and would no longer find a card that has begun, so a new
  // one goes by the button.
  const begun = top
    .locator('article')
    .filter({ has: page.getByRole('button', { name: '已省' }) })
    .first()
  await expect(begun).not.toContainText('即将开始')
  await begun.getByRole('button', { name: '已省' }).tap()
  await expect(button(device, '立即秒杀')).toBeVisible()
})

test('a slot to come sells nothing; its reminder is on only when the server has taken it', async ({ device }) => {
  const { top, page } = device
  await device.setClock('2027-03-10T10:00+08:00')
  await device.steer('signIn', 'buyer')
  await device.open(PAGE)
  await top.getByRole('tab', { name: '17:00场' }).tap()
  const card = top.locator('article', { hasText: '即将开始' }).first()
  await card.getByRole('button', { name: '已省' }).tap()
  await expect(page.getByText('秒杀未开始')).toBeVisible()

  const bell = card.getByRole('button', { name: '开抢提醒' })
  // Refuses the first subscription only, so that the second tap on the same bell can succeed.
  await device.steer('bend', { api: '/api/updateUserSubscribe', reply: { code: 1, msg: '订阅失败' }, times: 1 })
  await bell.tap()
  await expect(page.getByText('订阅失败')).toBeVisible()
  await page.clock.fastForward(3000)
  await bell.tap()
  await expect(page.getByText('将提前3分钟对您提醒')).toBeVisible()
  await expect(bell).toHaveAttribute('aria-pressed', 'true')
  const asked = (await device.calls('/api/updateUserSubscribe')).map(({ request }) => request)
  // Both taps asked for the same status. Had the refused one switched the bell on, the second
  // would have asked to switch it off.
  expect(asked.map(({ status }) => status)).toEqual([0, 0])
  // The stored value is JSON, hence the quotes around the key.
  await expect
    .poll(() => page.evaluate((key) => localStorage.getItem(`vandr_seckill_notify_objkey${key}_uid_1`), asked[0]!.key))
    .toBe(`"${asked[0]!.key}"`)

  await page.clock.fastForward(3000)
  await button(device, '全部分类').tap()
  await top.getByRole('radio', { name: '百合' }).tap()
  // Choosing a category must keep the chosen slot, so the latest request carries both.
  await expect.poll(async () => (await device.calls('mall/getSecProductsV2')).at(-1)!.request).toMatchObject({ tag: 'third', cid: 4 })
})
