/*
 * Drives the buyer's past orders in a browser: the list with its tabs and search, and what can be
 * done to an unfolded order, such as receiving, cancelling, claiming, tracking or buying again.
 * Tests sign in and open the list, act on it through roles and labels, then compare what is
 * displayed with the requests that device.calls reports. Where a failure or an odd record is
 * needed, device.steer('bend', ...) replaces the reply of one api, and it has to be set before the
 * step that sends the request. Tests on one unfolded order start from unfold, whose locator keeps
 * to that order while its state changes.
 */
import type { Locator } from '@playwright/test'
import { answered } from '../support/answers'
import { expect, test, type Device } from '../support/device'
import { pull } from '../support/taps'

const LIST = '/pages/me/order/biglist'

/** A past order in that state, unfolded. */
async function unfold(device: Device, state: '待发货' | '待收货'): Promise<Locator> {
  await device.steer('signIn', 'buyer')
  await device.open(LIST)
  // The place in the list stands for the state: the order waiting to be sent comes first, the one
  // on its way second, as in PLACES of sample-orders. A change in the order of the sample data
  // breaks this line first.
  const card = device.top.getByRole('article').nth(state === '待发货' ? 0 : 1)
  // Read before anything is done to the order, since the number is the one thing that still
  // identifies it after its place or state has changed.
  const number = (await card.getByLabel('复制订单号').innerText()).trim()
  await card.getByLabel('展开订单').click()
  // another state must not make it another order
  const same = device.top.getByRole('article').filter({ hasText: number })
  // The total comes with the unfolded details. Callers count buttons in the card right away, and
  // count() does not wait, so the wait belongs here.
  await expect(same.getByText('花款合计：')).toBeVisible()
  return same
}

/**
 * Confirms the question that is open. It looks in the whole page, not in the card, and exact keeps
 * out buttons whose name only contains these characters.
 */
const yes = (device: Device) => device.page.getByRole('button', { name: '确定', exact: true }).click()
/**
 * The request bodies of all order actions so far, oldest first; an empty array proves that nothing
 * was sent.
 */
const actions = async (device: Device) => (await device.calls('user/doOrdersAction')).map(({ request }) => request)

test('opens with the last month, once; tabs and the search ask anew', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open(`${LIST}?bigtype=`)
  const { top } = device
  await expect(top.getByRole('article').first()).toBeVisible()
  // A function, so that each round of a poll reads the calls anew.
  const calls = () => device.calls('user/getBigorderList')
  await expect
    .poll(async () => (await calls()).map(({ request }) => [request.page, request.size, request.status, request.enddate]))
    .toEqual([[1, 9, 'all', '']])

  await top.getByRole('tab', { name: '已完成' }).click()
  await expect(top.getByText('待发货', { exact: true })).toHaveCount(1)
  const search = top.getByPlaceholder('请输入大订单号')
  await search.fill('B0000')
  await search.press('Enter')
  await expect(top.getByText('没有数据!')).toBeVisible()
  await search.fill('')
  await search.press('Enter')
  await expect(top.getByRole('article').first()).toBeVisible()
  // Only first pages are compared, because scrolling may ask for further ones at any time. Each
  // row is status and keyword: the search keeps the status of the tab, and emptying it asks again
  // instead of showing an old result. A second request at the opening would appear here as another
  // row with 'all'.
  await expect
    .poll(async () => (await calls()).filter(({ request }) => request.page === 1).map(({ request }) => [request.status, request.keyword]))
    .toEqual([
      ['all', ''],
      ['finished', ''],
      ['finished', 'B0000'],
      ['finished', ''],
    ])
})

test('a receipt is asked about, and shown only once the server has confirmed it', async ({ device }) => {
  const card = await unfold(device, '待收货')
  // Without exact this would also match 全部确认收货, which contains the same characters, and the counts
  // below would be off.
  const receive = card.getByRole('button', { name: '确认收货', exact: true })
  await expect(receive.first()).toBeVisible()
  const due = await receive.count()
  await receive.first().click()
  await device.page.getByRole('button', { name: '取消', exact: true }).click()
  // Declining the question leaves the server untouched.
  expect(await actions(device)).toEqual([])

  // Fails the next action only: the first yes meets this error, the second one reaches the server.
  await device.steer('bend', { api: 'user/doOrdersAction', reply: { code: 1, msg: '服务器忙' }, times: 1 })
  await receive.first().click()
  await yes(device)
  await expect(device.page.getByText('服务器忙')).toBeVisible()
  // After the refusal every button is still there. Had the page marked the goods as received
  // before the reply, one would be gone.
  await expect(receive).toHaveCount(due)

  await receive.first().click()
  await yes(device)
  // One button fewer and no more: with three at the start, two remain, so the receipt went to one
  // sub-order and not to the whole order.
  await expect(receive).toHaveCount(due - 1)
  await expect(card.getByRole('button', { name: '合并评价' })).toHaveCount(1)
  // The latest action is looked at, whatever was sent before it. The pattern allows a single id
  // with its closing comma, such as "12,", while "12,13," would fail.
  await expect
    .poll(async () => (await actions(device)).at(-1))
    .toMatchObject({ ids: expect.stringMatching(/^\d+,$/), issup: false, action: 'receive' })
})

// Receiving an order shortens the list on the server while the page still shows it. With nine to a
// page, the first page holds the sent order and B90 to B97. Once that order is gone, the server's
// second page starts at its tenth entry, B99, so merely asking for page 2 would skip B98.
test('after an order was received none is missing further down', async ({ device }) => {
  const { page, top } = device
  await device.steer('signIn', 'buyer')
  const [sent] = (await device.api('user/getBigorderList', { status: 'unreceive' })).items
  // Ten copies of a real record with ids and numbers of their own, B90 to B99; with the sent order
  // that makes eleven, enough for a second page of two.
  const others = Array.from({ length: 10 }, (_, at) => ({ ...sent, id: 9000 + at, bigordernum: `B9${at}` }))
  await page.route('**/user/getBigorderList', async (route) => {
    const { page: at, size } = route.request().postDataJSON()
    // The recorded action is the switch: from the first receipt on, the server's list no longer
    // has the sent order.
    const all = (await actions(device)).length ? others : [sent, ...others]
    await route.fulfill({ json: { code: 0, data: { items: all.slice((at - 1) * size, at * size), total: all.length } } })
  })
  await device.open(LIST)
  await top.getByRole('tab', { name: '待收货' }).click()
  await top.getByLabel('展开订单').first().click()
  await top.getByRole('button', { name: '确认收货', exact: true }).first().click()
  await yes(device)
  // The list must have become shorter before the next page is asked for, or the case under test
  // does not arise.
  await expect.poll(() => actions(device)).toHaveLength(1)
  // Brings the end of the list into sight, which makes it load further.
  await top.getByRole('status').last().scrollIntoViewIfNeeded()
  // With an array, toHaveText checks number and order too, so a missing order fails as well as one
  // shown twice. The received order keeps its place at the top.
  await expect(top.getByLabel('复制订单号')).toHaveText([sent, ...others].map(({ bigordernum }) => bigordernum))
})

test('orders of another tab do not stand under one that could not be loaded', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open(LIST)
  await expect(device.top.getByRole('article').first()).toBeVisible()
  // Set only after the first list is visible, so that the single failure meets the request of the
  // tab and not that of the opening.
  await device.steer('bend', { api: 'user/getBigorderList', status: 502, times: 1 })
  await device.top.getByRole('tab', { name: '已完成' }).click()
  await expect(device.top.getByRole('button', { name: '重新加载' })).toBeVisible()
  await expect(device.top.getByRole('article')).toHaveCount(0)
})

test('everything is received only after a yes', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  const orders = [{ id: 2, status: 10, items: [] }]
  // Bent without a limit, so the details stay as given here however often the page asks for them:
  // delivered, with one sub-order that has no lines.
  await device.steer('bend', { api: 'user/getBigorderDetail', reply: { code: 0, data: { status: 10, xdelivered: true, orders } } })
  await device.open(LIST)
  await device.top.getByLabel('展开订单').first().click()
  const receiveAll = device.top.getByRole('button', { name: '全部确认收货' })
  await receiveAll.click()
  await device.page.getByRole('button', { name: '取消', exact: true }).click()
  // The call is looked up after the refusal and before the second tap; the poll at the end then
  // proves exactly one.
  expect(await device.calls('user/doBigorderReceive')).toEqual([])
  await receiveAll.click()
  await yes(device)
  await expect.poll(() => device.calls('user/doBigorderReceive')).toHaveLength(1)
})

test('a cancelled sub-order tells why, and cannot be cancelled again', async ({ device }) => {
  const card = await unfold(device, '待发货')
  const cancel = card.getByRole('button', { name: '取消订单' })
  await expect(cancel.first()).toBeVisible()
  const due = await cancel.count()
  await cancel.first().click()
  await yes(device)
  await expect(card.getByText('买家取消，货款已退回余额')).toBeVisible()
  // The cancelled sub-order has lost its button while the others keep theirs, hence one less than
  // before and not zero.
  await expect(cancel).toHaveCount(due - 1)
})

test('a claim begins with its rules; leaving them sends nothing', async ({ device }) => {
  const card = await unfold(device, '待收货')
  const { page } = device
  const claim = card.getByRole('button', { name: '售后', exact: true }).first()
  await claim.click()
  await expect(page.getByText('售后要求提示')).toBeVisible()
  await page.getByRole('button', { name: '取消', exact: true }).click()
  await expect(page.getByText('售后要求提示')).toBeHidden()
  expect(await actions(device)).toEqual([])
  await claim.click()
  await page.getByRole('button', { name: '我已了解' }).click()
  // The claim page needs the sub-order, its line and the kind of claim in the address; the tap on
  // the rules leads there.
  await expect(page).toHaveURL(/order\/aftersales\?id=\d+&itemid=\d+&aftersalestype=1/)
  // An array in toMatchObject must match in length, so this also says that one action was sent in
  // all. Its itemid has to be a number; the digits as a string would fail.
  await expect.poll(() => actions(device)).toMatchObject([{ action: 'aftersales', itemid: expect.any(Number) }])
})

test('the way of a parcel is asked for once, and renewed unseen with its list', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open(LIST)
  const way = device.top.getByRole('button', { name: '获取物流动态' }).first()
  // An empty answer, given once. The text it leads to must survive folding and unfolding without a
  // second request.
  await device.steer('bend', { api: 'user/getLogisticsData', reply: { code: 0, data: {} }, times: 1 })
  await way.click()
  await expect(device.top.getByText('暂无物流信息')).toBeVisible()
  await way.click()
  await expect(device.top.getByText('暂无物流信息')).toBeHidden()
  await way.click()
  await expect(device.top.getByText('暂无物流信息')).toBeVisible()
  // Three taps show, hide and show again, yet there is one call: the answer is kept.
  await expect.poll(() => device.calls('user/getLogisticsData')).toHaveLength(1)
  await device.steer('bend', { api: 'user/getLogisticsData', status: 500 })
  await answered(device, 'user/getLogisticsData', () => pull(device))
  // isVisible answers at once. toBeHidden would wait for a message to go away and so pass even if
  // one had appeared. This makes sense only after the failed reply has come, which is why the pull
  // is wrapped in answered.
  expect(await device.page.getByText('请求失败').isVisible()).toBe(false)
  await expect(device.top.getByText('暂无物流信息')).toBeVisible()
})

test('goods of an order are bought again', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open(LIST)
  const { page } = device
  await device.top.getByRole('article').first().getByRole('button', { name: '再来一单' }).click()
  const sheet = page.getByRole('dialog', { name: '再来一单' })
  await sheet.getByRole('button', { name: '立即下单' }).click()
  await expect(page.getByText('请选择商品')).toBeVisible()
  // Ordering with nothing chosen is stopped in the page; no goods are sent.
  expect(await device.calls('user/addShopCarts')).toEqual([])
  // The message has to be gone before the sheet is used further.
  await expect(page.getByText('请选择商品')).toBeHidden()
  await sheet.getByLabel('增加').first().click()
  await expect(sheet.getByText('共1个品种')).toBeVisible()
  await sheet.getByRole('button', { name: '添加到采购单' }).click()
  await expect(page.getByText('添加成功')).toBeVisible()
  await expect(page.getByText('添加成功')).toBeHidden()
  await sheet.getByRole('button', { name: '立即下单' }).click()
  // Either confirmation page will do, but cids must be one number: two rows, as in "12,13", would
  // not match.
  await expect(page).toHaveURL(/mall\/confirmcart(hour)?\?cids=\d+&whid=\d+/)
})

test('a quantity that is still being typed is summed and sent', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open(LIST)
  await device.top.getByRole('article').first().getByRole('button', { name: '再来一单' }).click()
  const sheet = device.page.getByRole('dialog', { name: '再来一单' })
  await sheet.getByRole('textbox').first().fill('23')
  await expect(sheet.getByText('共1个品种，23扎')).toBeVisible()
  // Sends the click event alone. A real click would first take the focus from the text field, and
  // the quantity would no longer be one that is still being typed.
  await sheet.getByRole('button', { name: '添加到采购单' }).dispatchEvent('click')
  // The goods travel as a JSON string, so the quantity is looked for as text. Until the call has
  // been made the value is undefined and the poll goes on.
  await expect.poll(async () => (await device.calls('user/addShopCarts'))[0]?.request.itemsjson).toContain('"quantity":23')
})

test('a tap on the date of an order unfolds it, also just above its number', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open(LIST)
  const card = device.top.getByRole('article').first()
  const date = card.locator('header b')
  const { height } = (await date.boundingBox())!
  // One pixel above the lower edge: with a height of 24 the tap lands at 23, still on the date but
  // as near as possible to the number.
  await date.tap({ position: { x: 20, y: height - 1 } })
  await expect(card.getByLabel('收起订单')).toBeVisible()
})

test('a marked row is still marked after folding', async ({ device }) => {
  const card = await unfold(device, '待发货')
  await card.getByRole('row').nth(1).click()
  await card.getByLabel('收起订单').click()
  await card.getByLabel('展开订单').click()
  // The mark is visible only as a class, and the pattern lets other classes stand beside it.
  await expect(card.getByRole('row').nth(1)).toHaveClass(/bg-brand-light/)
})

test('a withdrawn claim leaves the list', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open(LIST)
  await device.top.getByRole('tab', { name: '售后' }).click()
  await device.top.getByRole('button', { name: '取消售后' }).click()
  await yes(device)
  await expect(device.page.getByText('取消成功')).toBeVisible()
  // The buyer has a single claim, so withdrawing it empties the tab.
  await expect(device.top.getByText('没有数据!')).toBeVisible()
})

test('a line of an order has its own figures; its variety is blocked and unblocked', async ({ device }) => {
  const card = await unfold(device, '待收货')
  await card.getByRole('button', { name: '详情', exact: true }).first().click()
  const { top, page } = device
  await expect(page).toHaveURL(/order\/detail\?id=\d+&itemid=\d+/)
  await expect(top.getByText('品种：1')).toBeVisible()
  // Blocks and then unblocks, so the second round starts from the button the first one ended with,
  // and the variety is left as it was found. Names are matched exactly because 屏蔽 is part of 取消屏蔽.
  for (const [tag, said, next] of [
    ['屏蔽', '屏蔽成功', '取消屏蔽'],
    ['取消屏蔽', '取消屏蔽成功', '屏蔽'],
  ] as const) {
    await top.getByRole('button', { name: tag, exact: true }).click()
    await yes(device)
    await expect(page.getByText(said, { exact: true })).toBeVisible()
    await expect(top.getByRole('button', { name: next, exact: true })).toBeVisible()
    // Waits until the message is gone, so that it does not linger into the next round.
    await expect(page.getByText(said, { exact: true })).toBeHidden()
  }
})

test('records that lack almost everything are shown with what they have', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  // No address, date or sub-orders: the list and the details both build on this record.
  const bare = { id: 1, bigordernum: 'B1', status: 0 }
  await device.steer('bend', {
    api: 'user/getBigorderList',
    reply: {
      code: 0,
      data: { items: [bare, null, { id: 2, addr: null, date: null, logisticsv2: {} }], start: 0, total: 2, addresses: null },
    },
  })
  // Gaps at each level: a null sub-order, one without lines, and a line without attributes. The
  // total must still appear.
  const detail = {
    ...bare,
    orders: [null, { id: 3, items: null }, { id: 4, items: [{ id: 5, attribute: null }] }],
    orderstat: null,
    zuvdelivery: null,
  }
  await device.steer('bend', { api: 'user/getBigorderDetail', reply: { code: 0, data: detail } })
  await device.open(LIST)
  await device.top.getByLabel('展开订单').first().click()
  await expect(device.top.getByText('花款合计：')).toBeVisible()
  // The page of one sub-order gets the same treatment: it names a claim, but has empty objects for
  // comment and invoice and null for its lines.
  await device.steer('bend', {
    api: 'user/getOrderDetail',
    reply: { code: 0, data: { id: 3, aftersales_id: 1, comment: {}, invoice: {}, items: null } },
  })
  await device.open('/pages/me/order/detail?id=3')
  await expect(device.top.getByText('售后信息')).toBeVisible()
})
