import { expect, test, type Device } from '../support/device'

const button = ({ page }: Device, name: string) => page.getByRole('button', { name, exact: true })
const results = ({ top }: Device) => top.getByLabel('结果')
const orders = async (device: Device) => (await device.calls('pay/payRequest')).length
const DEMO = '/pages/utils/test?show=pay'

async function beginTransfer(device: Device, request: string): Promise<void> {
  await button(device, request).tap()
  await button(device, '线下转账').tap()
  await expect(device.top.getByText(/请转账并备注/)).toBeVisible()
  await button(device, '取消').tap()
}

test.beforeEach(({ device }) => device.steer('signIn', 'buyer'))

test("yesterday's transfer does not pay today's equal top-up", async ({ device }) => {
  const { page } = device
  await device.setClock('2026-03-02T09:30:00+08:00')
  await device.open(DEMO)
  await beginTransfer(device, '充值')
  await device.steer('confirmPay')
  await page.clock.fastForward('24:00:00')
  await button(device, '充值').tap()
  await button(device, '线下转账').tap()
  await expect(page.getByText(/2026-03-02 \d\d:3\d.*￥100\.00.*已经支付成功/)).toBeVisible()
  await button(device, '重新支付').tap()
  await expect(device.top.getByText(/请转账并备注/)).toBeVisible()
  await expect(results(device)).toHaveText('充值: null')
  expect(await orders(device)).toBe(2)
})

for (const failures of [1, 9]) {
  test(`a paid transfer is found after a reload at which the user fails to load ${failures} times`, async ({ device }) => {
    await device.open(DEMO)
    await beginTransfer(device, '订单')
    await device.steer('confirmPay')
    await device.steer('bend', { api: 'user/getUserInfo', status: 502, times: failures })
    await device.page.reload()
    await button(device, '订单').tap()
    await button(device, '余额支付').tap()
    await button(device, '就是这笔').tap()
    await expect(results(device)).toHaveText('订单: 已支付')
    expect(await orders(device)).toBe(1)
  })
}

test("after the wallet's reply was lost, a second order needs a yes", async ({ device }) => {
  const { page, top } = device
  await device.open(DEMO)
  await device.steer('bend', { api: 'pay/readyPay', status: 504, times: 1 })
  await button(device, '订单').tap()
  await button(device, '余额支付').tap()
  await expect(top.getByText(/请勿重复支付/)).toBeVisible()
  await button(device, '余额支付').tap()
  await expect(page.getByText(/可能重复付款/)).toBeVisible()
  await button(device, '先不支付').tap()
  // the server was only slow
  await device.steer('confirmPay')
  await expect(results(device)).toHaveText('订单: 已支付', { timeout: 10_000 })
  expect(await orders(device)).toBe(1)
})

test('a pay link that names the wallet waits for a tap', async ({ device }) => {
  const { page, top } = device
  await page.route('**/pay/getDelay', async (route) => {
    const reply = await (await route.fetch()).json()
    await route.fulfill({ json: { ...reply, data: { ...reply.data, paytype: { id: 0, key: 'balance', name: '余额支付' } } } })
  })
  await device.open(`/pages/utils/tool?action=pay&data=${encodeURIComponent(btoa(encodeURIComponent('{"key":"sample"}')))}`)
  await expect(top.getByText('￥36.50')).toBeVisible()
  await button(device, '发起支付...').tap({ trial: true })
  expect(await device.calls('pay/readyPay')).toEqual([])
  await button(device, '发起支付...').tap()
  await expect(button(device, '支付完成')).toBeVisible()
})
