/*
 * Covers the purchase list from ticking and changing quantities to coupons, deletion and settling.
 * Small builders make the records for cases with exact sums, while other cases use the list that
 * the server keeps for the user. Much of it is about order in time: replies are delayed, refused
 * or held back while the user taps on, and the totals, quantities and recorded calls must come out
 * right all the same. Bends are set before the action whose call they concern.
 */
import { expect, test, type Device } from '../support/device'
import { pull } from '../support/taps'

const supplier = (id: number, more = {}) => ({ id, name: `花田${id}`, supliertrade: true, ...more })
const line = (id: number, price: number, more = {}) => ({
  id,
  itemtype: 0,
  quantity: 5,
  price,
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

/**
 * The reply is bent before the page opens, because opening loads the list. Without data the
 * server's own list for that user is shown.
 */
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
  // Takes off 5 * 0.2 and leaves 0.50. The tick is set again below, so that the check receives
  // both lines.
  await row(device, 5).getByRole('checkbox').click()
  await expect(total(device)).toContainText('￥0.50')
  await row(device, 5).getByRole('checkbox').click()

  const pitems = { product_ids: [103] }
  // The answer adds two line ids and names another warehouse. The address must take over the ids
  // but keep warehouse 1 of the list.
  await device.steer('bend', { api: 'mall/checkShopCarts', reply: { code: 0, data: { prciids: [7, 8], whid: 2, pitems } } })
  await device.top.getByRole('button', { name: '结算' }).click()
  // Decoded first, since the commas between the ids may be percent-encoded in the address.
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
  // Both clicks happen in one turn of the page's own script, so the page has no time to redraw or
  // disable the button between them. Two clicks by Playwright would leave such a gap.
  await device.top.getByRole('button', { name: '结算' }).evaluate((button: HTMLElement) => {
    button.click()
    button.click()
  })
  await expect(device.page).toHaveURL(/confirmcart/)
  expect((await device.calls('mall/checkShopCarts')).map(({ request }) => request.cartids)).toEqual(['3'])
})

test('a quantity that is refused while settling stops it, and leaves the list in reach', async ({ device }) => {
  await openList(device, 'vip', list)
  // Stays in force, so the raised quantity is refused whenever it is sent, be it at the tap or on
  // settling.
  await device.steer('bend', { api: 'user/addShopCart', reply: { code: 1, msg: '库存不足' } })
  await row(device, 3).getByLabel('增加').click()
  await device.top.getByRole('button', { name: '结算' }).click()
  await expect(device.page.getByText('数量有变化')).toBeVisible()
  // A list still locked by the broken-off settling would not let this tick go.
  await row(device, 3).getByRole('checkbox').click()
  await expect(row(device, 3).getByRole('checkbox')).not.toBeChecked()
  expect(await device.calls('mall/checkShopCarts')).toEqual([])
})

test('a line that the check refuses is shown sold out and no longer counts', async ({ device }) => {
  await openList(device, 'vip', list)
  // The cid names the line at fault. Its five at 0.2 leave the total, which falls from 1.50 to
  // 0.50.
  await device.steer('bend', { api: 'mall/checkShopCarts', reply: { code: 1, msg: '库存不足', cid: 5 } })
  await device.top.getByRole('button', { name: '结算' }).click()
  await expect(row(device, 5)).toContainText('已售罄')
  await expect(total(device)).toContainText('￥0.50')
})

test('quick taps, a refusal and a lost answer leave the quantity that the server holds', async ({ device }) => {
  await openList(device, 'vip')
  // Sold out lines have no checkbox, so the filter finds a line whose quantity can be raised.
  const first = device.top
    .locator('[data-line]')
    .filter({ has: device.page.getByRole('checkbox') })
    .first()
  const quantity = first.getByRole('textbox')
  const before = Number(await quantity.inputValue())
  for (let tap = 0; tap < 3; tap++) await first.getByLabel('增加').click()
  await expect(quantity).toHaveValue(String(before + 3))
  // Only the last request is compared: the taps may be sent singly or together, as long as the
  // server ends up with all three.
  await expect.poll(async () => (await device.calls('user/addShopCart')).at(-1)?.request.quantity).toBe(before + 3)

  // More than the server grants: the field must fall back to the last confirmed quantity, not to
  // the one from before the taps.
  await quantity.fill('99999')
  await quantity.blur()
  await expect(quantity).toHaveValue(String(before + 3))

  const loads = (await device.calls('mall/getShopcart')).length
  // After a failed answer the page cannot know what was saved, so it has to load the list again;
  // the count taken above shows that it did.
  await device.steer('bend', { api: 'user/addShopCart', status: 502, times: 1 })
  await first.getByLabel('增加').click()
  await expect.poll(async () => (await device.calls('mall/getShopcart')).length).toBeGreaterThan(loads)
  await expect(quantity).toHaveValue(String(before + 3))
})

test('deleting what is ticked asks first; an empty list leads to the market', async ({ device }) => {
  await openList(device, 'vip')
  const rows = device.top.locator('[data-line]')
  // Counting does not wait for rows to appear, so the first one must be there beforehand.
  await expect(rows.first()).toBeVisible()
  const count = await rows.count()
  await device.top.getByText('编辑').click()
  await device.top.getByRole('button', { name: '删除' }).last().click()
  await device.page.getByRole('button', { name: '取消' }).click()
  await expect(rows).toHaveCount(count)
  // Cancelling must leave the server alone too, not just the rows on the screen.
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
  // With ten bundles the pattern is ￥32.5, which also matches ￥32.50, so trailing zeros do not
  // matter.
  await expect(first.locator('[data-sum]')).toHaveText(new RegExp(`￥${3.25 * quantity}`))
})

/** Holds the replies to a call back, each as the server gave it at once, until the returned function is called. */
async function holdReplies({ page }: Device, api: string): Promise<() => void> {
  // The function given to a Promise runs at once, so this placeholder is already replaced when the
  // caller receives it. Once released, the promise stays resolved and later calls pass without
  // waiting.
  let release = () => {}
  const released = new Promise<void>((resolve) => (release = resolve))
  await page.route(`**/${api}*`, async (route) => {
    // The server is asked before the wait, so a reply that is let go late shows the state from the
    // time of the request. The route must be in place before the call is made.
    const response = await route.fetch()
    await released
    await route.fulfill({ response })
  })
  return release
}

test('a late reload neither undoes a quantity confirmed since, nor wipes the badge', async ({ device }) => {
  await openList(device, 'vip')
  const rows = device.top.locator('[data-line]')
  await expect(rows.nth(1)).toBeVisible()
  // The server is not really asked to delete; the tap serves to set off a second load of the list.
  await device.steer('bend', { api: 'user/delShopCart', reply: { code: 0, data: {} } })
  const release = await holdReplies(device, 'mall/getShopcart')
  // Dispatching the event works even where the button is out of sight, which an ordinary click
  // would not accept.
  await device.top.getByText('删除', { exact: true }).last().dispatchEvent('click')
  await expect.poll(async () => (await device.calls('mall/getShopcart')).length).toBe(2)
  const quantity = rows.first().getByRole('textbox')
  const raised = String(Number(await quantity.inputValue()) + 1)
  // The wait is set up before the tap, or a quick answer could slip by unseen.
  const confirmed = device.page.waitForResponse(/user\/addShopCart/)
  await rows.first().getByLabel('增加').click()
  await confirmed
  // Now the second load arrives with the quantity from before the tap. The page must keep the
  // confirmed one, through the third load as well.
  release()
  await expect.poll(async () => (await device.calls('mall/getShopcart')).length).toBe(3)
  await expect(quantity).toHaveValue(raised)

  await device.top.getByLabel('首页').click()
  await expect(device.top.getByRole('button', { name: /采购单/ })).toContainText(/\d/)
})

test('a field that is emptied for another number is left alone by a load', async ({ device }) => {
  await openList(device, 'vip', list)
  const quantity = row(device, 3).getByRole('textbox')
  await expect(quantity).toHaveValue('5')
  // Going to another page and back makes the list load a second time, which is the load to be
  // held.
  await device.open('/pages/news/list')
  await expect(device.title).toHaveText('新闻公告')
  const release = await holdReplies(device, 'mall/getShopcart')
  await device.page.goBack()
  await expect.poll(async () => (await device.calls('mall/getShopcart')).length).toBe(2)
  await quantity.fill('')
  release()
  // The loading sign goes once the reply has been dealt with. Had that put the 5 back, the digits
  // typed next would join it and make another number than 30.
  await expect(device.page.locator('.van-toast--loading')).toBeHidden()
  await quantity.pressSequentially('30')
  // A single request is expected, so emptying the field must not have sent anything.
  await expect.poll(async () => (await device.calls('user/addShopCart')).map(({ request }) => request.quantity)).toEqual(['30'])
})

test('who leaves right after two taps finds both when the list is opened again', async ({ device }) => {
  await device.steer('signIn', 'vip')
  // Gives the list a page to go back to.
  await device.open('/pages/news/list')
  await expect(device.title).toHaveText('新闻公告')
  await device.open('/pages/mall/shopcart')
  const quantity = device.top.locator('[data-line]').first().getByRole('textbox')
  const raised = String(Number(await quantity.inputValue()) + 2)
  // Each save takes a second, so leaving and opening again happen while the taps are still being
  // saved. The field must show both even so.
  await device.steer('bend', { api: 'user/addShopCart', delay: 1000 })
  for (let tap = 0; tap < 2; tap++) await device.top.locator('[data-line]').first().getByLabel('增加').click()
  await device.page.goBack()
  await expect(device.title).toHaveText('新闻公告')
  await device.open('/pages/mall/shopcart')
  await expect(quantity).toHaveValue(raised)
})

test('goods that are still being added when the list is opened stand on it', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'buyer')
  await device.open('/pages/mall/detail?pid=1011')
  await top.getByText('加入购物车').click()
  // Refuses the first attempt only. The sheet has to stay open after it, as the same button is
  // pressed again below.
  await device.steer('bend', { api: 'user/addShopCart', reply: { code: 1, msg: '系统繁忙' }, times: 1 })
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('系统繁忙')).toBeVisible()
  await device.steer('bend', { api: 'user/addShopCart', delay: 1500 })
  await page.getByRole('button', { name: '确定' }).click()
  // Makes sure that the second attempt is on its way before the list is opened; its answer is
  // still held up by the delay.
  await expect.poll(() => device.calls('user/addShopCart')).toHaveLength(2)
  await device.open('/pages/mall/shopcart')
  await expect(top.locator('[data-line]').filter({ hasText: '卡罗拉' })).toBeVisible()
})

test('a coupon outlasts a reload, and goes with its deleted line before the next', async ({ device }) => {
  // Five at 60 and five at 0.2 make 301, enough for the coupon's minimum of 100; less its 25, that
  // is 276.00.
  await openList(device, 'vip', { ...list, cartgroups: [{ supplier: supplier(30), uccount: 1, items: [line(3, 60)] }, list.cartgroups[1]] })
  const coupon = { id: 9, name: '满减券', promotionvalue: 25, minconsume: 100, usedarea: true }
  await device.steer('bend', { api: 'user/getSupCoupon', reply: { code: 0, data: { items: [coupon], total: 1, start: 0 } } })
  await device.steer('bend', { api: 'user/delShopCart', reply: { code: 0, data: {} } })
  await device.top.getByText('1张优惠券/红包待使用').click()
  await device.page.getByLabel('满减券').click()
  await device.page
    .getByRole('dialog')
    .getByRole('button', { name: /确[定认]/ })
    .click()
  await expect(total(device)).toContainText('总计:￥276.00')
  await pull(device, { loads: 'mall/getShopcart' })
  await expect(total(device)).toContainText('总计:￥276.00')
  // opened again, the sheet begins with the coupon in force
  await device.top.getByText('满100减25').click()
  // Nothing is picked this time: confirming the sheet as it opens must not take the coupon off.
  await device.page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await expect(device.page.getByRole('dialog')).toHaveCount(0)
  await expect(total(device)).toContainText('总计:￥276.00')
  await device.steer('straighten')
  await device.steer('bend', { api: 'user/delShopCart', reply: { code: 0, data: {} } })
  await holdReplies(device, 'mall/getShopcart')
  await device.top.getByText('删除', { exact: true }).first().dispatchEvent('click')
  await expect(total(device)).toContainText('总计:￥1.00')
})

test('a refused line comes to stand below the head', async ({ device }) => {
  const items = Array.from({ length: 14 }, (_, at) => line(at + 1, 1))
  await openList(device, 'vip', { ...list, cartgroups: [{ supplier: supplier(30), items }] })
  await device.steer('bend', { api: 'mall/checkShopCarts', reply: { code: 1, msg: '库存不足', cid: 6 } })
  // Asks for no animation, so that the positions measured below are not taken in the middle of a
  // scroll.
  await device.page.emulateMedia({ reducedMotion: 'reduce' })
  await device.top.getByRole('button', { name: '结算' }).click()
  await expect.poll(async () => (await row(device, 6).boundingBox())!.y).toBeLessThan(200)
  const tabs = (await device.top.getByRole('button', { name: /中心站/ }).boundingBox())!
  // Near the top is not enough: the row must begin at or under the lower edge of the warehouse
  // tabs, or they would cover it.
  expect((await row(device, 6).boundingBox())!.y).toBeGreaterThanOrEqual(tabs.y + tabs.height)
})

test('a locked buyer who opens the list by its address has the hall at hand while it loads, and then only his tabs', async ({ device }) => {
  await device.steer('signIn', 'vip')
  await device.steer('user', { lockwhid: { id: 2, name: '成都分站' } })
  // The user's record, which the warehouse lock belongs to, comes later than the page itself.
  await device.steer('bend', { api: 'user/getUserInfo', delay: 400 })
  const release = await holdReplies(device, 'mall/getShopcart')
  await device.open('/pages/mall/shopcart')
  await expect(device.top.getByText('去交易大厅逛逛?')).toBeVisible()
  // Until the reply is in, the list is unknown and not empty, so the notice for an empty one must
  // not show.
  await expect(device.top.getByText('您的购物车里没有东西')).toHaveCount(0)
  release()
  // An array asks for just these tabs in this order, the locked warehouse first.
  await expect(device.top.locator('header nav button')).toHaveText([/成都分站/, /中心站/])
})

test('going back during the settle check opens no confirmation', async ({ device }) => {
  await device.steer('signIn', 'vip')
  await device.open('/pages/mall/index')
  // Reached from the hall, so that one step back leads there.
  await device.top.getByLabel('页面导航').getByText('采购单').click()
  const release = await holdReplies(device, 'mall/checkShopCarts')
  await device.top.getByRole('button', { name: '结算' }).click()
  // The check has reached the server and only its reply is held, so going back falls in the middle
  // of settling.
  await expect.poll(async () => (await device.calls('mall/checkShopCarts')).length).toBe(1)
  await device.page.goBack()
  await expect(device.title).toHaveText('交易大厅')
  const answered = device.page.waitForResponse(/checkShopCarts/)
  release()
  await answered
  // An ordinary tap after the late answer gives a wrong jump to the confirmation time to show.
  await device.top.getByRole('button', { name: '优品' }).click()
  await expect(device.page).toHaveURL(/mall\/index/)
})
