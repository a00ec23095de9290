/*
 * Tries single components on the test page, where the show parameter of the address picks the
 * demo: reviews, coupons, live covers or the tab bar. Each test opens its demo and then acts as a
 * user would, by name and role. Where the outcome hangs on the server, the reply is bent before
 * the tap that asks for it, because a bend acts only on later requests. What counts is what the
 * page shows afterwards and, for the reviews, which requests were made.
 */
import { expect, test, type Device } from '../support/device'

const open = (device: Device, demo: string) => device.open(`/pages/utils/test?show=${demo}`)
const button = (device: Device, name: string) => device.top.getByRole('button', { name, exact: true })

test('reviews are filtered by their counts, and all shown again at a second tap', async ({ device }) => {
  const { top } = device
  await open(device, 'reviews')
  await button(device, '雪山的口碑').tap()
  const sheet = top.getByRole('dialog', { name: '斗南老杨花卉~雪山的口碑' })
  const good = sheet.getByRole('button', { name: /^满意: \d+$/ })
  await good.tap()
  await expect(good).toHaveAttribute('aria-pressed', 'true')
  await expect(sheet.getByText('请稍等')).toHaveCount(0)
  await good.tap()
  await expect(good).toHaveAttribute('aria-pressed', 'false')
  // The whole log is compared, so an extra request fails the test too. The first entry comes from
  // opening the sheet with type -1, the tap on 满意 asks for type 0, and the second tap asks for -1
  // again. Each change of filter begins at page 1.
  await expect
    .poll(async () => (await device.calls('mall/getProductComments')).map(({ request }) => [request.type, request.page]))
    .toEqual([
      [-1, 1],
      [0, 1],
      [-1, 1],
    ])

  // Without times this reply holds for every later request. It has one item without a star value
  // and one that is null, and no counts at all.
  await device.steer('bend', {
    api: 'mall/getProductComments',
    reply: { code: 0, data: { items: [{ product_star: null }, null], start: 0, total: 1 } },
  })
  await good.tap()
  // The reply brought no counts, so a button whose name ends in a number can no longer stand.
  await expect(good).toHaveCount(0)
  // The locator has to match exactly one element: the null star is drawn as 0星, and the null item
  // must not add a second such image.
  await expect(sheet.getByRole('img', { name: '0星' })).toBeVisible()
  await sheet.getByLabel('关闭').tap()
  await expect(sheet).toHaveCount(0)
  await expect(button(device, '雪山的口碑')).toBeFocused()
})

test('a coupon is chosen for an order; one that cannot be used says why', async ({ device }) => {
  const { top } = device
  await device.steer('signIn', 'buyer')
  await open(device, 'coupons')
  await button(device, '整单用券').tap()
  await expect(top.getByText('不可用 所结算商品未满1200元')).toBeVisible()
  await expect(top.getByText('不可用 该地区无法使用，需要在四川省使用')).toBeAttached()
  // A coupon that cannot be used is listed with its reason but offers no radio button to choose it
  // by.
  await expect(top.getByRole('radio', { name: '选择年货节大额券' })).toHaveCount(0)
  await top.getByRole('radio', { name: '选择周三会员日满减券' }).tap()
  await button(device, '确定').tap()
  await expect(top.getByLabel('选择结果')).toContainText('"discountmoney":30}')

  await button(device, '小额整单').tap()
  await top.getByRole('radio', { name: '选择平台天天红包' }).tap()
  // Only the next request fails. Opening the tab uses the failure up, so 重新加载 gets the real list.
  await device.steer('bend', { api: 'user/getSupCoupon', status: 502, times: 1 })
  await top.getByRole('tab', { name: /^不可用\(\d\)$/ }).tap()
  await top.getByText('重新加载').tap()
  await expect(top.getByText('不可用 所结算商品未满99元').first()).toBeVisible()
  await button(device, '确定').tap()
  // The packet chosen before the failed load must still be the chosen one: 3.8 is its discount.
  await expect(top.getByLabel('选择结果')).toContainText('"discountmoney":3.8}')
})

test('a collected coupon is held from then on', async ({ device }) => {
  const { top } = device
  await device.steer('signIn', 'buyer')
  await open(device, 'coupons')
  await button(device, '店铺领券').tap()
  const offer = top.getByRole('article').filter({ hasText: '阳光玫瑰园满减券' })
  // The first attempt is refused and the second reaches the server, so the same button is tapped
  // twice with opposite outcomes.
  await device.steer('bend', { api: 'user/pickCouponPromotion', reply: { code: 1, msg: '活动已结束' }, times: 1 })
  await offer.getByText('立即领取').tap()
  await expect(device.page.getByText('活动已结束')).toBeVisible()
  await expect(offer.getByText('已领取')).toHaveCount(0)
  await offer.getByText('立即领取').tap()
  await expect(offer.getByText('已领取')).toBeVisible()
  await top.getByRole('dialog').getByLabel('关闭').tap()

  await button(device, '店铺用券').tap()
  await expect(top.getByRole('dialog').getByText('阳光玫瑰园满减券')).toBeVisible()
})

test('red packets count down, and one that is gone cannot be taken', async ({ device }) => {
  const { top, page } = device
  await open(device, 'coupons')
  const packets = top.getByRole('article')
  const left = packets.nth(1).getByText(/^距失效仅剩 /)
  const first = await left.textContent()
  // This retries until the text differs from the one read before, so the test waits just as long
  // as the countdown needs for its next step.
  await expect(left).not.toHaveText(first!)
  await packets.nth(2).getByText('已抢完').tap()
  await expect(page.getByText('手慢了，红包派完了')).toBeVisible()
  await packets.nth(0).getByText('抢红包').tap()
  await expect(top.getByLabel('选择结果')).toHaveText('抢 1')
})

test('one animated cover plays at a time, in the upper part of the page on top', async ({ device }) => {
  const { top, page } = device
  await open(device, 'live')
  // Searched in the whole page and not only in the top one, so that a cover still playing on a
  // page underneath would be counted too.
  const playing = page.locator('[data-playing]')
  await expect(playing).toHaveCount(1)
  // Wheel events go to whatever is under the mouse, so it has to stand over the page first.
  await page.mouse.move(200, 500)
  // two stand there now, and the one checked last plays
  await page.mouse.wheel(0, 450)
  await expect(playing).toHaveClass(/mt-12px/)
  await expect(playing).toHaveCount(1)
  await page.mouse.wheel(0, 450)
  // After 900 pixels in all no cover is left in the part of the page where one may play.
  await expect(playing).toHaveCount(0)

  await page.mouse.wheel(0, -5000)
  await expect(playing).toHaveCount(1)
  await top.getByLabel('进入直播间：直播讲解中').first().tap()
  await expect(page).toHaveURL(/news\/list$/)
  // With another page on top the covers below stop; coming back starts one again.
  await expect(playing).toHaveCount(0)
  await page.goBack()
  await expect(playing).toHaveCount(1)
})

test('a post opens the feed at itself, its author a page of his own', async ({ device }) => {
  const { top, page } = device
  await open(device, 'live')
  await expect(top.getByText('138***0007')).toBeVisible()
  await top.getByLabel('花田主播阿朵的家的主页').first().tap()
  await expect(page).toHaveURL(/social\/me\/index\?id=7$/)
  await page.goBack()
  await top.getByText('百合怎样催花').tap()
  await expect(page).toHaveURL(/social\/index\?id=32&block=newest&type=detail$/)
})

test('the in-page tab bar follows site and locked sub-station', async ({ device }) => {
  const { top } = device
  // allInnerTexts does not wait, so callers have to poll this.
  const labels = () => top.getByLabel('页面导航').getByRole('button').allInnerTexts()
  await open(device, 'basetab')
  await expect(top.getByRole('button', { name: '集采分站' })).toHaveAttribute('aria-current', 'page')
  await expect(top.getByText('高度 50')).toBeVisible()
  await device.steer('signIn', 'buyer')
  await device.steer('bend', {
    api: 'user/getUserInfo',
    reply: { code: 0, data: { id: 1, name: '花店', lockwhid: { id: 2, name: '成都分站' } } },
  })
  // Sign-in and bent reply are set while the demo is open; the reload makes the app ask who the
  // user is.
  await device.page.reload()
  // Count and label of a button may be separated by white space, which is removed: the cart with 3
  // reads as 3采购单. The button 集采分站 from before is no longer among them.
  await expect.poll(async () => (await labels()).map((text) => text.replace(/\s/g, ''))).toEqual(['分类', '首页', '3采购单', '我的'])
})
