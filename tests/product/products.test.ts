/*
 * Exercises product rows and the buying sheet on a test page, where the show parameter picks the
 * list or the sheet. Taps and typed numbers go in at the top, and the requests to user/addShopCart
 * are compared at the other end, mostly by polling because they follow the tap with some delay.
 * Users, bent replies and the clock are set before the page they concern is opened or the button
 * is tapped.
 */
import { expect, test, type Device } from '../support/device'

/** A product of five bundles at least, without promotions, of a supplier that delivers by the hour. */
const LISIANTHUS = 2020

const row = (device: Device, id = LISIANTHUS) => device.top.locator(`[data-goods="${id}"]`)
/**
 * Cuts each recorded purchase down to quantity, item type and autoadd. A field that the request
 * did not carry shows up as undefined.
 */
const sent = async (device: Device) =>
  (await device.calls('user/addShopCart')).map(({ request }) => [request.quantity, request.itemtype, request.autoadd])

async function openGoods(device: Device): Promise<void> {
  await device.steer('signIn', 'buyer')
  await device.open('/pages/utils/test?show=products')
}

test('a row buys for its product and goes on from what the purchase list holds', async ({ device }) => {
  await openGoods(device)
  const goods = row(device)
  const last = async () => (await sent(device)).at(-1)
  await goods.getByText('采购').click()
  // The first tap buys the minimum of five in one go, and only this request carries autoadd.
  await expect.poll(last).toEqual([5, 'hours', true])
  await goods.getByLabel('增加').click()
  // The request holds the new total, 6, and not the one bundle that was added.
  await expect.poll(last).toEqual([6, 'hours', undefined])

  await device.page.reload()
  await goods.getByText('采购').click()
  // After the reload the row shows its buy button again, but the purchase list still holds 6, so
  // one more tap makes 7 and not 5.
  await expect(goods.getByLabel('数量')).toHaveValue('7')
  await goods.getByLabel('数量').fill('5')
  // One step down from the minimum of five does not lead to 4: the row drops to 0, sends that and
  // goes back to its buy button.
  await goods.getByLabel('减少').click()
  await expect(goods.getByText('采购')).toBeVisible()
  await expect.poll(last).toEqual([0, 'hours', undefined])
})

test('what was picked just before leaving the page reaches the purchase list', async ({ device }) => {
  await openGoods(device)
  await row(device).getByText('采购').click()
  // The row disappears with this tap, perhaps before its purchase was sent; the request must still
  // go out, and just once.
  await row(device).getByRole('heading').click()
  await expect(device.page).toHaveURL(/mall\/detail/)
  await expect.poll(() => sent(device)).toEqual([[5, 'hours', true]])
})

test('a long list begins with a few rows; sorting puts it in order from the first one on', async ({ device }) => {
  await openGoods(device)
  const rows = device.top.locator('[data-goods]')
  await expect(rows).toHaveCount(12)
  await device.top.getByText('查看更多......').click()
  // Counting starts at 0, so this is the thirteenth row, the first beyond the opening twelve.
  await expect(rows.nth(12)).toBeAttached()
  // The label 库存 with its colon and blank takes four characters, so '库存: 120' gives 120.
  const stocks = async () => (await rows.getByText(/^库存: \d+$/).allTextContents()).map((text) => Number(text.slice(4)))
  for (const direction of [1, -1]) {
    await device.top.getByRole('button', { name: '库存' }).click()
    // The sign turns the comparison round: descending, 80 before 50 gives -1 * (50 - 80) = 30,
    // which passes. Equal neighbours pass too, and the first row has none before it.
    await expect.poll(async () => (await stocks()).every((stock, i, all) => !i || direction * (stock - all[i - 1]!) >= 0)).toBe(true)
  }
})

test('records that lack what others have keep their rows', async ({ device }) => {
  // Numbers arrive as text and one step is null. The valid step takes 1.5 off from two bundles on,
  // so 22.80 becomes 21.30, shown as 21.3 in the row and 21.30 in the notice.
  const discount = { bulkable: true, bulk: [{ quantity: '2', reduce: '1.5' }, null] }
  const items = [
    { id: 1, name: '长'.repeat(60), price: '22.80', stock: '99999', attribute: null, supplier: null, images: null, ...discount },
    { id: 2, name: null, price: 5, stock: null, attribute: [], supplier: { id: 3, name: '' }, live: { id: 4 }, bulkable: true, bulk: null },
    null,
  ]
  await device.steer('bend', { api: 'mall/getIndexAdProducts', reply: { code: 0, data: { items } } })
  await openGoods(device)
  await expect(row(device, 1)).toContainText('￥21.3/扎')
  await expect(row(device, 1)).not.toContainText('非VIP')
  await expect(row(device, 2).getByText('售罄')).toBeVisible()
  await row(device, 1).getByText('采购').click()
  await expect(device.top.getByText('满2扎 单价21.30元', { exact: true })).toBeVisible()
})

test('a favourite is marked when the server has it', async ({ device }) => {
  await openGoods(device)
  const heart = row(device).getByLabel('收藏')
  // Bent for one call only: the first tap is refused, the second gets the ordinary answer.
  await device.steer('bend', { api: 'user/addUserCollection', reply: { code: 1, msg: '收藏已满' }, times: 1 })
  await heart.click()
  await expect(device.page.getByText('收藏已满')).toBeVisible()
  await expect(heart).toHaveAttribute('aria-pressed', 'false')
  await expect(device.page.getByText('收藏已满')).toBeHidden()
  await heart.click()
  await expect(heart).toHaveAttribute('aria-pressed', 'true')
  await device.page.reload()
  await expect(heart).toHaveAttribute('aria-pressed', 'true')
})

test('the sheet buys at the price of the tier that the quantity reaches, once', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  // Keeps the first purchase unanswered long enough for the second click of the double click to
  // fall into the wait.
  await device.steer('bend', { api: 'user/addShopCart', delay: 400 })
  await device.open('/pages/utils/test?show=pickproduct')
  const sheet = device.top.getByRole('dialog', { name: '添加到购物车' })
  await device.top.getByText('普通').click()
  await expect(sheet.getByLabel('数量')).toHaveValue('10')
  await sheet.getByLabel('数量').fill('')
  await sheet.getByLabel('数量').pressSequentially('25')
  // Typed key by key, the field passes through 2 before 25; the saving must belong to 25, at 1.25
  // a bundle: 25 * 1.25 = 31.25.
  await expect(sheet).toContainText('已优惠31.25元')
  await sheet.getByText(/^满60扎/).click()
  // The step names 60, but the field goes to 40, and the purchase below must carry that quantity.
  await expect(sheet.getByLabel('数量')).toHaveValue('40')
  // Forced, so that Playwright does not wait for the button to be ready and both clicks are really
  // made.
  await sheet.getByText('确定').dblclick({ force: true })
  await expect(device.top.getByLabel('采购单行数')).toHaveText('"1"')
  // Read once the list shows its line, when the purchase has been answered. A second call would
  // make the array longer and fail the comparison.
  const calls = await device.calls('user/addShopCart')
  expect(calls.map(({ request }) => [request.quantity, request.price, request.autoadd, request.productsource])).toEqual([
    [40, 21.55, true, 'SocialInfo:5'],
  ])
})

test('a step back closes the sheet; what is sold out cannot be bought', async ({ device }) => {
  await device.open('/pages/utils/test?show=pickproduct')
  const sheet = device.top.getByRole('dialog', { name: '添加到购物车' })
  await device.top.getByText('售罄').click()
  await expect(sheet.getByRole('button', { name: '确定' })).toBeDisabled()
  await device.page.goBack()
  await expect(sheet).toBeHidden()
  await expect(device.page).toHaveURL(/pickproduct/)
})

test('a flash sale goes straight on to the confirmation of its row', async ({ device }) => {
  // the sample rose is on sale in the morning
  await device.setClock('2027-03-10T10:00:00+08:00')
  await device.steer('signIn', 'buyer')
  await device.open('/pages/utils/test?show=pickproduct')
  // Exact, because 立即秒杀 contains the same word.
  await device.top.getByText('秒杀', { exact: true }).click()
  await device.top.getByText('立即秒杀').click()
  await expect(device.page).toHaveURL(/mall\/confirmcart\?whid=3&cids=1$/)
  const [call] = await device.calls('user/addShopCart')
  expect(call!.request).toMatchObject({ product_id: 1011, supplier_id: 13, itemtype: 'seckill', price: 9.9, autoadd: false })
})
