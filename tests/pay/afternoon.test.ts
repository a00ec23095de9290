/*
 * Pays for five market orders in one session, each in another way. Every way but the wallet is
 * first begun and abandoned with an order of its own, to prove that the leftover payment raises no
 * question for the next order. The entries of ways split a payment in two: calling one begins it,
 * and the function it answers brings the money.
 */
import { button, chooseLogistics } from '../confirm/steps'
import { expect, test, type Device } from '../support/device'
import { payAtBank } from './bank'
import { START } from './purchases'

/**
 * Every order takes another product. The loop uses nine: one for the wallet and two for each of
 * the four other ways.
 */
const PRODUCTS = [1014, 1023, 1032, 1041, 1044, 1050, 1053, 1062, 1011, 2010]

/** Puts goods on the purchase list, and confirms them as far as the ways to pay. */
async function order(device: Device, product_id: number): Promise<void> {
  const { item } = await device.api('user/addShopCart', { product_id, quantity: 5 })
  await device.open(`/pages/mall/confirmcart?whid=1&cids=${item.id}`)
  await chooseLogistics(device, '冷链专车次日达')
  await button(device, '立即下单').tap()
}

/** Begins to pay; answers what brings the money. */
const ways: Record<string, (device: Device) => Promise<() => Promise<unknown>>> = {
  // The tap on the wallet has already paid, so nothing is left to do. For the same reason this way
  // has no unpaid first round.
  余额支付: async () => async () => {},
  async 网银支付(device) {
    await device.top.locator('iframe').waitFor()
    return async () => {
      await payAtBank(device)
      await device.top.getByLabel('关闭').tap()
    }
  },
  async 线下转账(device) {
    await device.top.getByText(/请转账并备注/).waitFor()
    return () => device.steer('confirmPay')
  },
  async 银行卡(device) {
    await button(device, '确认支付').tap()
    const code = device.top.getByRole('dialog', { name: '请输入验证码' })
    await code.waitFor()
    return async () => {
      await code.getByLabel('请输入验证码').fill(await device.steer('smsCode'))
      await code.getByText('确定').tap()
    }
  },
  async 找人代付(device) {
    await device.top.getByText('付款金额').waitFor()
    return () => device.steer('confirmPay')
  },
}

test('five orders, each paid in another way after one that was left unpaid so, pass without a question', async ({ device }) => {
  test.slow()
  await device.steer('signIn', 'vip')
  await device.open(START)
  // A copy, because shift removes what it takes.
  const products = [...PRODUCTS]
  for (const [name, begin] of Object.entries(ways)) {
    if (name !== '余额支付') {
      await order(device, products.shift()!)
      await button(device, name).tap()
      await begin(device)
    }
    await order(device, products.shift()!)
    await button(device, name).tap()
    const pays = await begin(device)
    await pays()
    await expect(device.page).toHaveURL(/order\/biglist$/, { timeout: 12_000 })
  }
  // Seven and two make the nine orders: each was begun once, and no abandoned payment was taken up
  // again.
  expect(await device.calls('pay/payRequest')).toHaveLength(7)
  expect(await device.calls('pay/createExPay')).toHaveLength(2)
})
