/*
 * Tests payments whose money comes late, unseen or after a reply was lost. Most begin a payment,
 * then leave the sheet, reload the page or break a call, and let the money arrive with
 * device.steer('confirmPay'). They check that the buyer is told, that the page catches up, and
 * that nothing is paid twice. The count of pay/payRequest calls tells whether a begun order was
 * taken up again or a new one made.
 */
import { expect, test, type Device } from '../support/device'
import { payAtBank, payUnheard } from './bank'
import { begin, named, START } from './purchases'

const button = ({ page }: Device, name: string) => page.getByRole('button', { name, exact: true })
const results = ({ top }: Device) => top.getByLabel('结果')
/**
 * How many payments were ordered: one after two attempts means the second went on with the first.
 */
const orders = async (device: Device) => (await device.calls('pay/payRequest')).length
const DEMO = '/pages/utils/test?show=pay'

/**
 * Leaves a transfer open: the note with the instructions must be visible before the sheet is
 * closed, as only then has the payment really begun.
 */
async function beginTransfer(device: Device, request: string): Promise<void> {
  await button(device, request).tap()
  await button(device, '线下转账').tap()
  await expect(device.top.getByText(/请转账并备注/)).toBeVisible()
  await button(device, '取消').tap()
}

test.beforeEach(({ device }) => device.steer('signIn', 'buyer'))

test("yesterday's transfer is told, and does not pay today's equal top-up", async ({ device }) => {
  const { page } = device
  // A fixed time makes the date in the message predictable. The pattern below leaves the hour open
  // and allows minutes 30 to 39, so a slow start does no harm.
  await device.setClock('2026-03-02T09:30:00+08:00')
  await device.open(DEMO)
  await beginTransfer(device, '充值')
  await device.steer('confirmPay')
  // A whole day passes in the page, so the money is told on the day after the transfer was begun.
  await page.clock.fastForward('24:00:00')
  await expect(page.getByText(/2026-03-02 \d\d:3\d.*￥100\.00.*已经支付成功/)).toBeVisible()
  await button(device, '知道了').tap()
  await button(device, '充值').tap()
  await button(device, '线下转账').tap()
  await expect(device.top.getByText(/请转账并备注/)).toBeVisible()
  // Still the result of the sheet that was closed. Had yesterday's money paid today's top-up, a
  // new result would stand here.
  await expect(results(device)).toHaveText('充值: null')
  expect(await orders(device)).toBe(2)
})

for (const failures of [1, 9]) {
  test(`a paid transfer is found after a reload at which the user fails to load ${failures} times`, async ({ device }) => {
    await device.open(DEMO)
    await beginTransfer(device, '订单')
    // Set before the reload, so that the failures meet the new page while it finds out who is
    // signed in.
    await device.steer('bend', { api: 'user/getUserInfo', status: 502, times: failures })
    await device.page.reload()
    await button(device, '订单').tap()
    await expect(button(device, '余额支付')).toBeVisible()
    // money that had come before would be told by the page itself
    await device.steer('confirmPay')
    await button(device, '余额支付').tap()
    // The buyer says that this is the same purchase; the money already there then settles it.
    await button(device, '就是这笔').tap()
    await expect(results(device)).toHaveText('订单: 已支付')
    // The wallet was tapped, but no second order was made for it.
    expect(await orders(device)).toBe(1)
  })
}

for (const isPaid of [true, false]) {
  test(`after the wallet's reply was lost, the next tap pays the same order: ${isPaid ? 'the server had paid it' : 'it had not'}`, async ({
    device,
  }) => {
    await device.open(DEMO)
    await device.page.route(
      '**/pay/readyPay',
      async (route) => {
        // The request reaches the server, which takes the money, but its answer is thrown away. In
        // the other case the server never hears of it. The page gets the same 504 both times and
        // cannot tell them apart.
        if (isPaid) await route.fetch()
        await route.fulfill({ status: 504 })
      },
      { times: 1 },
    )
    // Asking for the result gives no answer either, so the page cannot settle the matter by itself
    // and the second tap has to.
    await device.steer('bend', { api: 'pay/checkPayResult', reply: { code: 0, data: {} } })
    await button(device, '订单').tap()
    await button(device, '余额支付').tap()
    await expect(device.top.getByText(/不会重复扣款/)).toBeVisible()
    await button(device, '余额支付').tap()
    await expect(results(device)).toHaveText('订单: 已支付')
    expect(await orders(device)).toBe(1)
    // The same balance is expected whether the money was taken at the first tap or at the second,
    // which shows that it was taken once.
    expect((await device.api('pay/getMoneyPayTypes', { payfor: 'demo', money: '1' })).money).toBe('2352.00')
  })
}

test('while the server cannot be asked the sheet says so, and closes at any time', async ({ device }) => {
  const { page, top } = device
  await device.open(DEMO)
  await button(device, '订单').tap()
  await button(device, '线下转账').tap()
  await expect(top.getByText(/请转账并备注/)).toBeVisible()
  // Cuts off just this one question; the rest of the server stays within reach.
  await page.route('**/pay/checkPayResult', (route) => route.abort())
  await expect(top.getByText('暂时查不到付款结果，会自动重试')).toBeVisible({ timeout: 12_000 })
  // The trouble is told inside the sheet, and repeated attempts must not each raise a message.
  await expect(page.locator('.van-toast:visible')).toHaveCount(0)
  await button(device, '取消').tap()
  await expect(results(device)).toHaveText('订单: null')
})

test('paid at the bank, the tab loaded anew there: the page where it began tells, and leads to the order', async ({ device }) => {
  const { page, top } = device
  const order = named('a market order')
  await begin(device, order)
  await button(device, '网银支付').tap()
  await payAtBank(device)
  // The reload throws away whatever the page held in memory, so what is told afterwards has to
  // come from what outlived it.
  await page.reload()
  await top.getByLabel('关闭').tap()
  await expect(page.getByText(/￥[\d.]+ 的网银支付已经支付成功/)).toBeVisible()
  await button(device, '查看订单').tap()
  await expect(page).toHaveURL(order.ends)
  expect(await orders(device)).toBe(1)
})

test('paid for another at the bank, the tab loaded anew there: the payer reads that it is paid, not that something failed', async ({
  device,
}) => {
  const { page, top } = device
  await begin(device, named("another's order"))
  await button(device, '网银支付').tap()
  await payAtBank(device)
  await page.reload()
  await top.getByLabel('关闭').tap()
  await button(device, '知道了').tap()
  // The link is settled, so the payer must be told so in plain words, not with a general error.
  await expect(top.getByRole('alert')).toContainText('已经有人付过了')
})

for (const [name, offer] of [
  ['supplies in the order list', '支付'],
  ['a locked post', '支付解锁￥9.9'],
] as const) {
  test(`money that comes while its page is looked at is told, and seen in what the page shows: ${name}`, async ({ device }) => {
    const { page, top } = device
    await begin(device, named(name))
    await button(device, '线下转账').tap()
    await expect(top.getByText(/请转账并备注/)).toBeVisible()
    // After the reload no sheet is open, and the offer to pay is back until the money comes.
    await page.reload()
    await expect(button(device, offer).first()).toBeVisible()
    await device.steer('confirmPay')
    await expect(page.getByText(/线下转账已经支付成功/)).toBeVisible({ timeout: 15_000 })
    // The offer goes without the page being opened again: the page has fetched its state anew.
    await expect(button(device, offer)).toHaveCount(0)
    await button(device, '知道了').tap()
  })
}

for (const name of ['a collective product', 'a points order', 'VIP by invitation', 'a transfer order']) {
  test(`money that comes late closes the page that was for it alone: ${name}`, async ({ device }) => {
    await begin(device, named(name))
    await button(device, '线下转账').tap()
    await expect(device.top.getByText(/请转账并备注/)).toBeVisible()
    await button(device, '取消').tap()
    // who merely touches the page loses nothing
    await device.title.tap()
    await device.steer('confirmPay')
    await button(device, '知道了').tap({ timeout: 15_000 })
    // The page that served only this payment has closed, and the start is in sight again.
    await expect(device.page).toHaveURL(new RegExp(`${START}$`))
  })
}

for (const isNewForm of [true, false]) {
  test(`money that comes late leaves the next order that is written: ${isNewForm ? 'a new form' : 'the same'}`, async ({ device }) => {
    const { page, top } = device
    const transfer = named('a transfer order')
    // Counts the transfer orders still waiting. One request brings at most 50, so the comparison
    // below holds while there are fewer.
    const published = async () => (await device.api('florist/getSendTransOrder', { status: 'waitting', size: 50 })).items.length
    await begin(device, transfer)
    await button(device, '线下转账').tap()
    await expect(top.getByText(/请转账并备注/)).toBeVisible()
    await button(device, '取消').tap()
    // Either a fresh form is opened or the old one is kept and rewritten; the late money belongs
    // to the first order in both cases.
    if (isNewForm) {
      await page.goBack()
      await device.open(transfer.address as string)
    }
    const flowers = top.getByLabel('所需花材')
    await flowers.fill('红玫瑰 99 枝')
    await device.steer('confirmPay')
    await button(device, '知道了').tap({ timeout: 15_000 })
    // The message about the first order must neither close the form nor empty it.
    await expect(flowers).toHaveValue('红玫瑰 99 枝')
    // Counted only now, when the first order has been paid, so that the one more at the end can
    // only be the second.
    const before = await published()
    await transfer.ask!(device)
    await button(device, '余额支付').tap()
    await expect(page).toHaveURL(transfer.ends)
    expect(await published()).toBe(before + 1)
  })
}

test('money that comes while the list of orders is in sight brings the new order into it', async ({ device }) => {
  const { top } = device
  await begin(device, named('a market order'))
  await button(device, '线下转账').tap()
  await expect(top.getByText(/请转账并备注/)).toBeVisible()
  await button(device, '取消').tap()
  await device.open('/pages/me/order/biglist')
  const numbers = top.getByLabel(/^复制订单号/)
  await expect(numbers.first()).toBeVisible()
  const before = await numbers.first().innerText()
  await device.steer('confirmPay')
  await button(device, '知道了').tap({ timeout: 15_000 })
  // The new order takes the first place and pushes the former first to the second, so the list was
  // renewed and not merely extended.
  await expect(numbers.first()).not.toHaveText(before)
  await expect(numbers.nth(1)).toHaveText(before)
})

test('a bank page whose call was lost has taken no money: nobody is asked about it', async ({ device }) => {
  await device.open(DEMO)
  // Lost once and before it reached the server, so no payment can be under way at the bank.
  await device.page.route('**/pay/readyPayFast', (route) => route.abort(), { times: 1 })
  await button(device, '订单').tap()
  await button(device, '网银支付').tap()
  await expect(device.top.getByText('网银支付未完成')).toBeVisible()
  // Pays straight away; a question whether this is the same purchase would keep the result from
  // appearing.
  await button(device, '余额支付').tap()
  await expect(results(device)).toHaveText('订单: 已支付')
})

test('a link that is paid after its sheet was closed is offered for payment no more', async ({ device }) => {
  const { page, top } = device
  await begin(device, named("another's order"))
  await button(device, '网银支付').tap()
  await expect(top.locator('iframe')).toBeVisible()
  // Back leads from the bank's page to the sheet, which is then closed by its own button.
  await page.goBack()
  await button(device, '取消').tap()
  await expect(button(device, '立即支付')).toBeVisible()
  await device.steer('confirmPay')
  await button(device, '知道了').tap({ timeout: 15_000 })
  await expect(top.getByText('代付完成')).toBeVisible()
  await expect(button(device, '立即支付')).toHaveCount(0)
})

test('the same batch once more is another purchase, though the money of the first has come meanwhile', async ({ device }) => {
  const batch = named('a stored batch')
  await begin(device, batch)
  await button(device, '线下转账').tap()
  await expect(device.top.getByText(/请转账并备注/)).toBeVisible()
  await button(device, '取消').tap()
  // The money is there, but the server does not tell until isHeard is called. So the second
  // purchase is asked for while the first still seems unpaid.
  const isHeard = await payUnheard(device)
  await batch.ask!(device)
  // From here the server tells the truth again, with the new sheet already open.
  await isHeard()
  await button(device, '余额支付').tap()
  // The buyer says that it is another purchase, so the money of the first must not settle it and a
  // second order is made.
  await button(device, '另付一笔').tap()
  await expect(device.page).toHaveURL(batch.ends)
  expect(await orders(device)).toBe(2)
})

test('a pay link that names the wallet waits for a tap', async ({ device }) => {
  const { page, top } = device
  await page.route('**/pay/getDelay', async (route) => {
    // Takes the server's real reply and changes only the way to pay, so that amount and order stay
    // genuine.
    const reply = await (await route.fetch()).json()
    await route.fulfill({ json: { ...reply, data: { ...reply.data, paytype: { id: 0, key: 'balance', name: '余额支付' } } } })
  })
  // The data is encoded three times: percent signs first, because btoa takes only Latin-1
  // characters, then base64, and percent signs again, because base64 may contain +, / and =, which
  // mean something else in an address.
  await device.open(`/pages/utils/tool?action=pay&data=${encodeURIComponent(btoa(encodeURIComponent('{"key":"sample"}')))}`)
  await expect(top.getByText('￥36.50')).toBeVisible()
  // A trial waits until the button could be tapped but does not tap it. The page is then ready,
  // and the empty list of calls shows that it did not pay by itself.
  await button(device, '发起支付...').tap({ trial: true })
  expect(await device.calls('pay/readyPay')).toEqual([])
  await button(device, '发起支付...').tap()
  await expect(button(device, '支付完成')).toBeVisible()
})
