/*
 * Checks the other ways to order: hour delivery, collective goods, a guest's order, a proxy link
 * and a light order. The usual path is to read the shown price in cents, pay from the wallet and
 * expect payByWallet to return the same number. Several tests then look for that price in the
 * order list, where the new order is expected first. Others go through the api alone, or bend an
 * answer to see that payment is held back.
 */
import { listed, pastOrder } from '../orders/sample-orders'
import { COLLECT } from '../pay/purchases'
import { solveCaptcha } from '../support/captcha'
import { expect, test, type Device } from '../support/device'
import { button, cents, chooseLogistics, payAndRead, payByWallet, toPay } from './steps'

/**
 * Turns cents into the text of the list, so 1250 becomes ￥12.50.
 */
const yuan = (amount: number) => `￥${(amount / 100).toFixed(2)}`
/**
 * A locator is looked up when it is used, so this also works before the order list has loaded.
 */
const newest = ({ top }: Device) => top.getByRole('article').first()

test('an hour-delivery order is paid within the range only, at the price shown', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'buyer')
  await device.open(`/pages/mall/confirmcarthour?whid=1&cids=${(await listed(device, 'hours')).cid}`)
  await top.getByRole('radio', { name: '骑手专送' }).tap()
  await top.getByText('林春天').tap()
  await top.getByRole('radio', { name: '婚礼现场' }).tap()
  await expect(top.getByText('当前地址超出卖家售卖范围')).toBeVisible()
  // Out of range there must be no price left over from the previous address, and submitting may
  // only bring the message.
  await expect(top.getByText('花材预收费')).toBeHidden()
  await button(device, '提交订单').tap()
  await expect(page.getByText('当前地址超出卖家配送范围')).toBeVisible()

  await top.getByText('婚礼现场').tap()
  await top.getByRole('radio', { name: '翠湖店' }).tap()
  // The rider is chosen anew because the address has changed since the first choice.
  await top.getByRole('radio', { name: '骑手专送' }).tap()
  await button(device, '查看明细').tap()
  await expect(page.getByRole('dialog', { name: '商品清单' })).toContainText('(共1个品种，5扎，估重4.00kg)')
  await page.goBack()
  // This page writes the half-width ¥. The default pattern of cents looks for the full-width sign,
  // would find nothing and answer NaN.
  const shown = await cents(device, '共计优惠', /¥(\d+\.\d\d)/)
  await button(device, '提交订单').tap()
  expect(await payByWallet(device)).toBe(shown)
  await expect(newest(device)).toContainText(yuan(shown))
})

test('an order of the collective station is collected at the warehouse, at the price shown', async ({ device }) => {
  const { top } = device
  await device.steer('signIn', 'buyer')
  await device.open(`/pages/mall/confirmcartpfm?itemtype=collects&whid=1&cartids=${(await listed(device, 'collects')).cid}`)
  await top.getByText('总金额').waitFor()
  await top.getByText('选择物流方式').tap()
  await top.getByRole('radio', { name: '仓库自提' }).tap()
  await button(device, '确认').tap()
  // The rate has to be on the page before the total is read, so that the total belongs to the
  // chosen way of collection.
  await expect(top.getByText('0.5元/kg')).toBeVisible()
  const shown = await cents(device, '总金额')
  await button(device, '立即下单').tap()
  expect(await payByWallet(device)).toBe(shown)
  const { orderdata } = JSON.parse((await device.calls('pay/payRequest'))[0]!.request.datajson)
  // A key that is absent from the JSON reads as undefined, so this also proves that no rebate was
  // sent.
  expect([orderdata.newsellerrate, orderdata.rebatemoney]).toEqual([true, undefined])
  await expect(newest(device)).toContainText(yuan(shown))
})

test('a guest orders a collective product with a code, and finds it in the list', async ({ device }) => {
  const { top, page } = device
  // The goods travel as JSON in the address, whose quotes and brackets have to be encoded.
  await device.open(`/pages/mall/collectconfirmcart?citems=${encodeURIComponent('[{"cid":1011,"quantity":30}]')}`)
  await button(device, '去支付').tap()
  await expect(page.getByText('必须输入联系电话')).toBeVisible()
  await page.getByText('确定', { exact: true }).click()
  await top.getByLabel('收件人').fill('小满')
  await top.getByLabel('联系方式').fill('13800000010')
  await top.getByLabel('详细地址').fill('东华门大街 5 号')
  await top.getByLabel('收货城市').tap()
  await page.getByRole('dialog').getByText('确定', { exact: true }).click()
  await top.getByRole('radio', { name: '航空' }).tap()
  await button(device, '获取验证码').tap()
  await solveCaptcha(device)
  // The countdown shows that the code has been requested; only after it can the code be fetched
  // for the form.
  await expect(top.getByText(/等待\d+秒/)).toBeVisible()
  await top.getByLabel('验证码：').fill(await device.steer<string>('smsCode'))
  // The sum stands before its unit here, without a currency sign, so it needs a pattern of its
  // own.
  const shown = await cents(device, '合计：', /(\d+\.\d\d)元/)
  await button(device, '去支付').tap()
  expect(await payByWallet(device)).toBe(shown)
  await expect(newest(device)).toContainText(`总价：${yuan(shown)}`)
})

test('a proxy link asks to sign in once, and leads the customer to the chosen goods', async ({ device, another }) => {
  const { top, page } = device
  const staff = await another('staff')
  // Staff make the order on a second device, and the returned key is all that the customer's link
  // carries.
  const link = `/pages/mall/makeorder?makeorderkey=${await staff.api('mall/doMakeOrder', { whid: 1, cartids: '1,2' })}`
  await device.open(link)
  await expect(page).toHaveURL(/other\/login/)
  await page.goBack()
  // Going back from the sign-in must reach the home page. Landing on the link again would ask for
  // the sign-in a second time.
  await expect(page).toHaveURL(/home\/home/)

  await device.steer('signIn', 'buyer')
  await device.open(link)
  await expect(top.getByText('共2个品种')).toBeVisible()
  await chooseLogistics(device, '冷链专车次日达')
  const shown = await cents(device, '总金额')
  await button(device, '立即下单').tap()
  expect(await payByWallet(device)).toBe(shown)
})

test('what staff have had a customer pay is in the list, and all of it comes back with its cancelling', async ({ device }) => {
  await device.steer('signIn', 'staff')
  const dkxdkey = await device.api('mall/doMakeOrder', { whid: 1, cartids: '1,2', addressid: 6001, advanceruleid: 101 })
  const { sumprice, buyercomm, transfee } = await device.api('mall/newconfirmMakeorder', { key: dkxdkey })
  // The amount to pay is the goods, the commission and the transport together. The list must show
  // this sum as one payment.
  const money = sumprice + buyercomm + transfee
  await device.api('pay/createExPay', { payfor: 'dkxd', money: money.toFixed(2), datajson: JSON.stringify({ dkxdkey }) })
  // The payment has to exist before it can be confirmed, and the order counts as paid only after
  // that.
  await device.steer('confirmPay')
  const { big } = await pastOrder(device, 'paid')
  expect(big.payment).toBeCloseTo(money)

  const balance = async () => Number((await device.api('user/getUserInfo')).money)
  // Taken after the payment, so the difference below is the refund alone.
  const before = await balance()
  // The payment may cover several orders. They are cancelled one after another, and only together
  // do they return the whole sum.
  for (const { id } of big.orders) await device.api('user/doOrdersAction', { ids: `${id},`, action: 'cancel' })
  await expect.poll(async () => (await balance()) - before).toBeCloseTo(money)
})

test('a collective product is not paid while the rules of its address have failed, and its success can be read', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'buyer')
  await device.open(COLLECT)
  await top.getByText('打包费：').waitFor()
  // Set once the page has loaded its first rules, so the failure meets the request for the new
  // address.
  await device.steer('bend', { api: 'mall/getCollectAdvanceruledata', reply: { code: 1 }, times: 1 })
  await button(device, '更改地址').tap()
  await top.getByRole('radio', { name: '婚礼现场' }).tap()
  await button(device, '加载失败，重新加载').waitFor()
  await button(device, '去支付').tap()
  await expect(page.getByText('运费加载失败，请重新加载')).toBeVisible()
  // Payment must stop in the page, before the buyer is checked by the server.
  expect(await device.calls('mall/checkCollectUser')).toEqual([])

  await button(device, '加载失败，重新加载').tap()
  // Paying is tried again only when the reload button has gone, that is, when the rules have
  // arrived.
  await button(device, '加载失败，重新加载').waitFor({ state: 'hidden' })
  await button(device, '去支付').tap()
  await payAndRead(device, '购买成功')
})

test('a light order pays the same fee by the purchase list, the confirmation and the order', async ({ device }) => {
  const { top } = device
  await device.steer('signIn', 'buyer')
  await device.api('user/addShopCart', { product_id: 1011, quantity: 1 })
  await device.open('/pages/mall/shopcart')
  // The fee is read in whole yuan from the purchase list. If the text has no such amount, the test
  // ends here with an error.
  const fee = Number(/￥(\d+)短运费/.exec(await top.getByText(/需支付.*短运费/).innerText())![1])
  await button(device, '结算').tap()
  const goods = await toPay(device)
  await chooseLogistics(device, '配送到店')
  // The fee joins the price once the logistics are chosen: with 2000 cents of goods and a fee of 8
  // yuan, 2800 are due.
  await expect.poll(() => toPay(device)).toBe(goods + fee * 100)
  await button(device, '立即下单').tap()
  expect(await payByWallet(device)).toBe(goods + fee * 100)
  await newest(device).getByLabel('展开订单').tap()
  // The label and its amount are separate elements, so the check goes up to the parent that holds
  // both.
  await expect(newest(device).getByText('短运费：').locator('..')).toContainText(`￥${fee}`)
})
