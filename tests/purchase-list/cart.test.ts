import { expect, test, type Device } from '../support/device'

const supplier = (id: number, more = {}) => ({ id, name: `花田${id}`, supliertrade: true, ...more })
const line = (id: number, price: number, more = {}) => ({
  ...{ id, itemtype: 0, quantity: 5, price },
  product: { id: 100 + id, name: `玫瑰${id}`, is_saling: true, stock: 50, minquantity: 1, price, weight: 1, ...more },
})
const list = {
  warehouses: [{ wh: { id: 1, name: '中心站' }, ci: { count: 3 } }, null],
  whid: 1,
  cartgroups: [
    { supplier: supplier(30), items: [line(3, 0.1), line(4, 9, { stock: 0 })], prorders: null },
    { supplier: supplier(12), items: [line(5, 0.2)] },
    { supplier: supplier(40, { supliertrade: false }), items: [line(6, 7)] },
    { supplier: null, items: null },
  ],
  prorderssystem: null,
}

async function openList(device: Device, as: string, data?: object): Promise<void> {
  await device.steer('signIn', as)
  if (data) await device.steer('bend', { api: 'mall/getShopcart', reply: { code: 0, data } })
  await device.open('/pages/mall/shopcart')
}
const row = (device: Device, id: number) => device.top.locator(`[data-line="${id}"]`)
const total = (device: Device) => device.top.locator('footer [aria-live]')

test('the total is that of what is ticked, and the check gets the same', async ({ device }) => {
  await openList(device, 'vip', list)
  await expect(total(device)).toContainText('总计:￥1.50')
  await expect(row(device, 4).getByRole('checkbox')).toHaveCount(0)
  await row(device, 5).getByRole('checkbox').click()
  await expect(total(device)).toContainText('￥0.50')
  await row(device, 5).getByRole('checkbox').click()

  const pitems = { product_ids: [103] }
  await device.steer('bend', { api: 'mall/checkShopCarts', reply: { code: 0, data: { prciids: [7, 8], whid: 2, pitems } } })
  await device.top.getByRole('button', { name: '结算' }).click()
  await expect(device.page).toHaveURL((url) => decodeURIComponent(url.href).endsWith('/pages/mall/confirmcart?whid=1&cids=3,5,7,8&scpids='))
  const [check] = await device.calls('mall/checkShopCarts')
  expect(check!.request).toMatchObject({ cartids: '3,5', prids: '', whid: 1, needaddress: false })
})

test('two quick taps settle once, and only what was ticked', async ({ device }) => {
  await openList(device, 'vip', { ...list, cartgroups: [{ supplier: supplier(30), items: [line(3, 0.1), line(7, 0.3)] }] })
  await device.steer('bend', { api: 'user/addShopCart', reply: { code: 0, data: { item: { id: 7, quantity: 6, price: 0.3 } } } })
  await device.steer('bend', { api: 'mall/checkShopCarts', reply: { code: 0, data: { whid: 1 } } })
  await row(device, 7).getByRole('checkbox').click()
  // its answer would tick the line again
  await row(device, 7).getByLabel('增加').click()
  await device.top.getByRole('button', { name: '结算' }).evaluate((button: HTMLElement) => {
    button.click()
    button.click()
  })
  await expect(device.page).toHaveURL(/confirmcart/)
  expect((await device.calls('mall/checkShopCarts')).map(({ request }) => request.cartids)).toEqual(['3'])
})

test('a line that the check refuses is shown sold out and no longer counts', async ({ device }) => {
  await openList(device, 'vip', list)
  await device.steer('bend', { api: 'mall/checkShopCarts', reply: { code: 1, msg: '库存不足', cid: 5 } })
  await device.top.getByRole('button', { name: '结算' }).click()
  await expect(row(device, 5)).toContainText('已售罄')
  await expect(total(device)).toContainText('￥0.50')
})

test('quick taps, a refusal and a lost answer leave the quantity that the server holds', async ({ device }) => {
  await openList(device, 'vip')
  const first = device.top
    .locator('[data-line]')
    .filter({ has: device.page.getByRole('checkbox') })
    .first()
  const quantity = first.getByRole('textbox')
  const before = Number(await quantity.inputValue())
  for (let tap = 0; tap < 3; tap++) await first.getByLabel('增加').click()
  await expect(quantity).toHaveValue(String(before + 3))
  await expect.poll(async () => (await device.calls('user/addShopCart')).at(-1)?.request.quantity).toBe(before + 3)

  await quantity.fill('99999')
  await quantity.blur()
  await expect(quantity).toHaveValue(String(before + 3))

  const loads = (await device.calls('mall/getShopcart')).length
  await device.steer('bend', { api: 'user/addShopCart', status: 502, times: 1 })
  await first.getByLabel('增加').click()
  await expect.poll(async () => (await device.calls('mall/getShopcart')).length).toBeGreaterThan(loads)
  await expect(quantity).toHaveValue(String(before + 3))
})

test('deleting what is ticked asks first; an empty list leads to the market', async ({ device }) => {
  await openList(device, 'vip')
  const rows = device.top.locator('[data-line]')
  await expect(rows.first()).toBeVisible()
  const count = await rows.count()
  await device.top.getByText('编辑').click()
  await device.top.getByRole('button', { name: '删除' }).last().click()
  await device.page.getByRole('button', { name: '取消' }).click()
  await expect(rows).toHaveCount(count)
  expect(await device.calls('user/delShopCart')).toEqual([])

  await device.top.getByRole('checkbox', { name: '全选' }).click()
  await device.top.getByRole('button', { name: '删除' }).last().click()
  await device.page.getByRole('button', { name: '确定' }).click()
  await expect(rows).toHaveCount(0)
  await device.top.getByText('去交易大厅逛逛?').click()
  await expect(device.page).toHaveURL(/mall\/index/)
})

test('staff set a price, which the total follows', async ({ device }) => {
  await openList(device, 'staff')
  // their rights come with the user's record
  await expect(device.top.getByRole('button', { name: '代客下单' })).toBeVisible()
  const first = device.top
    .locator('[data-line]')
    .filter({ has: device.page.getByRole('checkbox') })
    .first()
  await first.getByText(/^￥/).nth(1).click()
  await device.page.getByRole('textbox', { name: /价格/ }).fill('3.25')
  await device.page.getByText('确定', { exact: true }).click()
  await expect(first).toContainText('￥3.25')
  const quantity = Number(await first.getByRole('textbox').inputValue())
  await expect(first.locator('[data-sum]')).toHaveText(new RegExp(`￥${3.25 * quantity}`))
})
