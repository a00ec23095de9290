/*
 * Follows supplies from the list and the cart through checkout, payment, receipt, comments and
 * claims, as a signed-in buyer. Most tests put their cart or order on the server first and then
 * open the page, as it reads them on loading. Amounts build on the cart of fillCart, 207.00 and
 * 67.50, and requests are read back to see that the page sent what it showed. A new amount or
 * quantity in that helper changes the sums expected here.
 */
import { pickPhotos } from '../claims/photos'
import { expect, test, type Device } from '../support/device'
import { pull } from '../support/taps'
import { fillCart, ordersOf, unpaidOrder } from './prepare'

const PAPER = '花艺包装旗舰店'
const TOOLS = '巧手花艺工具'

const button = ({ top }: Device, name: string | RegExp) => top.getByRole('button', { name, exact: true })
const region = ({ top }: Device, name: string) => top.getByRole('region', { name })
const last = async (device: Device, api: string) => (await device.calls(api)).at(-1)?.request
const agree = ({ page }: Device) => page.getByRole('dialog').getByRole('button', { name: '确定' }).click()

/**
 * Ends by waiting for the deduction to appear in the store's part, so a total read afterwards
 * already includes the coupon.
 */
async function chooseCoupon(device: Device, store: string, name: string): Promise<void> {
  await region(device, store).getByRole('button', { name: '优惠券' }).click()
  await device.top.getByRole('radio', { name }).click()
  await button(device, '确定').click()
  await expect(region(device, store)).toContainText('-￥')
}

test.beforeEach(({ device }) => device.steer('signIn', 'buyer'))

test('variants of two stores are bought in one checkout, paid, received, commented on and claimed', async ({ device }) => {
  // Triples the time limit, as this test goes through the whole life of two orders.
  test.slow()
  const { top, page } = device
  await fillCart(device)
  await device.open('/pages/shop/store?id=2')
  await button(device, /领券/).click()
  await button(device, '立即领取').click()
  await expect.poll(() => device.calls('user/pickCouponPromotion')).toHaveLength(1)
  await button(device, '关闭').click()
  await button(device, '采购单').click()
  await chooseCoupon(device, PAPER, '花材资材满减券')
  // 207.00 and 67.50 make 274.50, less the 20 of the paper store's coupon.
  await expect(top.getByText('总计：')).toContainText('254.50')
  await button(device, '去结算').click()

  await expect(region(device, TOOLS)).toContainText('运费：￥8.00')
  await chooseCoupon(device, TOOLS, '花艺工具满减券')
  await region(device, PAPER).getByRole('button', { name: '快递' }).click()
  await top.getByRole('dialog').getByText('物流', { exact: true }).click()
  // The quotes in the remark would break the nested JSON of the order if they were not escaped at
  // both levels.
  await region(device, TOOLS).getByLabel('买家备注').fill('请开"收据"')
  // Goods of 274.50 less coupons of 20 and 5 make 249.50. The scissors' freight adds 8, and the
  // remaining 17 are the paper's freight by 物流.
  await expect(top.getByText('总金额：')).toContainText('274.50')
  // The double click must not order twice, hence the single creation expected below.
  await button(device, '提交订单').dblclick()
  await top.getByText('余额支付').click()
  await expect(device.title).toHaveText('资材订单')
  const creations = await device.calls('shop/createOrderByShopCarts')
  expect(creations).toHaveLength(1)
  // Prices are sent before the coupons are taken off, and each store has its own draft.
  expect(JSON.parse(creations[0]!.request.supdata).map((text: string) => JSON.parse(text))).toMatchObject([
    { id: 1, price: 207, cartids: '1,2', ltypeid: 2, coupon: { promotionvalue: 20 } },
    { id: 2, price: 67.5, cartids: '3', ltypeid: 1, coupon: { promotionvalue: 5 }, remark: '请开"收据"' },
  ])
  await expect.poll(async () => (await device.api('user/getUserInfo')).money).toBe(2406)

  // Moves the clock two minutes on, after which the first order can be confirmed as received.
  await device.steer('clock', Date.now() + 120_000)
  // The paper order comes first in the server's list and the scissors second; the steps below rely
  // on that.
  const [paper, tools] = await ordersOf(device)
  await top.getByRole('article').first().getByText('总金额').click()
  await button(device, '确认收货').click()
  await agree(device)
  await button(device, '评价').click()
  const rating = region(device, '雾面欧雅纸')
  await rating.getByLabel('4星').click()
  await rating.getByText('质量好').click()
  await rating.getByText('物流快').click()
  await button(device, '评价').click()
  await expect(device.title).toHaveText('订单详情')
  // The words tapped are joined with a comma into the content of the comment.
  expect((await device.api('shop/getOrderDetail', { oid: paper!.id })).comment).toMatchObject({ product_star: 4, content: '质量好,物流快' })

  await device.open(`/pages/shop/order/aftersales?oid=${tools!.id}`)
  await top.getByText('商品破损').click()
  await top.getByLabel('问题描述').fill('刃口缺了')
  // Three scissors were bought, so the 12 typed here must be sent as 3.
  await top.getByLabel('涉及数量').fill('12')
  await top.getByLabel('期望解决方式').fill('退款')
  await button(device, '提交申请').click()
  // The claim is held back until there is a photo, and the alert goes as soon as one is picked.
  await expect(top.getByRole('alert')).toHaveText('请上传相关照片')
  await pickPhotos(device, '需投诉花材与卖家标签合拍图', 1)
  await expect(top.getByRole('alert')).toHaveCount(0)
  await button(device, '提交申请').click()
  await expect(page.getByText('售后提交成功')).toBeVisible()
  expect(JSON.parse((await last(device, 'shop/saveAftersalesApply'))!.datajson)).toEqual({
    describe: '刃口缺了',
    expect: '退款',
    quantity: 3,
    aftersalereason: ['1'],
    images: expect.stringMatching(/^http/),
  })
})

test('as a tab the cart loads once, saves each typed line, and drops a coupon that is no longer reached', async ({ device }) => {
  const { top } = device
  const paper = top.getByLabel('雾面欧雅纸 20张数量')
  await fillCart(device)
  await device.open('/pages/mall/shopcart')
  await button(device, /花艺资材/).click()
  await chooseCoupon(device, PAPER, '花材资材满减券')
  await expect.poll(() => device.calls('shop/getShopcart')).toHaveLength(1)

  // The next save of a line is refused, so the typed 20 must fall back to the 15 that the server
  // still holds.
  await device.steer('bend', { api: 'shop/addShopCart', reply: { code: 1, msg: '稍后再试' }, times: 1 })
  await paper.fill('20')
  // The click also takes the focus out of the field that was just typed in.
  await button(device, '去结算').click()
  await expect(paper).toHaveValue('15')

  await paper.fill('4')
  await top.getByLabel('园艺剪刀 防锈数量').fill('2')
  await button(device, '去结算').click()
  // Four sheets of paper, two ribbons and two scissors make 8 pieces. The paper store no longer
  // reaches its coupon's minimum, so no coupon counts as used.
  await expect(top.getByText('共3个品种，8件')).toBeVisible()
  await expect(top.getByText('共0张')).toBeVisible()
})

test('a coupon goes when a reload of the checkout takes its store below the minimum', async ({ device }) => {
  const { cartids } = await fillCart(device)
  await device.open(`/pages/shop/confirmorder?cartids=${cartids}`)
  await chooseCoupon(device, PAPER, '花材资材满减券')
  await expect(device.top.getByText('共1张')).toBeVisible()
  const data = await device.api('shop/getConfirmCart', { cartids })
  // Only the sum of the first store is changed in an otherwise genuine reply, and the pull-down
  // brings it to the open checkout.
  data.items[0].sumprice = 30
  await device.steer('bend', { api: 'shop/getConfirmCart', reply: { code: 0, data } })
  await pull(device)
  await expect(device.top.getByText('共0张')).toBeVisible()
  // 30 and 67.50 for the goods and 20 for both freights, with nothing taken off any more.
  await expect(device.top.getByText('总金额：')).toContainText('117.50')
})

test('an unpaid order counts down until its last minute, is cancelled without a question, and ordered again', async ({ device }) => {
  // The clock is set before the order is made, so that the hour for paying starts at a known time.
  await device.setClock('2027-03-05T10:00:00')
  await unpaidOrder(device)
  await device.open('/pages/shop/order/orderlist?tab=unpay')
  await expect(device.top.getByRole('timer')).toHaveText(/^\s*59:\d\d/)
  // 3,545 seconds are 59 minutes and 5 seconds, which leaves at most 55 of the 3,600. Within the
  // last minute the timer shows no text, but the order can still be cancelled.
  await device.page.clock.fastForward(3_545_000)
  await expect(device.top.getByRole('timer')).toHaveText('')
  await button(device, '取消订单').click()
  await expect(device.top.getByRole('article')).toHaveCount(0)
  await device.top.getByRole('tab', { name: '已取消' }).click()
  await button(device, '再来一单').first().click()
  // Ordering again does ask a question, unlike the cancelling above.
  await agree(device)
  await expect(device.top.getByLabel('雾面欧雅纸 20张数量')).toHaveValue('15')
})

test('a new keyword clears class, order and filter, but keeps the department', async ({ device }) => {
  const { top } = device
  await device.open('/pages/shop/list?topclassifyId=1')
  await button(device, '包装纸').click()
  await button(device, '销量').click()
  await button(device, '筛选').click()
  await button(device, '塑料').click()
  await button(device, '确定').click()
  await expect(top.getByRole('article')).toHaveText([/防水双色包花纸/])
  await expect
    .poll(() => last(device, 'shop/getMallShop'))
    .toMatchObject({ q__shopclassify_id: 10, orderby: '-sales', filters: '["塑料"]' })
  await top.getByPlaceholder('搜索商品名').fill('丝带')
  await top.getByPlaceholder('搜索商品名').press('Enter')
  await expect(top.getByRole('article')).toHaveCount(2)
  // The department comes from the address and is sent as the text 1, in the parent field; the
  // class 10 chosen by hand was sent as a number.
  await expect.poll(() => last(device, 'shop/getMallShop')).toMatchObject({ keyword: '丝带', q__shopclassify__parent_id: '1' })
})

test('a line is swiped away; edit mode deletes the marked ones', async ({ device }) => {
  const { top, page } = device
  await fillCart(device)
  await device.open('/pages/shop/shopcart')
  const scissors = region(device, TOOLS)
  // until the busy overlay has gone
  await scissors.getByText('库存：').click({ trial: true })
  // The position is taken once, before the swipe, because the line itself moves under the finger.
  const { x, y } = (await scissors.getByText('库存：').boundingBox())!
  const touch = await page.context().newCDPSession(page)
  // The finger goes 30 and then 100 pixels to the left. Touches are sent through the DevTools
  // protocol because a Playwright tap cannot drag.
  for (const [type, by] of [
    ['touchStart', 0],
    ['touchMove', 30],
    ['touchMove', 100],
  ] as const)
    await touch.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x: x - by, y }] })
  await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  // At least nine tenths of the button must be in view, so a swipe that stops halfway does not
  // pass.
  await expect(scissors.getByText('删除')).toBeInViewport({ ratio: 0.9 })
  await scissors.getByText('删除').tap()
  await expect(scissors).toHaveCount(0)

  await button(device, '编辑').tap()
  // Lines are marked from the start, so this tap takes the mark off the paper, and the ribbon is
  // what gets deleted.
  await top.getByLabel('选择雾面欧雅纸 20张').tap()
  await button(device, '删除').last().tap()
  await expect(top.locator('[data-line]')).toHaveText([/雾面欧雅纸/])
  await button(device, '完成').tap()
  // 207.00 less the two ribbons for 15.00.
  await expect(top.getByText('总计：')).toContainText('192.00')
  // A swiped line is deleted by its bare id, while edit mode sends a list even for a single line.
  await expect.poll(async () => (await device.calls('shop/delShopCart')).map(({ request }) => request.ids)).toEqual([3, [2]])
})

test('the list pays an order once and follows a parcel, anew after a reload', async ({ device }) => {
  const { top, page } = device
  await unpaidOrder(device)
  await device.open('/pages/shop/order/orderlist')
  // The first question about the parcel gets an empty answer; the later one goes to the server and
  // finds the courier.
  await device.steer('bend', { api: 'user/getLogisticsData', reply: { code: 0, data: {} }, times: 1 })
  await button(device, '查看物流').first().click()
  await expect(top.getByText('暂无物流信息')).toBeVisible()

  await button(device, '支付').click()
  await top.getByText('余额支付').click()
  // Paying opens a second page above the list, which stays alive below it. After going back, that
  // older list must show the order as paid too.
  await expect(page.locator('.page')).toHaveCount(2)
  await expect(top.getByRole('article').first()).toContainText('待发货')
  await page.goBack()
  await expect(page.locator('.page')).toHaveCount(1)
  await expect(top.getByRole('article').first()).toContainText('待发货')
  await expect(top.getByText('快递员正在为您派送')).toBeVisible()
})

test('a claim is withdrawn only when the server says so, and completed with its refund', async ({ device }) => {
  const { page } = device
  const { id } = (await ordersOf(device)).find(({ aftersales }) => aftersales)!
  await device.open(`/pages/shop/order/aftersales?oid=${id}`)
  // The refusal comes with a data object, so the page has to judge by the code and not by whether
  // data is there.
  await device.steer('bend', { api: 'shop/cancelAftersales', reply: { code: 1, msg: '不能撤销', data: {} }, times: 1 })
  await button(device, '撤销申请').click()
  // The refused request must have gone out before the claim is completed. The button for
  // completing is still there because the claim was not withdrawn.
  await expect.poll(() => last(device, 'shop/cancelAftersales')).toMatchObject({ aid: id })
  const { money } = await device.api('user/getUserInfo')
  await button(device, '完成售后').click()
  await agree(device)
  await expect(page.getByText('是否确定完成售后')).toBeHidden()
  // The refund of 15.8 is added to a decimal balance, so the sum is compared with a tolerance.
  await expect.poll(async () => (await device.api('user/getUserInfo')).money).toBeCloseTo(money + 15.8)
})

test('the cover of a video starts it, and comes back when the sheet opens', async ({ device }) => {
  await device.open('/pages/shop/detail?id=14')
  const video = device.top.getByLabel('商品图片').locator('video')
  // Looping keeps a short video from ending while its time is being read.
  await video.evaluate((player: HTMLVideoElement) => (player.loop = true))
  await button(device, '点击播放').tap()
  await expect.poll(() => video.evaluate((player: HTMLVideoElement) => player.currentTime)).toBeGreaterThan(0)
  await expect(button(device, '点击播放')).toBeHidden()
  await button(device, /加入购物车/).tap()
  // The video has been playing, and opening the sheet must bring its cover back.
  await expect(device.top.getByText('点击播放')).toBeVisible()
})

test('a withdrawn claim can be filed anew from the list', async ({ device }) => {
  await device.open('/pages/shop/order/orderlist')
  await button(device, '售后处理中').click()
  await button(device, '撤销申请').click()
  await expect(device.title).toHaveText('资材订单')
  await device.top.getByRole('tab', { name: '全部订单' }).click()
  // The exact name leaves out 售后处理中, so only orders for which a claim can be filed are counted,
  // the withdrawn one among them.
  await expect(button(device, '售后')).toHaveCount(2)
})
