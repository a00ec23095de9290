/*
 * Places orders from the confirmation page and checks that the sums on screen, the requests sent
 * and the amount paid agree. The page is opened with openAs, and a rule is picked with
 * chooseLogistics where the test needs one. Amounts are read as whole cents, so they can be added
 * and compared exactly. Requests carry yuan as text, so they are converted before they are
 * compared with the screen.
 */
import { expect, test } from '../support/device'
import { button, cents, chooseLogistics, openAs, toPay } from './steps'

test('the lines add up to what is paid, once, and the order is placed', async ({ device }) => {
  const { top, page } = device
  await openAs(device, 'vip')
  const pay = button(device, '立即下单')
  await pay.tap()
  await expect(page.getByText('请先选择物流方式再提交')).toBeVisible()
  // The hint has to be gone before the test goes on, so that it does not lie over the next taps.
  await expect(page.getByText('请先选择物流方式再提交')).toBeHidden()
  await chooseLogistics(device, '冷链专车次日达')
  // Read before anything is deducted, so these four lines make up the full price that later
  // amounts are measured against.
  const [goods, freight, packing, warming] = [
    await cents(device, '花款'),
    await cents(device, '物流预收'),
    await cents(device, '打包预收'),
    await cents(device, '保温预收'),
  ]
  await expect.poll(() => cents(device, '总金额')).toBe(goods + freight + packing + warming)

  await button(device, '查看明细').tap()
  await expect(top.getByRole('row')).toHaveCount(3)
  await top.getByText('最大可抵扣').tap()
  await top.getByLabel('使用返还金').fill('12.5')
  await button(device, '确定').tap()
  await expect.poll(() => toPay(device)).toBe(goods + freight + packing + warming - 1250)
  await top.getByText('优惠券/红包').tap()
  await top.getByRole('radio', { name: '周三会员日满减券' }).tap()
  await button(device, '确定').tap()
  // The coupon takes the place of the rebate rather than adding to it. A total of 20000 cents goes
  // to 18750 with the rebate and to 17000 with the coupon, not to 15750.
  const payable = goods + freight + packing + warming - 3000
  await expect.poll(() => toPay(device)).toBe(payable)

  // One refused check must leave the button usable again and the price with its coupon unchanged.
  await device.steer('bend', { api: 'mall/checkConfirmCart', reply: { code: 1, msg: '库存不足' }, times: 1 })
  await pay.tap()
  await expect(page.getByText('库存不足')).toBeVisible()
  await expect(pay).toBeEnabled({ timeout: 8000 })
  await expect.poll(() => toPay(device)).toBe(payable)
  // A double click may place one order only. The two checks counted below are the refused one and
  // this one.
  await pay.dblclick()
  await button(device, '余额支付').tap()
  await expect(page.getByText('购买成功')).toBeVisible()
  await expect.poll(() => device.calls('mall/checkConfirmCart')).toHaveLength(2)
  // Whatever follows the first payment is collected in more, which has to be empty.
  const [payment, ...more] = await device.calls('pay/payRequest')
  expect(more).toEqual([])
  // Multiplying a decimal by 100 can leave a tiny remainder, hence the comparison by closeness.
  expect(Number(payment!.request.money) * 100).toBeCloseTo(payable)
  const { orderdata, money, discountmoney } = JSON.parse(payment!.request.datajson)
  // Both money fields state the sum before the coupon, with two decimals: 17000 payable gives
  // 200.00, beside a discount of 30.
  expect([money, orderdata.money, discountmoney]).toEqual([((payable + 3000) / 100).toFixed(2), money, 30])
  await expect(top.locator('header h1')).not.toContainText('订单确认')
})

test('another address or site is priced anew; a failed answer leaves everything as it was', async ({ device }) => {
  const { top } = device
  await openAs(device, 'staff')
  const shared = top.getByRole('switch')
  // The delay gives time to see the calculating state and the disabled button before the 502
  // arrives.
  await device.steer('bend', { api: 'mall/getConfirmCart', status: 502, delay: 2500, times: 1 })
  await shared.tap()
  await expect(top.getByText('计算中')).toBeVisible()
  await expect(button(device, '立即下单')).toBeDisabled()
  await device.page.getByText('确定', { exact: true }).click()
  // After the refusal the switch must go back, since the price on the page is still the one
  // without a shared site.
  await expect(shared).not.toBeChecked()
  await expect(button(device, '立即下单')).toBeEnabled()

  await shared.tap()
  await device.page.getByText('确定', { exact: true }).click()
  await expect(top.getByText('斗南花市自提点')).toBeVisible()
  await top.getByText('蔡雨晴').tap()
  await top.getByRole('radio', { name: '婚礼现场' }).tap()
  await expect(top.getByText('当前地址暂无拼单点')).toBeVisible()
  const asked = (await device.calls('mall/getConfirmCart')).map(({ request }) => [request.addressid, request.pickupsiteid])
  // The first request, from opening the page, is skipped. Then come the refused attempt and its
  // repeat, both with site 1, and the new address without a site, because the old site does not
  // carry over.
  expect(asked.slice(1, 4)).toEqual([
    [6001, 1],
    [6001, 1],
    [6005, undefined],
  ])
})

test('staff have a customer pay the full price, with the needs that were marked', async ({ device }) => {
  const { top, page } = device
  await openAs(device, 'staff')
  await top.getByText('特殊需求').tap()
  // Each need ends up in a different field of the order, as the last check shows: product remark,
  // packing remark and return type.
  for (const need of ['不要打刺', '加冰袋', '不合格退货']) await button(device, need).tap()
  await button(device, '确认选择').tap()
  await expect(top.getByText('已选择3项')).toBeVisible()
  await chooseLogistics(device, '冷链专车次日达')
  const total = await cents(device, '总金额')
  await button(device, '代客下单').tap()
  await page.getByText('确定', { exact: true }).click()
  // The whole list is compared, so exactly one request for payment types may be made, and it must
  // name the full total.
  await expect
    .poll(async () => (await device.calls('pay/getMoneyPayTypes')).map(({ request }) => Number(request.money) * 100))
    .toEqual([expect.closeTo(total)])
  await expect
    .poll(async () => (await device.calls('mall/doMakeOrder'))[0]?.request)
    .toMatchObject({
      advanceruleid: 101,
      productremark: '不要打刺',
      logistpackremark: '加冰袋',
      returntype: 'return',
      pickupsiteid: '',
    })
})

test('a pickup site is found on the map and by its keeper, and becomes the usual one', async ({ device }) => {
  const { top, page } = device
  await openAs(device, 'staff')
  await top.getByRole('switch').tap()
  await page.getByText('确定', { exact: true }).click()
  await button(device, '选拼单点').tap()
  // The s flag lets the pattern run over a line break between the name of the site and that of its
  // keeper.
  await expect(top.getByRole('button', { name: /斗南花市自提点.*杨丽/s })).toHaveAttribute('aria-pressed', 'true')
  await top.getByPlaceholder('请输入要搜索的地址').fill('李志明')
  await expect(top.getByText('搜索中...')).toBeVisible()
  // The search matches the keeper's name, and a single site may remain.
  await expect(top.getByRole('button', { name: /负责人/ })).toHaveCount(1)
  await button(device, '设为默认').tap()
  await expect(top.getByRole('button', { name: /翠湖自提点.*李志明/s })).toHaveAttribute('aria-pressed', 'true')
  await button(device, '确定').tap()
  await expect(top.getByText('拼单点：翠湖自提点')).toBeVisible()
  // The newest price request must carry the site that was made the usual one, not the one first
  // selected.
  await expect.poll(async () => (await device.calls('mall/getConfirmCart')).at(-1)?.request.pickupsiteid).toBe(2)
})

test('who hands the goods on is asked for beside the logistics, and named in the order', async ({ device }) => {
  const { top, page } = device
  await openAs(device, 'vip')
  await top.getByText('请选择', { exact: true }).tap()
  await top.getByText('查看更多').tap()
  await top.getByRole('radio', { name: '交给代发人' }).tap()
  await button(device, '确认').tap()
  // The first attempt is made without name and phone, and must lead to the message instead of the
  // payment.
  await button(device, '立即下单').tap()
  await expect(page.getByText('必须填写代发人信息和电话')).toBeVisible()
  await page.getByText('确定', { exact: true }).click()
  await top.getByRole('button', { name: /交给代发人/ }).tap()
  await top.getByLabel('代发人:').fill('王五')
  await top.getByLabel('联系电话:').fill('13800001111')
  await top.getByRole('radio', { name: '自提' }).tap()
  await button(device, '确认').tap()
  await top.getByLabel('备注').fill('早点发')
  await button(device, '立即下单').tap()
  await button(device, '余额支付').tap()
  await expect(page.getByText('购买成功')).toBeVisible()
  const { orderdata } = JSON.parse((await device.calls('pay/payRequest'))[0]!.request.datajson)
  // Name, phone and way of delivery are written in brackets before the buyer's own words, all
  // within one remark that ends in $$$.
  expect(orderdata.remark).toBe('【代发人：王五;代发人电话：13800001111;送达地址：代发人提货方式：自提】早点发$$$')
})
