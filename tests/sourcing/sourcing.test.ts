/*
 * Drives the purchase-order pages in a browser and compares what they show with what the server
 * holds. Most tests start from a blank order editor, add lines through the chooser and the line
 * form, and then read the open orders back through the API to see that nothing was doubled,
 * dropped or put on the wrong order. Several tests delay, drop or refuse a request, and such
 * interference has to be set up before the click that sends the request. The small helpers return
 * without waiting for a save, so each test waits for the outcome it needs.
 */
import type { Locator } from '@playwright/test'
import { answered, loseReply } from '../support/answers'
import { expect, test, type Device } from '../support/device'

/**
 * Exact matching keeps '保存' from also hitting '提交保存'. Playwright ignores `exact` for a regular
 * expression, so patterns set their own limits.
 */
const button = (within: Locator, name: string | RegExp) => within.getByRole('button', { name, exact: true })
/**
 * Finding the dialog by its question also checks that the right question was asked: with any other
 * dialog open, the click waits until it times out.
 */
const agree = ({ page }: Device, question: string) => button(page.getByRole('dialog').filter({ hasText: question }), '确定').click()
/**
 * Gives undefined when the api has not been called yet, which lets a poll keep trying instead of
 * throwing.
 */
const lastRequest = async (device: Device, api: string) => (await device.calls(api)).at(-1)?.request
/**
 * The result keeps the server's order, and tests rely on it: a newly opened order is expected
 * ahead of the older ones.
 */
const openOrders = async (device: Device) => (await device.api('trans/getTransferOrderList', { q__status: '0' })).items

/**
 * Leaves the device on an editor whose order is not saved yet. The order gets its id later, from
 * the first saved line or from an explicit save.
 */
async function beginOrder(device: Device, account = 'supplier'): Promise<void> {
  await device.steer('signIn', account)
  await device.open('/pages/transfer/list')
  await button(device.top, '新建需求单').click()
  await device.top.getByRole('radio', { name: '落地配' }).click()
}

/**
 * Expects the list of varieties to be on screen. Waiting for the preset A makes sure the form has
 * settled before the quantity is typed. It returns right after the click, so the caller must wait
 * for the save or for its failure.
 */
async function addLine(device: Device, variety: string, quantity: string): Promise<void> {
  await button(device.top, variety).click()
  await expect(device.top.getByRole('radio', { name: 'A', exact: true })).toBeChecked()
  await device.top.getByLabel('需求总数').fill(quantity)
  await button(device.top, '加入采购单').click()
}

test('an order goes from its first line through confirmation to the stock-in, and the stock record shows it', async ({ device }) => {
  const { top } = device
  await beginOrder(device)
  await top.getByLabel('备注：').fill('加冰袋')
  await button(top, '添加商品').click()
  await addLine(device, '木门', '30')
  await button(top, '完成').click()
  await expect(top.getByRole('article', { name: '木门' })).toContainText('黄色 A 10枝 3度')
  await button(top, '保存').click()
  await agree(device, '确认保存订单信息吗')

  // An array lets other articles stand beside the one with the remark, whereas a plain string
  // would demand a single article.
  await expect(top.getByRole('article')).toContainText(['备注：加冰袋'])
  await button(top, '确认订单').click()
  // The button's name carries the amount still to be stocked, here the 30 ordered above.
  await button(top, '待入库30').click()
  await expect(top.getByRole('article')).toContainText('待入库:30')
  await button(top, '批量入库').click()
  await agree(device, '入库当前选择的所有商品吗')
  await expect(top.getByRole('article')).toContainText('入库完成')
  await device.page.goBack()
  await expect(top.getByRole('article')).toContainText('已完成')
  // The pattern has no amount, so a button left over with any remainder would fail this too.
  await expect(button(top, /待入库/)).toHaveCount(0)

  await device.open('/pages/supplier/stockstatis')
  const row = top.getByRole('row', { name: /木门 黄色 A 10枝/ }).last()
  await expect(row.getByRole('textbox')).toHaveValue('30')
  // `nth` counts from zero, so this is the fourth cell of the row.
  await expect(row.getByRole('cell').nth(3)).toHaveText('30')
})

/**
 * Both ways start on the line form just after a save and must end on the order editor. The first
 * uses the browser's history for the last step, the second the pages' own buttons.
 */
const WAYS_BACK: Record<string, (device: Device) => Promise<unknown>> = {
  'the other varieties, then back': async (device) => {
    await button(device.top, '选择其他>').click()
    await expect(device.title).toHaveText('采购需求')
    await device.page.goBack()
  },
  'back, page by page': async (device) => {
    await button(device.top, '继续添加+').click()
    await expect(device.top.getByRole('dialog')).toBeHidden()
    await button(device.top, '返回').click()
    await expect(device.title).toHaveText('采购需求')
    await button(device.top, '返回').click()
  },
}

for (const [name, goBack] of Object.entries(WAYS_BACK)) {
  test(`the editor learns its new order by way of ${name}`, async ({ device }) => {
    const { top } = device
    await beginOrder(device)
    await button(top, '添加商品').click()
    await addLine(device, '木门', '30')
    await goBack(device)
    await expect(top.getByRole('article', { name: '木门' })).toBeVisible()
    await button(top, '添加商品').click()
    await addLine(device, '雪山', '5')
    await button(top, '完成').click()
    await expect(top.getByRole('article')).toHaveCount(2)
    // Array matching also compares lengths, so this demands exactly one open order holding 30 + 5
    // = 35. Had the editor missed the new order's id, the second line would have opened another
    // one.
    await expect.poll(() => openOrders(device)).toMatchObject([{ quantity: 35 }])
  })
}

test('the editor learns an order whose first line was saved after its pages had gone', async ({ device }) => {
  const { top } = device
  await beginOrder(device)
  await button(top, '添加商品').click()
  // The hold must be in place before the line is sent. The editor is then back on screen before
  // the server has seen the line, and the article can appear only after the release.
  const release = await holdLines(device)
  await addLine(device, '木门', '30')
  await stepBack(device, '采购需求', '录入需求单')
  release()
  await expect(top.getByRole('article', { name: '木门' })).toBeVisible()
})

/** Holds back the saving of lines until the result is called. */
async function holdLines({ page }: Device): Promise<() => void> {
  // A promise runs its executor at once, so `release` is already the real resolver when it is
  // returned. The empty function only satisfies the declaration.
  let release = () => {}
  const held = new Promise<void>((resolve) => (release = resolve))
  // All held requests wait on the same promise: one release lets them all go, and later ones pass
  // without delay.
  await page.route('**/trans/editTransferItem', (route) => held.then(() => route.continue()))
  return release
}

/**
 * Checks the title after each step, so that the next step back does not start before the previous
 * page has arrived.
 */
async function stepBack(device: Device, ...titles: string[]): Promise<void> {
  for (const title of titles) {
    await device.page.goBack()
    await expect(device.title).toHaveText(title)
  }
}

test('a blank editor does not adopt the order of a line that was saved from another one', async ({ device }) => {
  const { top, page } = device
  await beginOrder(device)
  await button(top, '添加商品').click()
  const release = await holdLines(device)
  await addLine(device, '木门', '30')
  await stepBack(device, '采购需求', '录入需求单')
  // One step further than the editor, to the order list, so that the next editor is a new one
  // while the first line is still held.
  await page.goBack()
  await button(top, '新建需求单').click()
  await top.getByRole('radio', { name: '落地配' }).click()
  await top.getByLabel('备注：').fill('另一张单')
  // The release is handed over as the trigger, so the checks below come after the held line has
  // been dealt with and not before it.
  await answered(device, 'trans/editTransferItem', release)
  // An editor that had adopted the foreign order could save the new remark to it or show its line.
  // No order save and no article rule out both.
  expect(await device.calls('trans/editTransferOrder')).toEqual([])
  await expect(top.getByRole('article')).toHaveCount(0)
})

test('a second line that is sent before the first has opened the order goes into the same one', async ({ device }) => {
  await beginOrder(device)
  await button(device.top, '添加商品').click()
  const release = await holdLines(device)
  await addLine(device, '木门', '30')
  // Just one step back, to the chooser, so the second line is sent while the first is held and no
  // order id is known. Both must still end up in one order of 30 + 5 = 35.
  await stepBack(device, '采购需求')
  await addLine(device, '雪山', '5')
  release()
  await expect(button(device.top, '完成')).toBeVisible()
  await expect.poll(() => openOrders(device)).toMatchObject([{ quantity: 35 }])
})

test('a refused line is corrected and sent again, and no earlier order is taken for it', async ({ device }) => {
  const { top, page } = device
  await beginOrder(device)
  await button(top, '添加商品').click()
  await addLine(device, '木门', '30')
  await button(top, '完成').click()
  await expect(top.getByRole('article', { name: '木门' })).toBeVisible()
  // Back on the list, the finished order of 30 stays open as the earlier order that the next line
  // must not join.
  await page.goBack()
  await button(top, '新建需求单').click()
  await button(top, '添加商品').click()
  await button(top, '雪山').click()
  await top.getByLabel('期望单价').fill('-1')
  await top.getByLabel('需求总数').fill('5')
  // The negative price gets the line refused. Waiting for that answer keeps the correction from
  // being typed while the first attempt is still under way.
  await answered(device, 'trans/editTransferItem', () => button(top, '加入采购单').click())
  await top.getByLabel('期望单价').fill('3')
  await button(top, '加入采购单').click()
  await expect(button(top, '完成')).toBeVisible()
  // Two separate orders, the new one first. A line that had gone to the earlier order would give a
  // single entry of 35.
  await expect.poll(() => openOrders(device)).toMatchObject([{ quantity: 5 }, { quantity: 30 }])
})

test('a line whose answer was lost is looked for before it is sent again, and stands on its order', async ({ device }) => {
  const { top, page } = device
  const isSaved = () => expect(button(top, '完成')).toBeVisible()
  const sendAgain = () => button(top, '加入采购单').click()
  const lineFails = () => expect(page.getByText('请求失败，请确保网络正常')).toBeVisible()
  await beginOrder(device)
  await button(top, '添加商品').click()

  // The server stores this line, but the form sees a failure. Sending it again must therefore
  // change the stored line and not add another.
  await loseReply(device, 'trans/editTransferItem')
  await addLine(device, '木门', '30')
  await lineFails()
  await top.getByLabel('需求总数').fill('35')
  await top.getByLabel('期望单价').fill('-1')
  await answered(device, 'trans/editTransferItem', sendAgain)
  // found and refused, it is still the same line
  await top.getByLabel('期望单价').fill('3')
  await sendAgain()
  await isSaved()
  // A blind resend would leave two lines with a total of 30 + 35 = 65. One line of 35 shows that
  // the stored one was changed.
  await expect.poll(() => openOrders(device)).toMatchObject([{ count: 1, quantity: 35 }])

  await button(top, '选择其他>').click()
  // Here the request is cut off before it reaches the server, and just once, so the resend has
  // nothing to find and must add the line.
  await page.route('**/trans/editTransferItem', (route) => route.abort(), { times: 1 })
  await addLine(device, '雪山', '5')
  await lineFails()
  // that one has not arrived
  await sendAgain()
  await isSaved()

  await button(top, '选择其他>').click()
  await loseReply(device, 'trans/editTransferItem')
  await addLine(device, '卡布奇诺', '2')
  await lineFails()
  // The reload wipes what the page holds in memory, so knowledge of the unanswered line has to
  // outlast it. The quantity is then typed afresh.
  await page.reload()
  await top.getByLabel('需求总数').fill('2')
  await sendAgain()
  await isSaved()
  // The three lines add up to 35 + 5 + 2 = 42. A doubled last line would give a count of 4 and a
  // quantity of 44.
  await expect.poll(() => openOrders(device)).toMatchObject([{ count: 3, quantity: 42 }])
})

test('a line whose request was lost is added beside those like it that stood there before', async ({ device }) => {
  const { top, page } = device
  await beginOrder(device)
  await button(top, '添加商品').click()
  await addLine(device, '木门', '30')
  // The second B and the final A equal lines that are already saved. After its lost request each
  // must still be added, not taken for its older twin.
  for (const level of ['B', 'B', 'A']) {
    await button(top, '继续添加+').click()
    await top.getByRole('radio', { name: level, exact: true }).click()
    await top.getByLabel('需求总数').fill('30')
    // Registered anew in each round because it works for one request only: the first click fails
    // and the second gets through.
    await page.route('**/trans/editTransferItem', (route) => route.abort(), { times: 1 })
    await button(top, '加入采购单').click()
    await expect(page.getByText('请求失败，请确保网络正常')).toBeVisible()
    await button(top, '加入采购单').click()
    await expect(button(top, '完成')).toBeVisible()
  }
  await button(top, '完成').click()
  // The texts must match in this order, so the four lines have to stand in the sequence in which
  // they were added.
  await expect(top.getByRole('article', { name: '木门' })).toContainText(['黄色 A', '黄色 B', '黄色 B', '黄色 A'])
})

/**
 * A lost request never reaches the server, while a lost answer leaves the order stored there. The
 * form sees the same failure in both cases.
 */
const LOST: Record<string, (device: Device, api: string) => Promise<unknown>> = {
  request: ({ page }, api) => page.route(`**/${api}`, (route) => route.abort(), { times: 1 }),
  answer: loseReply,
}

for (const [what, lose] of Object.entries(LOST)) {
  test(`an order whose ${what} was lost is opened once, beside the new one that has other lines`, async ({ device }) => {
    await device.steer('signIn', 'grower')
    const before = await openOrders(device)
    // The copy is a fresh order that the form did not create. It is made before the save, so a
    // search for the unanswered order could wrongly settle on it.
    const copy = await device.api('trans/doOrderAction', { oid: before[0].id, action: 'copy' })
    await device.open('/pages/transfer/list')
    await button(device.top, '新建需求单').click()
    await device.top.getByRole('radio', { name: '落地配' }).click()
    await device.top.getByLabel('备注：').fill('加冰袋')
    await lose(device, 'trans/editTransferOrder')
    // The first pass fails and shows the message, the second repeats the same save and succeeds.
    for (let time = 0; time < 2; time++) {
      await button(device.top, '保存').click()
      await agree(device, '确认保存订单信息吗')
      if (!time) await expect(device.page.getByText('请求失败，请确保网络正常')).toBeVisible()
    }
    await expect(device.title).toHaveText('需求订单')
    // The whole list is compared, length included: the new order without lines, then the copy,
    // then the earlier orders. A second order with the remark would fail it.
    expect(await openOrders(device)).toMatchObject([
      { remark: '加冰袋', count: 0 },
      { id: copy.id, remark: '' },
      ...before.map(({ id }: { id: number }) => ({ id })),
    ])
  })
}

test("an order's page shows a line whose answer was lost, after a step back", async ({ device }) => {
  const { top } = device
  await device.steer('signIn', 'grower')
  const [{ id }] = await openOrders(device)
  await device.open(`/pages/transfer/edit?id=${id}`)
  await button(top, '添加商品').click()
  // The line reaches the server though the form never hears of it. Two steps back must be enough
  // to show it, without a reload.
  await loseReply(device, 'trans/editTransferItem')
  await addLine(device, '雪山', '5')
  await expect(device.page.getByText('请求失败，请确保网络正常')).toBeVisible()
  await stepBack(device, '采购需求', '录入需求单')
  await expect(top.getByRole('article', { name: '雪山' })).toBeVisible()
})

test('all lines go into one order, on whichever page the app is loaded anew', async ({ device }) => {
  // Triples the time limit, as the test loads the app anew several times.
  test.slow()
  const { top, page } = device
  await beginOrder(device)
  await button(top, '添加商品').click()
  await button(top, '木门').click()
  await expect(device.title).toHaveText('添加商品')
  // the pages below never hear of the order that the first line opens
  for (const quantity of ['30', '4']) {
    // Each reload drops the state in memory. The second pass can find its order through the
    // `orderId` that the first save put into the address.
    await page.reload()
    await expect(top.getByRole('radio', { name: 'A', exact: true })).toBeChecked()
    await top.getByLabel('需求总数').fill(quantity)
    await button(top, '加入采购单').click()
    await expect(page).toHaveURL(/orderId=\d+/)
  }
  await button(top, '选择其他>').click()
  await expect(page).toHaveURL(/require\?.*orderId=\d+/)
  await page.reload()
  await addLine(device, '雪山', '5')
  await button(top, '选择其他>').click()
  await expect(device.title).toHaveText('采购需求')
  await button(top, '返回').click()
  // The word boundary asks for a parameter named `id` itself, not one whose name merely ends in
  // those letters.
  await expect(page).toHaveURL(/edit\?.*\bid=\d+/)
  await expect(top.getByRole('article', { name: '雪山' })).toBeVisible()
  // 30 + 4 + 5 = 39 in a single order, so none of the reloads led to a second one.
  await expect.poll(() => openOrders(device)).toMatchObject([{ quantity: 39 }])
})

test('in the chooser a good reply without data is no stock, and no failure', async ({ device }) => {
  await device.steer('signIn', 'grower')
  // Bends the reply to a success code with no data field at all, which the page must treat like an
  // empty list.
  await device.steer('bend', { api: 'trans/getProducts', reply: { code: 0 } })
  await device.open('/pages/other/newpproductlist')
  await expect(device.top.getByText('暂无现货')).toBeVisible()
  await expect(device.top.getByText('加载失败')).toBeHidden()
})

test('stock that is picked in the chooser, and its recommended goods, go into one order', async ({ device }) => {
  const { top, page } = device
  await beginOrder(device, 'grower')
  const orderdata = JSON.stringify({ id: '', whid: 1, deliverydate: '2030-01-02', logisticid: 1629 })
  // Changing only the hash moves to the chooser without reloading the document. The JSON is
  // encoded because its quotes and braces would not survive plainly in a query.
  await page.evaluate((query) => (location.hash = `/pages/other/newpproductlist?orderdata=${query}`), encodeURIComponent(orderdata))
  await button(top, '采购').first().click()
  await button(top.getByRole('region', { name: '现货' }), '增加').click()
  await button(top, '加入采购单').click()
  await button(top, '选择其他>').click()

  await top.getByRole('tab', { name: '推荐' }).click()
  await top.getByLabel('数量').first().fill('2')
  await top.getByRole('tablist').last().getByRole('tab', { name: '百合' }).click()
  await button(top.getByRole('article', { name: '木门' }).first(), '增加').click()
  // Two typed for the first product plus one click on '增加' for 木门 make 3. The first choice must
  // outlast the change of tab to be counted.
  await expect(top.getByText('已选2个品种，数量：3')).toBeVisible()
  await button(top, '添加并采购现货').click()
  await expect(device.title).toHaveText('录入需求单')
  // One button for the stock picked at first and one for each of the two recommended varieties.
  await expect(button(top, /^待采/)).toHaveCount(3)

  await button(top, /^待采/).last().click()
  await agree(device, '确定移除该采购项吗？')
  await expect(button(top, /^待采/)).toHaveCount(2)
  const line = top.getByRole('article', { name: '木门' })
  // Plays a swipe of 100 pixels to the left, from 200 to 100, before the line's delete button is
  // used.
  for (const [type, pageX] of [
    ['touchstart', 200],
    ['touchmove', 100],
    ['touchend', 100],
  ] as const) {
    await line.dispatchEvent(type, { touches: [{ identifier: 0, pageX, pageY: 0 }] })
  }
  await button(top, '删除').last().click()
  await agree(device, '确定删除该商品吗?')
  await expect(line).toBeHidden()
  await expect.poll(() => openOrders(device)).toHaveLength(2)
})

test('on an order with stocked goods only the address changes, and at once', async ({ device }) => {
  const { top } = device
  await device.steer('signIn', 'grower')
  const [{ id }] = (await device.api('trans/getTransferOrderList', { q__status: 1000 })).items
  await device.open(`/pages/transfer/edit?id=${id}`)
  await button(top, /^收货地址/).click()
  await top.getByText('周小满').click()
  // No save button is pressed, so the server is polled until the address has changed there.
  await expect.poll(async () => (await device.api('trans/getTransferOrder', { o_id: id })).address.receiver).toBe('周小满')
  await expect(button(top, '保存')).toBeHidden()
  await button(top, '落地配').click()
  // Changing the delivery type is met with a refusal, and the helper serves to find that message
  // and close it.
  await agree(device, '当前订单已经有入库商品，不能修改')
})

test('a line that follows a changed one is new, and not raised to what was bought for that', async ({ device }) => {
  const { top } = device
  await device.steer('signIn', 'grower')
  const [line] = (await device.api('trans/getTransferOrderitemList', { q__surtostock__gte: 1 })).items
  await device.open(`/pages/transfer/item/eidtitem?select=transfergoods&orderId=${line.order.id}&itemId=${line.id}`)
  await expect(top.getByLabel('需求总数')).toHaveValue('20')
  await expect(top.getByRole('radio', { name: 'A', exact: true })).toBeChecked()
  // The 1 typed here is below what was already bought, so the request is expected to carry 20
  // again.
  await top.getByLabel('需求总数').fill('1')
  await button(top, '提交保存').click()
  await button(top, '继续添加+').click()
  await top.getByLabel('需求总数').fill('1')
  await button(top, '加入采购单').click()
  await expect(button(top, '完成')).toBeVisible()
  await expect
    .poll(async () => (await device.calls('trans/editTransferItem')).map(({ request }) => request))
    .toMatchObject([
      { item_id: String(line.id), quantity: 20, info: '[不可缺货]' },
      { item_id: null, o_id: line.order.id, quantity: 1 },
    ])
})

test('a stock product that could not be saved stays on its form', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'supplier')
  await device.open('/pages/transfer/item/eidtitem?ppId=402')
  await expect(top.getByRole('radio', { name: 'A', exact: true })).toBeChecked()
  await top.getByLabel('需求总数').fill('8')
  // Sent without a price on purpose. Once the answer is in, the form must still be there to take
  // the price and be sent again.
  await answered(device, 'trans/editTransferItem', () => button(top, '加入采购单').click())
  await top.getByLabel('期望单价').fill('20')
  await button(top, '加入采购单').click()
  await expect(page).toHaveURL(/home/)
  // Quantity 8 was typed before the failed attempt and not since, so finding it here shows that
  // the form kept its values.
  await expect.poll(() => lastRequest(device, 'trans/editTransferItem')).toMatchObject({ quantity: '8', price: '20' })
})

test('a failed batch keeps typed prices and chosen matches', async ({ device }) => {
  const { top } = device
  await device.steer('signIn', 'exporter')
  await device.open('/pages/transfer/synquantity/intsupitemlist')
  await top.getByLabel('商品价格：').first().fill('31.5')
  await button(top, '展示已有').first().click()
  await top.getByRole('checkbox', { name: /卡罗拉（出口）/ }).click()
  // Only the first batch fails with 502. The second pass sends again without touching the prices
  // or the match.
  await device.steer('bend', { api: 'trans/batchIntProduct', status: 502, times: 1 })
  for (let time = 0; time < 2; time++) {
    await button(top, '批量入库').click()
    await agree(device, '确定已经收到货，入库当前选择的所有商品吗')
    if (!time) await expect(device.page.getByText('请求失败502')).toBeVisible()
  }
  await expect(top.getByText('入库完成', { exact: true })).toHaveCount(4)
  // The assertion holds because the loop above has already sent the batch, so there is a last
  // request.
  const { data } = (await lastRequest(device, 'trans/batchIntProduct'))!
  // The first row carries the typed price as a string along with the chosen match. The second was
  // left alone and keeps its numeric price and an `int_id` of 0.
  expect(data.slice(0, 2)).toMatchObject([
    { price: '31.5', int_id: 1, raw_name: '卡罗拉' },
    { price: 33.6, int_id: 0 },
  ])

  await button(top, '清空日期').click()
  await expect(top.getByRole('article')).toHaveCount(6)
})
