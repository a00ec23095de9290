/*
 * Checks that the checkout orders once or not at all when something goes wrong: a failed list of
 * payment ways, a lost reply, a slow or failed freight, or a return from another app. The cart is
 * filled on the server first, and its ids go into the address. Requests are then delayed, dropped
 * or bent, and the recorded calls that create orders show what was really ordered.
 */
import { button } from '../confirm/steps'
import { expect, test, type Device } from '../support/device'
import { fillCart } from './prepare'

const paper = ({ top }: Device) => top.getByRole('region').first()
const made = (device: Device) => device.calls('shop/createOrderByShopCarts')

/**
 * Plays leaving and coming back by overriding visibilityState and firing its event, first hidden
 * and then visible. The property stays configurable because it is redefined in the second round
 * and in later calls.
 */
const visitAnotherApp = ({ page }: Device) =>
  page.evaluate(() => {
    for (const value of ['hidden', 'visible']) {
      Object.defineProperty(document, 'visibilityState', { value, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }
  })

/**
 * Waiting for the freight of 8.00 matters: a test that submits earlier would meet the checkout
 * while it is still working that out.
 */
async function openCheckout(device: Device): Promise<void> {
  await device.open(`/pages/shop/confirmorder?cartids=${(await fillCart(device)).cartids}`)
  await expect(device.top.getByText('运费：￥8.00')).toBeVisible()
}

test.beforeEach(({ device }) => device.steer('signIn', 'buyer'))

test('orders that are made give way to the list, also when the ways to pay fail to load', async ({ device }) => {
  await openCheckout(device)
  await device.steer('bend', { api: 'pay/getMoneyPayTypes', reply: { code: 1, msg: '系统繁忙' } })
  await button(device, '提交订单').tap()
  await expect(device.title).toHaveText('资材订单')
  await expect.poll(() => made(device)).toHaveLength(1)
})

test('orders whose reply is lost are found in the list, unpaid', async ({ device }) => {
  await openCheckout(device)
  await device.page.route(/createOrderByShopCarts/, async (route) => {
    // The request reaches the server and the orders are made, but the page sees a broken
    // connection and cannot know it.
    await route.fetch()
    await route.abort()
  })
  await button(device, '提交订单').tap()
  await expect(device.title).toHaveText('资材订单')
  await expect(device.top.getByRole('button', { name: '支付', exact: true }).first()).toBeVisible()
  await expect.poll(() => made(device)).toHaveLength(1)
})

test('while a freight is slow the page says so, and orders nothing then or later', async ({ device }) => {
  const { page } = device
  await openCheckout(device)
  let answer!: () => void
  const answered = new Promise<void>((resolve) => (answer = resolve))
  await page.route(/computerLogisticsCost/, async (route) => {
    if (route.request().postDataJSON().cartids === '3') await answered
    await route.continue()
  })
  const quick = page.waitForResponse(/computerLogisticsCost/)
  await visitAnotherApp(device)
  await quick
  // Sent straight to the button, without the checks a normal click makes for anything lying over
  // it.
  await button(device, '提交订单').dispatchEvent('click')
  await expect(page.getByText('请稍等...')).toBeVisible()
  // The held freight arrives now, after the early tap. Going on to the address list shows that the
  // tap was not kept and carried out late.
  answer()
  await device.top.getByText('林春天').tap()
  await expect(device.title).toHaveText('选择收货地址')
  expect(await made(device)).toEqual([])
})

test('a freight that has failed is asked for again before anything is ordered', async ({ device }) => {
  // Two stores mean two freight requests, and both fail once.
  await device.steer('bend', { api: 'shop/computerLogisticsCost', reply: { code: 1 }, times: 2 })
  await device.open(`/pages/shop/confirmorder?cartids=${(await fillCart(device)).cartids}`)
  await expect.poll(() => device.calls('shop/computerLogisticsCost')).toHaveLength(2)
  // This tap asks for the freights again instead of ordering, so the amount appears and no order
  // exists.
  await button(device, '提交订单').tap()
  await expect(device.top.getByText('运费：￥8.00')).toBeVisible()
  expect(await made(device)).toEqual([])
})

test('remarks and logistics outlast a visit to another app, and a return without network', async ({ device }) => {
  const { page, top } = device
  await openCheckout(device)
  await paper(device).getByRole('button', { name: '快递' }).tap()
  await top.getByRole('dialog').getByText('自提', { exact: true }).tap()
  await paper(device).getByLabel('买家备注').fill('周五来取')
  await expect(paper(device)).toContainText('运费：￥0')

  await visitAnotherApp(device)
  // Five requests fit two on opening, one for the store whose logistics changed, and two on
  // return.
  await expect.poll(() => device.calls('shop/computerLogisticsCost')).toHaveLength(5)
  // The cart fails to load on the second return, and the choices made before must survive that
  // too.
  await device.steer('bend', { api: 'shop/getConfirmCart', status: 502, times: 1 })
  await visitAnotherApp(device)
  await page.getByText('请求失败502').waitFor()
  await button(device, '提交订单').tap()
  await button(device, '余额支付').waitFor()
  // supdata is a JSON list whose entries are JSON texts again, so it is parsed twice; the first
  // entry is the paper store.
  const [draft] = JSON.parse((await made(device))[0]!.request.supdata)
  expect(JSON.parse(draft)).toMatchObject({ ltypeid: 0, remark: '周五来取' })
})
