/*
 * Covers the two presale modes: storing a batch ahead and reserving a harvest. The tests open the
 * order sheet, try quantities that must be refused, pay, and compare the amounts sent with goods
 * and balances read through `device.api`. `typeAndConfirm` presses the button in the same step as
 * the typing, to catch a sheet that still works with the old quantity.
 */
import { button, payAndRead } from '../confirm/steps'
import { expect, test, type Device } from '../support/device'

/** At once, before the pause that ends the typing. */
const typeAndConfirm = ({ top }: Device, typed: string) =>
  top.getByLabel('数量').evaluate((field: HTMLInputElement, text) => {
    // Setting the value from script fires no event, so the input event is sent by hand. The click
    // follows in the same evaluation, which leaves no pause between them.
    field.value = text
    field.dispatchEvent(new Event('input'))
    field.closest('[role=dialog]')!.querySelector<HTMLElement>('.van-button--primary')!.click()
  }, typed)

test('a batch is stored at the quantity that was just typed, and shows on the purchase list', async ({ device }) => {
  const { top, page } = device
  await device.setClock('2027-03-10T10:00+08:00')
  await device.steer('signIn', 'buyer')
  // Relies on the order of the list: the first batch can be bought, and the last of the others is
  // not open yet.
  const [open, ...others] = (await device.api('pre/getPrestoreProducts', { size: 20 })).items
  await device.open('/pages/premall/index')
  await top
    .locator(`[data-goods="${others.at(-1).id}"]`)
    .getByRole('button', { name: '存一批' })
    .tap()
  await expect(page.getByText('暂未开放')).toBeVisible()
  await top.locator(`[data-goods="${open.id}"]`).getByRole('button', { name: '存一批' }).tap()
  // This tap clears the agreement, as the refusal below shows; the second tap gives it back.
  await top.getByRole('checkbox').tap()
  await button(device, '确定').tap()
  await expect(page.getByText('请认真阅读并同意交易规则')).toBeVisible()
  await top.getByRole('checkbox').tap()
  for (const [typed, word] of [
    ['0', `数量不能少于${open.minquantity}扎`],
    ['999', '不能超过限购量'],
  ] as const) {
    await typeAndConfirm(device, typed)
    await expect(page.getByText(word)).toBeVisible()
    // Waits until the button could be tapped again without tapping it, so the next round does not
    // meet a blocked button.
    await button(device, '确定').tap({ trial: true })
  }
  expect(await device.calls('pre/checkPrestoreOrder')).toEqual([])
  // The refused 999 does not stand: this confirmation goes through with 100, as the list shows.
  await button(device, '确定').tap()
  await payAndRead(device, '支付成功！')
  await expect(top.getByText('预存扎数：100')).toBeVisible()
  // The amount is sent as text with two decimals, so a price of 1.5 would give "150.00".
  await expect.poll(async () => (await device.calls('pay/payRequest'))[0]?.request.money).toBe((open.price * 100).toFixed(2))

  // With the same product in the cart, the purchase list has to mention the stored batch.
  await device.api('user/addShopCart', { product_id: open.product.id, quantity: 10 })
  await device.open('/pages/mall/shopcart')
  await expect(top.getByText(`预存 ${open.name}`)).toBeVisible()
})

test('a harvest is paid with the fee of its quantity, also one of 0, and can be cancelled', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'buyer')
  // The balance before paying, which the cancellation at the end must restore.
  const before = (await device.api('user/getUserInfo')).money
  await device.open('/pages/premall/solitaire?tag=presell&pid=501')
  await button(device, '预定').tap()
  await expect(top.getByRole('radio', { name: '已售罄' })).toBeDisabled()
  await button(device, '确定').tap()
  await expect(page.getByText('请先选择预定项')).toBeVisible()
  await top.getByRole('radio').first().tap()
  // This is the fee at the quantity the sheet starts with; at 50 it becomes 0.
  await expect(top.getByText('预收费：3.00')).toBeVisible()

  await typeAndConfirm(device, '0')
  await expect(page.getByText(/数量不能少于\d+扎/)).toBeVisible()

  // nothing is paid while the fee of the quantity is not known
  await device.steer('bend', { api: 'presell/getPresellOrderTransfee', status: 502 })
  await top.getByLabel('数量').fill('50')
  await button(device, '确定').tap()
  await expect(page.getByText('请求失败502')).toBeVisible()
  // No payment types were asked for, so the payment step never began without a fee.
  expect(await device.calls('pay/getMoneyPayTypes')).toEqual([])
  // The bend had no `times`, so every fee query would go on failing until it is lifted.
  await device.steer('straighten')
  await button(device, '确定').tap()
  await button(device, '余额支付').tap()
  const order = top.locator('article', { hasText: 'x50' })
  // A fee of 0 is a valid answer and must not be replaced by the 3.00 shown earlier.
  await expect(order).toContainText('预收运费￥0')
  await expect
    .poll(async () => (await device.calls('presell/getPresellOrderTransfee')).at(-1)?.request)
    .toMatchObject({ quantity: 50, level: 'A' })

  await order.getByRole('button', { name: '取消订单' }).tap()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(order.getByRole('button', { name: '取消订单' })).toHaveCount(0)
  await expect(order).toContainText('已取消')
  await expect.poll(async () => (await device.api('user/getUserInfo')).money).toBe(before)
})

test('who becomes a VIP from the sheet of a harvest reserves it without the service fee', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'buyer')
  await device.open('/pages/premall/solitaire?tag=presell&pid=501')
  await button(device, '预定').tap()
  await top.getByRole('radio').first().tap()
  await top.getByLabel('数量').fill('50')
  await button(device, '升级vip免服务费').tap()
  await top.getByRole('checkbox').tap()
  await button(device, '立即开通').tap()
  await button(device, '余额支付').tap()
  await expect(page.getByText('购买成功')).toBeVisible()
  // Back on the sheet nothing is chosen or typed again, so the order for 50 shows that the sheet
  // kept its state through the purchase.
  await page.goBack()
  await expect(top.getByText('服务费：0.00')).toBeVisible()
  await button(device, '确定').tap()
  await button(device, '余额支付').tap()
  await expect(top.locator('article', { hasText: 'x50' })).toBeVisible()
})

test('ticked categories narrow the list, until the mode changes', async ({ device }) => {
  const { top } = device
  await device.open('/pages/premall/index')
  await button(device, '分类').tap()
  for (const name of ['玫瑰', '百合']) await top.getByRole('checkbox', { name }).tap()
  await button(device, '确定').tap()
  await expect(button(device, '玫瑰/百合')).toBeVisible()
  // The ticked categories travel as ids joined by a comma in one field.
  await expect.poll(async () => (await device.calls('pre/getPrestoreProducts')).at(-1)!.request.classify).toBe('1,4')
  await top.getByRole('tab', { name: '基地预售' }).tap()
  await expect(button(device, '预订').first()).toBeVisible()
  // The very first query of the other mode must already be without the categories.
  expect((await device.calls('presell/getPresellProducts'))[0]!.request.classify).toBeUndefined()
})
