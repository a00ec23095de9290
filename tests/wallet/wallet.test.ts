/*
 * Plays a customer's dealings with money: recharge, withdrawal, deposit, refund, bank cards and
 * rebates. Most tests sign in through device.steer, work the page by its visible labels, and then
 * check what the page shows or, by device.calls, which requests have gone out. The balances are
 * absolute sums, so each follows from the starting balance and the steps before it; a changed
 * amount has to be carried through to the end of its test.
 */
import { addMoney } from '../../src/services/format/money'
import { pastOrder } from '../orders/sample-orders'
import { expect, test, type Device } from '../support/device'

const button = ({ top }: Device, name: string) => top.getByRole('button', { name, exact: true })
const sheet = ({ top }: Device, name: string) => top.getByRole('dialog', { name, exact: true })
/**
 * With no call made yet this gives undefined instead of throwing, so a poll around it simply tries
 * again.
 */
const lastRequest = async (device: Device, api: string) => (await device.calls(api)).at(-1)?.request

test('a recharge, a withdrawal and a deposit are rows of the ledger, and the rows add up to the balance', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'buyer')
  // The clock has to be replaced before the wallet opens, so that the timers started there can be
  // moved by hand below.
  await page.clock.install()
  await device.open('/pages/me/wallet')
  await button(device, '充值 / 提现').tap()
  await button(device, '充值').tap()
  // Confirming with no amount chosen brings only the message; the same sheet is then used for the
  // 200.
  await sheet(device, '充值').getByText('确定').tap()
  await expect(page.getByText('您还没有输入金额！')).toBeVisible()
  await top.getByText('￥200.00元').tap()
  await sheet(device, '充值').getByText('确定').tap()
  await top.getByText('线下转账').tap()
  await expect(top.getByText(/请转账并备注/)).toBeVisible()
  await device.steer('confirmPay')
  // Five seconds pass at once, which fires the timers due by then, so the test need not wait for
  // the page to notice the payment.
  await page.clock.fastForward(5000)
  // 2680.50 + 200 = 2880.50, written here without the last zero and on the wallet page with it.
  // The exact match tells the two forms apart.
  await expect(top.getByText('2880.5', { exact: true })).toBeVisible()
  await page.goBack()
  await expect(top.getByText('2880.50', { exact: true })).toBeVisible()
  await button(device, '充值 / 提现').tap()

  await button(device, '提现').tap()
  await top.getByText('未选择').tap()
  await button(device, '确认').tap()
  // Three decimals are rounded to cents: 80.456 is sent as 80.46, and 2880.50 - 80.46 leaves the
  // 2800.04 checked below.
  await top.getByLabel('提现金额').fill('80.456')
  // Two quick taps must make one withdrawal: the page counts one application, and the list of
  // requests has a single entry.
  await sheet(device, '提现').getByText('确定').dblclick()
  await expect(top.getByText('您有1个提现申请处理中：')).toBeVisible()
  await expect
    .poll(async () => (await device.calls('user/drawMoney')).map(({ request }) => [request.money, request.bankname]))
    .toEqual([['80.46', '招商银行']])
  await expect(top.getByText('2800.04', { exact: true })).toBeVisible()

  // The order comes in the address as JSON, encoded because quotes and braces cannot stand there
  // as they are. Its price of 200 takes the balance from 2800.04 to 2600.04.
  await device.open(`/pages/me/deposit/list?ojson=${encodeURIComponent('{"id":101,"finalprice":200}')}`)
  await top.getByText('余额支付').tap()
  await expect(button(device, '立即付款')).toHaveCount(0)

  // The sum can equal the balance only if the answer holds the whole ledger, from the first row
  // on.
  const { items, balance } = await device.api('user/getMoneylogList', { size: -1 })
  const values: number[] = items.map(({ value }: { value: string }) => Number(value))
  // The newest row comes first, so the three steps appear in reverse. addMoney does the sum
  // because plain addition of such fractions can miss 2600.04 by a tiny remainder.
  expect([values.slice(0, 3), balance, addMoney(...values)]).toEqual([[-200, -80.46, 200], '2600.04', 2600.04])
})

test('the ledger row of a refund opens its order', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  // A paid order is cancelled through the service, not the page; that is what puts the refund row
  // into the ledger.
  const [order] = (await pastOrder(device, 'paid')).big.orders
  await device.api('user/doOrdersAction', { ids: order.id, action: 'cancel' })
  await device.open('/pages/me/wallet')
  await device.top.getByText(`取消订单 ${order.ordernum}`).tap()
  // The closing $ keeps an order 12 from passing for order 1.
  await expect(device.page).toHaveURL(new RegExp(`order/detail\\?id=${order.id}$`))
})

test("the ledger's filters count when they are confirmed", async ({ device }) => {
  const { top } = device
  // Gives a poll, not a result: the matcher called on it reads the last request again until it
  // fits.
  const asked = () => expect.poll(() => lastRequest(device, 'user/getMoneylogList'))
  await device.steer('signIn', 'buyer')
  await device.open('/pages/me/money')
  // The same button is tapped twice: the first tap sets the filter to n, the second takes it off
  // again.
  for (const valuetype of ['n', '']) {
    await button(device, '支出').tap()
    await asked().toMatchObject({ valuetype })
  }
  await button(device, '筛选').tap()
  await top.getByRole('radio', { name: '退款' }).tap()
  // Closing without confirming drops the choice, so the sheet opens again with 全部 checked.
  await button(device, '关闭').tap()
  await button(device, '筛选').tap()
  await expect(top.getByRole('radio', { name: '全部' })).toBeChecked()
  await top.getByRole('radio', { name: '充值' }).tap()
  await button(device, '确定').tap()
  await asked().toMatchObject({ fkey: 'recharge', startDate: '', endDate: '' })
  await expect(top.getByText('支付订单费用')).toHaveCount(0)
  // First pages asked for: one on opening, two by the taps on 支出, one by the confirmed filter. A
  // fifth would mean that the closed sheet had counted too. Further pages, loaded by scrolling,
  // are left out.
  await expect.poll(async () => (await device.calls('user/getMoneylogList')).filter(({ request }) => request.page === 1)).toHaveLength(4)
})

test('a payer without cards binds one, opens quick pay and pays with it, from inside the pay sheet', async ({ device }) => {
  const { top, page } = device
  const CARD = '6222020000000012345'
  await device.steer('signIn', 'florist')
  await device.open(`/pages/me/deposit/list`)
  await button(device, '立即付款').tap()
  await top.getByText('银行卡', { exact: true }).tap()
  await top.getByText('添加快捷支付新卡').tap()
  await top.getByLabel('卡号').fill(CARD)
  await top.getByLabel('名字').fill('夏半')
  await button(device, '下一步').tap()

  await top.getByLabel('证件号码').fill('530102199003071234')
  await top.getByLabel('预留手机号').fill('13800000010')
  await button(device, '获取验证码').tap()
  // The picture's address carries the key under which the matching code can be asked for.
  const key = new URL((await top.getByAltText('验证码图片').getAttribute('src'))!).searchParams.get('hvkey')
  // Polled until four digits come, so that the field is not filled from an answer that is still
  // empty.
  await expect.poll(() => device.steer('captcha', key)).toMatch(/^\d{4}$/)
  await top.getByLabel('验证码', { exact: true }).fill(await device.steer<string>('captcha', key))
  await button(device, '确定').tap()
  await expect(top.getByText(/s重新发/)).toBeVisible()
  await top.getByPlaceholder('输入验证码').fill(await device.steer<string>('smsCode'))
  await top.getByRole('checkbox').tap()
  await button(device, '确认办理').tap()

  // 2345 are the last digits of CARD: back in the pay sheet, the new card is already the chosen
  // one.
  await expect(top.getByRole('radio', { name: /2345/ })).toBeChecked()
  await button(device, '确认支付').tap()
  await expect(sheet(device, '请输入验证码')).toBeVisible()
  // The payment asks for a code of its own, so smsCode is read anew and not kept from the binding.
  await sheet(device, '请输入验证码')
    .getByLabel('请输入验证码')
    .fill(await device.steer<string>('smsCode'))
  await sheet(device, '请输入验证码').getByText('确定').tap()
  await expect(button(device, '立即付款')).toHaveCount(0)
  // The spread turns the storage into a plain object with all its entries, so the full number is
  // searched for under every key.
  expect(await page.evaluate(() => JSON.stringify({ ...localStorage }))).not.toContain(CARD)
})

test('quick pay is closed and the card unbound after a question each; the list follows', async ({ device }) => {
  const { top, page } = device
  // Taps the action and then the confirmation that follows it; without the second tap nothing is
  // closed or unbound.
  const agree = async (action: string) => {
    await page.getByText(action, { exact: true }).tap()
    await page.getByRole('button', { name: '确定' }).tap()
  }
  await device.steer('signIn', 'buyer')
  await device.open('/pages/me/bankcard')
  await top.getByText('招商银行').tap()
  await top.getByText('查看完整卡号').tap()
  await expect(top.getByText('6214 8300 0000 4217')).toBeVisible()
  await button(device, '关闭').tap()
  await agree('关闭快捷支付')
  await expect(top.getByText('去开通')).toBeVisible()
  await button(device, '解绑').tap()
  await agree('解除绑定')
  await expect(top.getByText('我的银行卡（2张）')).toBeVisible()
})

test('a pause in typing changes no amount; a withdrawal without a reply is not offered again', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'buyer')
  await page.clock.install()
  await device.open('/pages/me/withdraw')
  await button(device, '提现').tap()
  await top.getByText('未选择').tap()
  await button(device, '确认').tap()
  await top.getByLabel('提现金额').pressSequentially('8.')
  // If the pause turned "8." into "8", the digits typed next would make 850 and not 8.50.
  await page.clock.runFor(1000)
  await page.keyboard.type('50')
  await expect.soft(top.getByLabel('提现金额')).toHaveValue('8.50')
  // The request reaches the server and is carried out, but its reply is thrown away: the page sees
  // a failure although the money has been drawn.
  await page.route('**/user/drawMoney', async (route) => {
    await route.fetch()
    await route.abort()
  })
  await sheet(device, '提现').getByText('确定').tap()
  await expect(page.getByText(/提现可能已经成功/)).toBeVisible()
  await expect(sheet(device, '提现')).toBeHidden()
  // 2680.50 - 8.50 = 2672: the page shows the balance after the withdrawal, though it never got
  // the reply.
  await expect(top.getByText('2672', { exact: true })).toBeVisible()
})

test("a month that fails to load does not show another month's rebates", async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'buyer')
  await device.open('/pages/rebate/index')
  await expect(top.getByText(/^本月返利合计/)).toHaveText(/￥-?\d/)
  // Only the next call fails, so the reload further down gets a real answer.
  await device.steer('bend', { api: 'rbt/getRbtMoneyLog', status: 502, times: 1 })
  await top.getByText(/^\d{4}年\d\d月/).tap()
  await page.getByText(`${new Date().getFullYear() - 1}年`).tap()
  await button(device, '确定').tap()
  // Dashes must replace the sum; the former month's figure under the new month would look like a
  // valid one.
  await expect(top.getByText(/^本月返利合计/)).toHaveText(/￥--$/)
  await top.getByText(/重新加载/).tap()
  await expect(top.getByText(/^本月返利合计/)).toHaveText(/￥-?\d/)
})

test('a card that is refused with an explanation leads to the messages', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'buyer')
  // The server's answer is replaced: code -2 with this message is what sends the user on to the
  // message list.
  await device.steer('bend', { api: 'user/saveBankcard', reply: { code: -2, msg: '请查看消息' } })
  await device.open('/pages/me/addbankcard')
  await top.getByLabel('卡号').fill('6222020000000012345')
  await top.getByLabel('名字').fill('夏半')
  await button(device, '下一步').tap()
  await expect(page).toHaveURL(/message\/list/, { timeout: 10_000 })
})
