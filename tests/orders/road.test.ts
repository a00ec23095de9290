/*
 * Walks one purchase through the whole shop in a single test: sign-in, purchase list, a new
 * address, coupon and payment, scanning and receipt, a claim with photos, and the refund in the
 * wallet. The steps share one device and build on each other, so none can be run alone or moved.
 * The amount to pay and the offered compensation are read from the page and followed to where they
 * turn up again.
 */
import { pickPhotos } from '../claims/photos'
import { button, chooseLogistics, payByWallet, toPay } from '../confirm/steps'
import { solveCaptcha } from '../support/captcha'
import { expect, test } from '../support/device'
import { scanByHand } from '../support/hardware'

test('the whole road: from signing in to the refund of a claim', async ({ device }) => {
  // The whole test gets three minutes and each action fifteen seconds, since all steps run under
  // one limit.
  test.setTimeout(180_000)
  const { top, page } = device
  page.setDefaultTimeout(15_000)
  const yes = () => page.getByRole('button', { name: '确定', exact: true }).click()
  // A locator is looked up anew at every use, so it can be defined before there is an order; after
  // payment it finds the new one at the top of the list.
  const order = top.getByRole('article').first()
  // Granted beforehand, so that no permission prompt of the browser stands in the way when the map
  // is used.
  await page.context().grantPermissions(['geolocation'])

  await test.step('sign in', async () => {
    await device.open('/pages/other/login?type=pwd&telphone=13800000001')
    await button(device, '同意').tap()
    await top.getByText('已阅读并同意').tap()
    await top.getByLabel('登录密码').fill('flower123')
    await button(device, '登录').tap()
    await solveCaptcha(device)
    await expect(page).not.toHaveURL(/login/)
  })

  await test.step('hall, product, purchase list', async () => {
    await device.open('/pages/mall/index?keyword=卡罗拉')
    await top.locator('[data-goods="1011"] h2').tap()
    await top.getByText(/^满30扎.*（VIP/).tap()
    await top.getByText('加入购物车').tap()
    await top.getByRole('dialog', { name: '添加到购物车' }).getByText('确定').tap()
    await expect(top.getByRole('button', { name: '采购单' })).toContainText('1')
    await top.getByRole('button', { name: '采购单' }).tap()
    await top.getByRole('button', { name: '结算' }).tap()
    await expect(top.getByText('共1个品种，30扎，估重').first()).toBeVisible()
  })

  await test.step('an address on the map', async () => {
    await top.getByText('林春天').tap()
    await top.getByRole('button', { name: '新增地址' }).tap()
    await top.getByLabel('收货人').fill('林秋天')
    await top.getByLabel('联系电话').fill('13800000001')
    await top.getByText('选择城市').tap()
    await top
      .getByRole('button', { name: /农贸市场|实验小学/ })
      .first()
      .tap()
    await button(device, '确定').tap()
    await expect(top.getByText('四川省 成都市 锦江区')).toBeVisible()
    await button(device, '提交').tap()
    await top.getByRole('radio', { name: '林秋天' }).tap()
    await expect(top.getByText('四川省 成都市 锦江区')).toBeVisible()
  })

  await test.step('logistics, coupon, payment', async () => {
    await chooseLogistics(device, '冷链专车次日达')
    // Amounts are counted in hundredths, so the coupon's 3000 is 30.00. A full price of 12345
    // becomes 9345 and is shown as 93.45.
    const full = await toPay(device)
    await top.getByText('优惠券/红包').tap()
    await top.getByRole('radio', { name: '周三会员日满减券' }).tap()
    await button(device, '确定').tap()
    await expect.poll(() => toPay(device)).toBe(full - 3000)
    await button(device, '立即下单').tap()
    expect(await payByWallet(device)).toBe(full - 3000)
    // Puts the clock six minutes ahead instead of waiting that long.
    await device.steer('clock', Date.now() + 6 * 60_000)
    await order.getByLabel('展开订单').tap()
    await expect(order.getByText('实付费用：').locator('..')).toContainText(((full - 3000) / 100).toFixed(2))
  })

  await test.step('scan the bundles, receive', async () => {
    await order.getByRole('button', { name: '扫码核单' }).tap()
    await page.getByText('我知道啦~').tap()
    await expect(top.getByText('扎数:30')).toBeVisible()
    // Takes the request the scan page itself has sent and repeats it, which gives the barcodes of
    // exactly the goods on display.
    const { request } = (await device.calls('user/getOrderScan'))[0]!
    // One code after the other, each awaited; the thirty bundles bought above have to bring the
    // counter to 30.
    for (const code of (await device.api('user/getOrderScan', request)).items[0].items[0].barcodes) await scanByHand(page, code)
    await expect(top.getByText('已扫:30')).toBeVisible()
    await page.goBack()
    await order.getByRole('button', { name: '确认收货', exact: true }).tap()
    await yes()
    await expect(order.getByRole('button', { name: '合并评价' })).toBeVisible()
  })

  await test.step('claim with photos', async () => {
    await order.getByRole('button', { name: '售后', exact: true }).tap()
    await page.getByRole('button', { name: '我已了解' }).tap()
    await top.getByRole('checkbox', { name: '花头受损' }).tap()
    await top.getByLabel('问题描述').fill('十枝断头')
    await top.getByLabel('涉及数量').fill('10')
    await top.getByLabel('期望解决方式').fill('退款')
    await pickPhotos(device, '上传图片', 3)
    await expect(top.getByLabel(/查看照片/)).toHaveCount(3)
    await button(device, '提交申请').tap()
    await yes()
  })

  await test.step('accept the offer, find the refund', async () => {
    await top.getByRole('tab', { name: '售后' }).tap()
    await top.getByRole('button', { name: '售后详情' }).first().tap()
    await top.getByText('沟通详细记录').tap()
    // The first amount with two decimals in the text. If there is none, exec gives null and the
    // step fails here.
    const [offer] = /\d+\.\d\d/.exec(await top.getByText('供货商赔偿金额').innerText())!
    await button(device, '同意').tap()
    await expect(top.getByText(`售后赔付金额：${offer}`)).toBeVisible()
    await device.open('/pages/me/money')
    // The amount stands beside the text, so the parent is searched. Number drops closing zeros:
    // 12.50 becomes 12.5, which is found in "12.5" and "12.50" alike.
    await expect(
      top
        .getByText(/售后赔付 S/)
        .first()
        .locator('..'),
    ).toContainText(String(Number(offer)))
  })
})
