/*
 * Follows coupons from issue to use: a supplier creates and stops them, buyers claim, give away
 * and spend them. Where two people take part, a second signed-in device acts beside the first, and
 * a page is opened anew or reloaded to see what the other has done. Counts on the tabs and cards
 * are compared with what the server holds.
 */
import { button, chooseLogistics, payByWallet } from '../confirm/steps'
import { expect, test, type Device } from '../support/device'
import { doubleTap } from '../support/taps'

/**
 * Finds a card by any text within it, so the name must not occur on other cards.
 */
const card = ({ top }: Device, name: string) => top.locator('article', { hasText: name })
/**
 * The answer groups coupons by status, and the group that was asked for is returned.
 */
const held = async (device: Device, status: string) => (await device.api('user/getUsercouponList', { status, genre: 'mall' }))[status]

test('a supplier issues a coupon, sees who has claimed it, and stops it', async ({ device, another }) => {
  const { top, page } = device
  // The fixed date keeps the days picked below within reach of the calendar, whatever the real
  // date is.
  await device.setClock('2027-03-10T10:00+08:00')
  await device.steer('signIn', 'supplier')
  await device.open('/pages/supplier/coupon')
  await button(device, '发券').tap()
  await expect(top.getByPlaceholder('优惠券名称')).toHaveValue('阳光玫瑰园')
  await top.getByPlaceholder('优惠券名称').fill('开春券')
  for (const [field, day] of [
    ['添加开始时间', '3月9日'],
    ['添加结束时间', '3月20日'],
  ] as const) {
    await button(device, field).tap()
    await top.getByRole('dialog', { name: field }).getByLabel(day, { exact: true }).tap()
    await button(device, '确定').tap()
    // The first calendar has to be closed before the next field is tapped.
    await expect(top.getByRole('dialog')).toHaveCount(0)
  }
  await top.getByRole('radiogroup', { name: '优惠值' }).getByRole('radio', { name: '20' }).tap()
  await button(device, '提交').tap()
  await expect(top.getByRole('tab', { name: '使用中(3)' })).toBeVisible()
  await expect
    .poll(async () => (await device.calls('sup/createSupCoupon'))[0]?.request.form)
    .toMatchObject({
      promotionvalue: 20,
      minconsume: 0,
      validates: 0,
      maxcoupons: -1,
    })

  const buyer = await another('buyer')
  await buyer.open('/pages/me/coupon/promotion')
  await card(buyer, '开春券').getByRole('button', { name: '立即领取' }).tap()
  await expect(card(buyer, '开春券').getByRole('button', { name: '去使用' })).toBeVisible()

  // The supplier's page was loaded before the claim, so it is reloaded to show the count of one.
  await page.reload()
  await card(device, '开春券').getByRole('button', { name: '已领取1' }).tap()
  await expect(top.getByText('用户：春天里花艺')).toBeVisible()
  await card(device, '开春券').getByRole('button', { name: '停用' }).tap()
  await expect(top.getByRole('tab', { name: '已停用(2)' })).toBeVisible()
  await expect(card(device, '开春券')).toHaveCount(0)
})

test('a packet goes from one buyer to another, and the giver takes back what is left', async ({ device, another }) => {
  const { top, page } = device
  await device.steer('signIn', 'buyer')
  await device.open('/pages/me/coupon/list')
  await expect(top.getByRole('tab', { name: '待使用（9）' })).toBeVisible()
  await button(device, '赠券').tap()
  await top.getByRole('checkbox', { name: '选择新人首单立减券' }).tap()
  // More is typed than can be given: 7 becomes 3, as the question below confirms.
  await top.getByLabel('赠送数量').fill('7')
  await top.getByRole('button', { name: /^每人领一张/ }).tap()
  await expect(page.getByText('确定要赠送3张优惠券吗？')).toBeVisible()
  const made = page.waitForResponse(/makeCouponPacketV2/)
  await page.getByText('确定', { exact: true }).click()
  // The link for the friend is taken from the server's answer, as the packet is new in each run.
  const { path } = (await (await made).json()).data.share
  await expect(page).toHaveURL(/other\/share/)

  const friend = await another('florist')
  await friend.open(path)
  await expect(friend.top.getByRole('tab', { name: '赠送券' })).toHaveAttribute('aria-selected', 'true')
  await button(friend, '立即领取').tap()
  await expect(button(friend, '去使用')).toBeVisible()
  await device.open(path)
  // Of the 3 coupons given, the friend has claimed one, which leaves 2 to take back.
  await expect(top.getByText('数量：2')).toBeVisible()
  await button(device, '撤回赠送').tap()
  await expect(button(device, '去使用')).toBeVisible()
  // The giver began with 9, gave 3 and took back 2, which makes 8.
  expect([await held(device, 'activate'), await held(friend, 'activate')]).toEqual([8, 10])
})

test('a coupon that was spent on an order stands among the used; a failed tab shows no rows of another', async ({ device }) => {
  const { top } = device
  await device.steer('signIn', 'vip')
  await device.open('/pages/mall/confirmcart?whid=1&cids=1,2')
  await chooseLogistics(device, '冷链专车次日达')
  await top.getByText('优惠券/红包').tap()
  await top.getByRole('radio', { name: '新人首单立减券' }).tap()
  await button(device, '确定').tap()
  await expect(top.getByText('-￥15.00')).toBeVisible()
  await button(device, '立即下单').tap()
  await payByWallet(device)
  await expect(device.title).toHaveText('我的订单')

  await device.open('/pages/me/coupon/list?tag=used')
  await expect(card(device, '新人首单立减券')).toContainText('已使用')
  // The reply has no data, so the tab fails to load. The used coupons shown just before must not
  // remain under the other tab.
  await device.steer('bend', { api: 'user/getUsercouponList', reply: { code: 0 }, times: 1 })
  await top.getByRole('tab', { name: '待使用（8）' }).tap()
  await expect(top.locator('article')).toHaveCount(0)
  await button(device, '重新加载').tap()
  // One coupon was spent on the order, and the reloaded tab must show the 2 that are left.
  await expect(card(device, '新人首单立减券')).toContainText('数量：2')
})

test('a double tap stops one coupon, not the one that moves up', async ({ device }) => {
  await device.steer('signIn', 'supplier')
  await device.open('/pages/supplier/coupon')
  await expect(button(device, '停用')).toHaveCount(2)
  // When the first coupon has gone, the next one moves to its place, right under the second tap.
  await doubleTap(device, button(device, '停用').first(), async () => {
    await expect(button(device, '停用')).toHaveCount(1)
    await expect(device.page.locator('.van-toast--unclickable')).toHaveCount(0)
  })
  // A trial tap checks that the remaining button can be reached without pressing it, so the single
  // request counted below comes from the double tap.
  await button(device, '停用').tap({ trial: true })
  await expect.poll(() => device.calls('sup/actionSupCoupon')).toHaveLength(1)
})
