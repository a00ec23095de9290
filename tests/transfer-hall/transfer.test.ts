/*
 * Plays transfer orders through the pages: publishing, bargaining, grabbing, delivering,
 * cancelling, editing and publishing again. Each test begins in a fresh market, so order numbers
 * and balances can be written down as fixed values; a second phone from `another` joins that same
 * market and sees what the first one did there. Taps go to the page on top, and results are
 * checked on two sides: what the pages show, and what the server recorded as calls and money. The
 * buyer begins with 2680.50 and the florist with 5200, from which the sums below follow.
 */
import type { Locator } from '@playwright/test'
import { expect, test, type Device } from '../support/device'

const HALL = '/pages/transferorder/index'
/**
 * The name must match whole: "还价" is also part of "删除还价", and "接受" part of "已接受".
 */
const button = (within: Locator, name: string) => within.getByRole('button', { name, exact: true })
/**
 * Looks in the whole page, not only in the page on top. It needs a single open dialog, since a
 * locator that finds two buttons fails.
 */
const yes = ({ page }: Device) => button(page.locator('.van-dialog'), '确定').tap()
const card = ({ top }: Device, text: string) => top.getByRole('article').filter({ hasText: text })
/**
 * Asks the server itself, so a sum that a page still shows from earlier cannot pass for the
 * balance.
 */
const balance = async (device: Device) => (await device.api('user/getUserInfo')).money

/**
 * Taps one key for each character, so "100.1" is five taps, and then the keyboard's own "确定",
 * which hands the price over.
 */
async function typePrice({ top }: Device, keys: string): Promise<void> {
  const keyboard = top.getByRole('group', { name: '数字键盘' })
  for (const key of [...keys, '确定']) await button(keyboard, key).tap()
}

/**
 * The field's text is also the name of the dialog that it opens. The day must be one that the
 * calendar offers, so callers set the clock first.
 */
async function chooseDay({ top }: Device, field: string, day: string): Promise<void> {
  await top.getByText(field).tap()
  await button(top, day).tap()
  await button(top.getByRole('dialog', { name: field }), '确定').tap()
}

test('one florist publishes and prepays, another bargains, delivers and is paid', async ({ device, another }) => {
  test.slow()
  const { top } = device
  // Comes before the page opens, so that the app starts in March 2027 and the days chosen below
  // lie just ahead.
  await device.setClock('2027-03-10T10:00:00+08:00')
  await device.steer('signIn', 'buyer')
  await device.open(`${HALL}?order_type=发单`)
  await top.getByLabel('发布转单').tap()
  await device.page.getByText('直接发布').tap()
  await top.getByLabel('所需花材').fill('11 枝香槟玫瑰 & 满天星')
  await top.getByText('价格', { exact: true }).tap()
  await top.getByRole('radio', { name: '可还价' }).tap()
  await typePrice(device, '100.1')
  await top.getByText('您想寄到哪里？').tap()
  // no position is given
  await device.page.getByRole('button', { name: '取消' }).tap()
  // Unescaped, "#" and "&" would cut a query value short; the address is looked for whole after
  // saving.
  await top.getByLabel('粘贴地址').fill('昆明市五华区翠湖南路8号#2&3 李梅 13912345678')
  await button(top, '识别').tap()
  // Waits for the recognised parts to fill the form; saving earlier could send it half empty.
  await expect(top.getByLabel('收货人')).toHaveValue('李梅')
  await button(top, '保存').tap()
  await expect(top.getByText('五华区 翠湖南路8号#2&3')).toBeVisible()
  await chooseDay(device, '选择送达时间', '3月13日')
  await chooseDay(device, '选择截止时间', '3月12日')
  // Three submits of one form: the pay sheet is closed, then the ways to pay fail to load, then
  // the balance pays. Only the last moves money.
  for (const way of ['取消', undefined, '余额支付']) {
    // Bent for one call only, so the third round gets its ways to pay again.
    if (!way) await device.steer('bend', { api: 'pay/getMoneyPayTypes', status: 500, times: 1 })
    await button(top, '提交').tap()
    await yes(device)
    if (way) await top.getByRole('dialog', { name: '支付转单费用' }).getByText(way).tap()
    // nothing has been paid
    else await expect(device.page.getByText('请求失败500')).toBeVisible()
  }
  // A save that forgot the order's number would leave a second card here.
  await expect(card(device, '香槟玫瑰')).toHaveCount(1)
  // The first save has no number yet; the server names the order 10, and both later saves must
  // carry that.
  await expect
    .poll(async () => (await device.calls('florist/saveFloristTransOrder')).map(({ request }) => request.id))
    .toEqual([undefined, 10, 10])

  const florist = await another('florist')
  await florist.open(HALL)
  await button(card(florist, '香槟玫瑰'), '还价').tap()
  await typePrice(florist, '120.35')
  await expect(button(card(florist, '香槟玫瑰'), '删除还价')).toBeVisible()

  await card(device, '香槟玫瑰').getByText('香槟玫瑰').tap()
  await button(top, '接受').tap()
  await yes(device)
  await top.getByText('余额支付').tap()
  await expect(button(top, '已接受')).toBeVisible()
  // The publisher has prepaid 100.10 and accepts 120.35, so just the 20.25 between them is still
  // to pay.
  await expect.poll(async () => (await device.calls('florist/checkAccept'))[0]?.request.diff_price).toBe('20.25')

  await florist.top.getByRole('tab', { name: '待发货' }).tap()
  await button(card(florist, '香槟玫瑰'), '发货').tap()
  // Listens before the taps that open the chooser; an event that came before the listening would
  // be missed.
  const choosing = florist.page.waitForEvent('filechooser')
  await florist.top.getByText('上传图片').tap()
  await florist.page.getByText('从相册选择', { exact: true }).tap()
  await (await choosing).setFiles('public/static/images/logo.png')
  // The hint goes once the picture is in place, and only then is the upload confirmed.
  await expect(florist.top.getByText('发货需上传成品照片')).toHaveCount(0)
  await button(florist.top, '确认上传').tap()
  await expect(button(card(florist, '香槟玫瑰'), '提醒收货')).toBeVisible()

  // The delivery was made on the other phone, so the order is loaded anew before its receipt is
  // confirmed.
  await device.page.reload()
  await button(top, '确认收货').tap()
  await yes(device)
  await expect(top.getByText('订单已完成')).toBeVisible()
  // 2680.50 − 100.10 − 20.25 = 2560.15 for the publisher, and 5200 + 120.35 = 5320.35 for the
  // florist.
  expect([await balance(device), await balance(florist)]).toEqual([2560.15, 5320.35])
})

test('an order that was grabbed is told of, though the reply was lost', async ({ device }) => {
  await device.steer('signIn', 'florist')
  await device.open(HALL)
  // Without a limit on times, unlike `loseReply`: a repeated grab would lose its reply as well,
  // while the server still carries out each one.
  await device.page.route(/saveFloristRobItem/, async (route) => {
    await route.fetch()
    await route.abort()
  })
  await button(card(device, '求婚花束'), '抢单').tap()
  await yes(device)
  await expect(device.top.getByText('您已成功抢单')).toBeVisible()
  // no word of a failure lies over it
  await expect(device.page.getByText('请求失败')).toBeHidden({ timeout: 1500 })
  await button(device.top, '我知道了').tap()
  // The card offers to cancel, which shows that the hall knows the order as grabbed.
  await expect(button(card(device, '求婚花束'), '取消')).toBeVisible()
})

test('a grabbed order ends in a cancellation that the publisher agrees to, and the money goes back', async ({ device, another }) => {
  const { top } = device
  await device.steer('signIn', 'florist')
  await device.open(HALL)
  await button(card(device, '求婚花束'), '抢单').tap()
  await yes(device)
  await button(top, '我知道了').tap()
  await button(card(device, '求婚花束'), '取消').tap()
  await top.getByRole('button', { name: /取消原因/ }).tap()
  await top.getByRole('radio', { name: '没有货了' }).tap()
  await button(top, '关闭').tap()
  // The chosen reason and this one reach the publisher joined by a comma, as checked below.
  await top.getByLabel('其他原因').fill('车坏了')
  await button(top, '提交').tap()
  await expect(card(device, '求婚花束')).toContainText('取消中')

  const publisher = await another('buyer')
  await publisher.open('/pages/transferorder/orderDetail?order_type=发单&id=6')
  await expect(publisher.top.getByText('买家因为“没有货了,车坏了”申请了撤销订单')).toBeVisible()
  await button(publisher.top, '同意取消').tap()
  await yes(publisher)
  await expect(button(publisher.top, '重新发布')).toBeVisible()
  // The prepaid 200 returns to the publisher, 2680.50 + 200 = 2880.50; the florist's 5200 was
  // never touched.
  expect([await balance(publisher), await balance(device)]).toEqual([2880.5, 5200])
})

test('an edit pays only the difference, and after a closed pay sheet saves the order that the first save named', async ({ device }) => {
  const { top } = device
  await device.steer('signIn', 'buyer')
  await device.open('/pages/transferorder/release?id=6')
  await top.getByText('￥200.00').tap()
  // Two deletions turn "200.00" into "200.", so that the 5 typed next makes it 200.50.
  for (let key = 0; key < 2; key++) await button(top.getByRole('group', { name: '数字键盘' }), '删除').tap()
  await typePrice(device, '5')
  for (const way of ['取消', '余额支付']) {
    await button(top, '提交').tap()
    await yes(device)
    // Waits for the second question, so that the next tap answers this one and not the dialog
    // before it.
    await expect(device.page.getByText('您需要支付差价')).toBeVisible()
    await yes(device)
    await top.getByRole('dialog', { name: '支付转单费用' }).getByText(way).tap()
  }
  await expect(card(device, '求婚花束')).toContainText('200.50')
  // The text '6' comes from the page's address, the number 6 from the reply to the first save.
  await expect.poll(async () => (await device.calls('florist/saveFloristTransOrder')).map(({ request }) => request.id)).toEqual(['6', 6])
  // Only the difference leaves the account: 2680.50 − 0.50 = 2680.
  await expect.poll(() => balance(device)).toBe(2680)
})

test('the order that is written after a paid one is a new one', async ({ device }) => {
  const { top, page } = device
  await device.setClock('2027-03-10T10:00:00+08:00')
  await device.steer('signIn', 'buyer')
  await device.open('/pages/transferorder/release?id=9&repub=1')
  // Submitting waits until the old order's price stands in the form.
  await top.getByText('￥99').waitFor()
  await button(top, '提交').tap()
  await yes(device)
  await button(top, '余额支付').tap()
  await expect(page).toHaveURL(/transferorder\/index/)
  await page.goBack()
  // Going back must reach the form without `id` and `repub`; with them it would be filled from
  // order 9 again.
  await expect(page).toHaveURL(/release$/)
  await expect(top.getByLabel('所需花材')).toHaveValue('')

  await top.getByLabel('所需花材').fill('向日葵 9 枝')
  await top.getByText('价格', { exact: true }).tap()
  await typePrice(device, '50')
  await top.getByText('您想寄到哪里？').tap()
  await page.getByRole('button', { name: '取消' }).tap()
  await top.getByLabel('粘贴地址').fill('昆明市五华区翠湖南路8号 李梅 13912345678')
  await button(top, '识别').tap()
  await expect(top.getByLabel('收货人')).toHaveValue('李梅')
  await button(top, '保存').tap()
  await chooseDay(device, '选择送达时间', '3月13日')
  await chooseDay(device, '选择截止时间', '3月12日')
  await button(top, '提交').tap()
  await yes(device)
  await expect(top.getByRole('dialog', { name: '支付转单费用' })).toContainText('￥50.00')
  // The second save has no number, so the server makes a new order instead of writing over the
  // paid one.
  await expect
    .poll(async () => (await device.calls('florist/saveFloristTransOrder')).map(({ request }) => request.id))
    .toEqual(['9', undefined])
})

test('an order whose pay sheet was closed is saved again as itself, whatever the server calls an unpaid one', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'buyer')
  await device.open('/pages/transferorder/release?id=9&repub=1')
  await top.getByText('￥99').waitFor()
  // Set up after the form has loaded, so just later readings of the order see status 5; all else
  // stays as the server answered.
  await page.route('**/florist/getFloristTransOrderDetail', async (route) => {
    const response = await route.fetch()
    const { data, ...reply } = await response.json()
    await route.fulfill({ response, json: { ...reply, data: { ...data, status: 5 } } })
  })
  for (const way of ['取消', '余额支付']) {
    await button(top, '提交').tap()
    await yes(device)
    await top.getByRole('dialog', { name: '支付转单费用' }).getByText(way).tap()
  }
  await expect(page).toHaveURL(/transferorder\/index/)
  const saves = await device.calls('florist/saveFloristTransOrder')
  // Any number will do for the second save, but a missing one, which would mean another order,
  // fails.
  expect(saves.map(({ request }) => request.id)).toEqual(['9', expect.any(Number)])
})

test('without a position the hall asks for one, and lists from where it stands', async ({ device }) => {
  await device.steer('signIn', 'florist')
  // With no area on the account and no address from the lookup, nothing tells the hall where it
  // is.
  await device.steer('user', { area: {} })
  await device.steer('bend', { api: 'main/getLocationAddressText', reply: { code: 0, data: {} } })
  await device.open(HALL)
  // Finds the dialog by its question, so each answer waits until that question is really asked.
  const answer = (question: string, word: string) => button(device.page.getByRole('dialog').filter({ hasText: question }), word).tap()
  await answer('获取位置权限', '取消')
  await answer('您需要手动选择您当前的位置', '确定')
  await answer('获取位置权限', '取消')
  await expect(card(device, '开业花篮')).toContainText('直线距离')
  // The lists must be equally long, so a request sent earlier without a position would fail this;
  // other fields of the request are left open.
  await expect
    .poll(async () => (await device.calls('florist/getRobTransOrder')).map(({ request }) => request))
    .toMatchObject([{ user_longitude: 104.0657, user_latitude: 30.6595 }])
})
