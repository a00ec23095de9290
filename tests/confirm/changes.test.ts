/*
 * Drives the order confirmation through changes made after it has opened: another address, pickup
 * site, coupon, logistics rule or account level. The tests delay, refuse or rewrite single server
 * answers with bend, then compare the price on the page or the requests the device recorded. A
 * bend with times 1 is meant for the next call of its api, so it has to be set after the page's
 * earlier calls and before the step that asks.
 */
import { answered } from '../support/answers'
import { expect, test, type Device } from '../support/device'
import { button, chooseLogistics, CONFIRM, openAs, payByWallet, toPay } from './steps'

const API = 'mall/getConfirmCart'
/**
 * Gives undefined while the api has not been called, so a poll keeps waiting instead of throwing.
 */
const lastOf = async (device: Device, api: string) => (await device.calls(api)).at(-1)?.request

/**
 * Goes from the confirmation to the address list and back. The visible total marks the return, so
 * callers can check prices straight after it.
 */
async function changeAddress(device: Device, from: string, to: string): Promise<void> {
  await device.top.getByText(from).first().tap()
  await device.top.getByRole('radio', { name: to }).tap()
  await expect(device.top.getByText('总金额')).toBeVisible()
}

test('a fee and a cap hold for the answer that named them', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'staff')
  // The rule is made the usual one of the address before the page opens, which is why a later step
  // can tap it by name without having chosen it.
  await device.api('mall/setDefaultRule', { addressid: 6001, ruleid: 101 })
  // One real answer serves as the base, and answer() lays the given fields over it; all other
  // fields keep what the server sent.
  const data = await device.api(API, { whid: 1, cartids: '1,2' })
  const answer = (more: object) => device.steer('bend', { api: API, times: 1, reply: { code: 0, data: { ...data, ...more } } })
  // The fee of 99 is put into this answer alone. The order at the end must carry rulefee 0, so a
  // fee may not outlive the answer that named it.
  await answer({ rulefee: 99, rebatemoney: 50, rebaterate: 1 })
  await device.open(CONFIRM)
  await top.getByText('最大可抵扣').tap()
  await button(device, '确定').tap()
  await expect(top.getByText('-￥50.00')).toBeVisible()

  // Reopening the picker and confirming the same rule must leave the amount to pay as it was.
  const payable = await toPay(device)
  await top.getByRole('button', { name: /冷链专车次日达/ }).tap()
  await top.getByRole('radio', { name: '冷链专车次日达' }).tap()
  await button(device, '确认').tap()
  await expect.poll(() => toPay(device)).toBe(payable)

  // The cap falls from 50 to 20, and the 50 already in use has to come down with it.
  await answer({ rebatemoney: 20, rebaterate: 1 })
  await changeAddress(device, '蔡雨晴', '婚礼现场')
  await expect(top.getByText('-￥20.00')).toBeVisible()
  // The cap rises to 50 again, but the deduction stays at 20: a higher cap is offered, not taken
  // up by itself.
  await answer({ rebatemoney: 50, rebaterate: 1 })
  await changeAddress(device, '蔡雨晴', '周小满')
  await expect(top.getByText('共50元')).toBeVisible()
  await expect(top.getByText('-￥20.00')).toBeVisible()

  // a return type is marked, and taken back
  for (const shown of ['已选择1项', '未选择']) {
    // Both passes make the same taps. The first brings the count to one, the second clears it, so
    // the order must be sent with an empty returntype.
    await top.getByText('特殊需求').tap()
    await button(device, '不合格退货').tap()
    await button(device, '确认选择').tap()
    await expect(top.getByText(shown)).toBeVisible()
  }
  await button(device, '代客下单').tap()
  await page.getByRole('button', { name: '确定', exact: true }).click()
  await expect.poll(() => lastOf(device, 'mall/doMakeOrder')).toMatchObject({ rulefee: 0, returntype: '' })
})

test('a choice that is confirmed as it was leaves all others', async ({ device }) => {
  const { top, page } = device
  await openAs(device, 'vip')
  await top.getByRole('switch').tap()
  await page.getByText('确定', { exact: true }).click()
  await expect(top.getByText('拼单点：')).toBeVisible()
  await top.getByText('优惠券/红包').tap()
  await top.getByRole('radio', { name: '周三会员日满减券' }).tap()
  await button(device, '确定').tap()
  const withCoupon = await toPay(device)
  await top.getByText('最大可抵扣').tap()
  await top.getByLabel('使用返还金').fill('12.5')
  await button(device, '确定').tap()
  // The 12.5 yuan typed above are 1250 cents, the unit in which toPay answers.
  await expect.poll(() => toPay(device)).toBe(withCoupon - 1250)

  // Counted before the pickers are opened again. The same count at the end proves that confirming
  // an unchanged coupon, address and site asks for no new price.
  const prices = (await device.calls(API)).length
  await top.getByText('优惠券/红包').tap()
  await expect(top.getByRole('radio', { name: '周三会员日满减券' })).toBeChecked()
  await button(device, '确定').tap()
  await top.getByText('郑锦绣').tap()
  await top.getByRole('radio', { checked: true }).tap()
  await button(device, '选拼单点').tap()
  await button(device, '确定').tap()
  await expect(device.title).toContainText('订单确认')
  await expect.poll(() => toPay(device)).toBe(withCoupon - 1250)
  expect(await device.calls(API)).toHaveLength(prices)
})

/** The order's address gets another name; the form is left before the server has answered. */
async function leaveWhileSaving(device: Device, delay: number): Promise<void> {
  const { top, page } = device
  await openAs(device, 'vip')
  await top.getByText('郑锦绣').tap()
  await top.getByLabel('编辑郑锦绣的地址').tap()
  await top.getByLabel('收货人').fill('郑夏天')
  // The delay has to be in place before the form is submitted, or the save could be answered
  // before the step back.
  await device.steer('bend', { api: 'user/saveAddress', delay })
  await button(device, '提交').tap()
  await page.goBack()
}

test('who becomes a VIP from the banner of his order pays its new price; what he has filled in stays', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'buyer')
  // A cart line of its own gives this test the id for the page's address.
  const { item } = await device.api('user/addShopCart', { product_id: 1011, quantity: 20 })
  await device.open(`/pages/mall/confirmcart?whid=1&cids=${item.id}`)
  await chooseLogistics(device, '冷链专车次日达')
  await top.getByLabel('备注', { exact: true }).fill('早上送')
  // The price for the other address is refused once, so the amount read as before still belongs to
  // the first address.
  await device.steer('bend', { api: API, status: 502, times: 1 })
  await top.getByText('林春天').first().tap()
  await top.getByRole('radio', { name: '周小满' }).tap()
  await expect(page.getByText('请求失败502')).toBeVisible()
  const before = await toPay(device)
  await button(device, '升级为VIP').tap()
  await top.getByRole('checkbox').tap()
  await button(device, '立即开通').tap()
  await button(device, '余额支付').tap()
  await expect(page.getByText('购买成功')).toBeVisible()

  // no price is better than the old one
  await device.steer('bend', { api: API, status: 502, times: 1 })
  // Coming back asks for the price again and gets the 502. The page must then offer a reload
  // rather than go on showing the price from before the upgrade.
  await page.goBack()
  await button(device, '重新加载').tap()
  await expect(top.getByRole('button', { name: /冷链专车次日达/ })).toBeVisible()
  await expect(top.getByLabel('备注', { exact: true })).toHaveValue('早上送')
  // The banner is gone once the VIP answer has been drawn; only then is the new amount read.
  await expect(button(device, '升级为VIP')).toBeHidden()
  const after = await toPay(device)
  expect(after).toBeLessThan(before)
  await button(device, '立即下单').tap()
  expect(await payByWallet(device)).toBe(after)
})

test('an address that was edited in the book is priced anew; going back during its save closes one page', async ({ device }) => {
  const { top, page } = device
  // The wait starts before the save is sent, so its answer cannot be missed. It is awaited only
  // after the form has been left.
  const saved = page.waitForResponse(/saveAddress/)
  await leaveWhileSaving(device, 1200)
  await saved
  await expect(top.getByText('郑夏天')).toBeVisible()
  // The form was left by hand, so the late answer must not close the address list as well.
  await expect(device.title).toHaveText('选择收货地址')
  await page.goBack()
  await expect(device.title).toContainText('订单确认')
  await expect(top.getByText('郑夏天')).toBeVisible()
  // The address keeps its id 2001 after the edit, yet the price has to be asked for again.
  await expect.poll(() => lastOf(device, API)).toMatchObject({ addressid: 2001 })
})

test('an address that is still being saved when the order is shown again is priced when it is', async ({ device }) => {
  const { top, page } = device
  // Three seconds leave time to return to the order while the old name still stands there. The new
  // name must then appear without another step.
  await leaveWhileSaving(device, 3000)
  await expect(device.title).toHaveText('选择收货地址')
  await page.goBack()
  await expect(device.title).toContainText('订单确认')
  await expect(top.getByText('郑锦绣')).toBeVisible()
  await expect(top.getByText('郑夏天')).toBeVisible()
})

test('the logistics picker closes once: on a double tap, and when it is left while it saves', async ({ device }) => {
  const { top, page } = device
  await openAs(device, 'vip')
  await top.getByText('请选择', { exact: true }).tap()
  await top.getByRole('radio', { name: '冷链专车次日达' }).tap()
  // the spot at which "立即下单" stands on the page below
  const { x, y, width } = (await button(device, '确认').boundingBox())!
  // The mouse clicks a fixed point, 40 pixels from the right edge and 20 below the top, so the
  // second click lands on whatever page is there by then. A locator would look for the picker's
  // button again.
  await page.mouse.dblclick(x + width - 40, y + 20, { delay: 60 })
  await expect(device.title).toContainText('订单确认')

  await top.getByRole('button', { name: /冷链专车次日达/ }).tap()
  await top.getByRole('switch').tap()
  await device.steer('bend', { api: 'mall/setDefaultRule', delay: 1200 })
  await answered(device, /setDefaultRule/, async () => {
    // The save is held for 1200 ms and the picker is left meanwhile; its late answer must not
    // close the confirmation too.
    await button(device, '确认').tap()
    await page.goBack()
  })
  await expect(device.title).toContainText('订单确认')
  await top.getByText('郑锦绣').tap()
  await expect(device.title).toHaveText('选择收货地址')
  // Without any check request, the second click cannot have placed the order from the page below.
  expect(await device.calls('mall/checkConfirmCart')).toEqual([])
})

test('a usual drop-ship rule asks how the goods are handed over, and keeps the remembered person', async ({ device }) => {
  const { page } = device
  await page.addInitScript(() => {
    // An init script runs on every load, so the values are set only where none exist. A plain
    // assignment would put back a name the page had lost and hide the loss.
    localStorage.sendthirdpeople_uid_2 ??= '"王五"'
    localStorage.sendthirdphone_uid_2 ??= '"13800001111"'
  })
  await device.steer('signIn', 'vip')
  await device.api('mall/setDefaultRule', { addressid: 2001, ruleid: 105 })
  await openAs(device, 'vip')
  await button(device, '立即下单').tap()
  await expect(page.getByText('请在物流方式中选择代发的送达方式')).toBeVisible()
  await expect.poll(() => page.evaluate(() => localStorage.sendthirdpeople_uid_2)).toBe('"王五"')
  // The order is stopped in the page, before the server is asked to check it.
  expect(await device.calls('mall/checkConfirmCart')).toEqual([])
})

test('a site that is tapped before the preselection stays chosen', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'buyer')
  // The clock is installed before the page opens so that the page's timers can be held back and
  // released by the test.
  await page.clock.install()
  await device.steer('bend', { api: 'user/getAddressPickupsitelist', delay: 1000 })
  await device.open('/pages/utils/choose-picksite?addressid=1001&picksiteid=1')
  await top.getByRole('group', { name: '地图' }).waitFor()
  // The pause is set two seconds ahead because the clock can only be paused at a time that is
  // still to come.
  await page.clock.pauseAt(Date.now() + 2000)
  const site = top.getByRole('button', { name: /翠湖自提点.*李志明/s })
  await site.dispatchEvent('click')
  // Timers due within this second now fire. The address names site 1, and its preselection must
  // not replace the site that was tapped.
  await page.clock.runFor(1000)
  await expect(site).toHaveAttribute('aria-pressed', 'true')
})

test("after the site picker the confirmation shows its overlay, and the server's question", async ({ device }) => {
  const { top, page } = device
  await openAs(device, 'staff')
  await top.getByRole('switch').tap()
  await page.getByText('确定', { exact: true }).click()
  await button(device, '选拼单点').tap()
  await top.getByRole('button', { name: /翠湖自提点.*李志明/s }).tap()
  // Set after the switch has had its own price, so the single bend meets the request that follows
  // the site picker. The second of delay keeps the overlay up long enough to be seen.
  await device.steer('bend', { api: API, delay: 1000, reply: { code: 1, query: '该拼单点今日已截单，是否继续' }, times: 1 })
  await button(device, '确定').tap()
  await expect(page.getByText('请稍等...')).toBeVisible()
  await expect(page.getByText('该拼单点今日已截单')).toBeVisible()
})
