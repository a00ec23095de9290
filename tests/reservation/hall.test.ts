/*
 * Drives the reservation hall as a signed-in buyer, once through its channels and a flash sale,
 * once through its tab bar. What the page shows is compared with the server's own list and with
 * the recorded requests.
 */
import { button } from '../confirm/steps'
import { answered } from '../support/answers'
import { expect, test } from '../support/device'

test('channels keep their lists, and a flash sale is bought at its full price', async ({ device }) => {
  const { top, page } = device
  const channel = (name: string) => top.getByLabel('商品分区').getByRole('button', { name })
  await device.setClock('2027-03-10T10:00+08:00')
  await device.steer('signIn', 'buyer')
  await device.open('/pages/mall/premall')
  // At 10:00 a rest of 07:59 and some seconds means that the countdown runs to 18:00.
  await expect(top.getByRole('timer')).toHaveText(/07:59:\d\d/)
  await expect.poll(() => page.evaluate(() => localStorage.getItem('vandrlockwhid'))).toBe('1')
  await top.locator('article').nth(2).scrollIntoViewIfNeeded()

  await channel('秒杀').tap()
  // Sales without an addprice are left out: with them the price check below could not tell whether
  // it was added.
  const [first, second] = (await device.api('mall/getSecProducts', { q__status__in: '10', size: -1 })).items.filter(
    ({ addprice }: any) => addprice,
  )
  await expect(top.locator(`[data-goods="${first.id}"]`)).toContainText(/01:59:\d\d后结束/)
  await channel('优选').tap()
  await expect(top.getByText('卖家:').first()).toBeVisible()
  await expect(top.getByText('非VIP')).toHaveCount(0)
  await channel('秒杀').tap()
  await top.locator(`[data-goods="${second.id}"]`).getByRole('button', { name: '立即秒杀' }).tap()
  await top.getByRole('dialog').getByRole('button', { name: '立即秒杀' }).tap()
  await expect(button(device, '立即下单')).toBeVisible()
  const { request } = (await device.calls('user/addShopCart'))[0]!
  expect(request).toMatchObject({ itemtype: 'seckill', product_id: second.product.id })
  // Sums of decimal prices may differ in their last binary digits, so equality would be too
  // strict.
  expect(request.price).toBeCloseTo(second.price + second.addprice)
  // Coming back to the channel must reuse its list. The test's own call above names no page, so it
  // does not count here.
  await expect.poll(async () => (await device.calls('mall/getSecProducts')).filter(({ request }) => request.page === 1)).toHaveLength(1)
})

test("the hall's own tab bar counts what is put on the purchase list", async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await answered(device, 'user/getProfile*', () => device.open('/pages/mall/premall'))
  await button(device, '采购').first().tap()
  await button(device, '确定').tap()
  await expect(device.top.getByLabel('页面导航').getByText('1', { exact: true })).toBeVisible()
})
