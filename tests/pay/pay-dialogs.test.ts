/*
 * Drives the payment dialogs in a browser: picture and message codes, bank cards, and payments
 * made by another person. Some tests open single dialogs from a catalogue page, whose answer list
 * shows what each dialog returned; others go through whole payments. `device.steer` sets up or
 * asks the server side, and `device.calls` shows which requests really went out. Toasts vanish
 * quickly, so an init script collects their texts before any page loads, and `expectToast`
 * searches that collection instead of the screen.
 */
import type { Locator, Page } from '@playwright/test'
import { expect, test, type Device } from '../support/device'

/**
 * This page adds an entry to its answer list for each dialog that ends; a dialog left without a
 * choice shows as `null` or 没有回答.
 */
const catalogue = '/pages/utils/test?show=pay-dialogs'
const button = ({ top }: Device, name: string | RegExp) => top.getByRole('button', { name, exact: true })
const dialog = ({ top }: Device, name: string) => top.getByRole('dialog', { name })
const answers = ({ top }: Device) => top.getByRole('list', { name: '回答' }).getByRole('listitem')
/**
 * The key stands in the picture's own address. It changes with the picture, so it has to be read
 * again after each change.
 */
const pictureKey = async (device: Device) =>
  new URL((await device.top.getByAltText('验证码图片').getAttribute('src'))!).searchParams.get('hvkey')!

/** Takes note of every toast: they are gone before a busy machine looks. */
const noteToasts = (page: Page) =>
  page.addInitScript(() => {
    // Init scripts run in each new document, so every load starts with an empty list and a reload
    // forgets earlier toasts.
    const seen: string[] = Object.assign(window, { toasts: [] }).toasts
    const look = () => {
      const text = document.querySelector('.van-toast')?.textContent
      // Repeated mutations of one toast are noted once, but a text that returns after a different
      // one is noted again: A, A, B, A is kept as A, B, A.
      if (text && text !== seen.at(-1)) seen.push(text)
    }
    // `characterData` catches a toast whose text is changed in place, without any element being
    // added.
    new MutationObserver(look).observe(document, { subtree: true, childList: true, characterData: true })
  })
const toasts = ({ page }: Device) => page.evaluate(() => (window as unknown as { toasts: string[] }).toasts)
/**
 * The texts are kept for as long as the document lives. Waiting twice for the same text in one
 * document therefore proves nothing the second time, since the first entry still matches.
 */
const expectToast = (device: Device, text: string) =>
  expect.poll(async () => (await toasts(device)).join('|'), { timeout: 12_000 }).toContain(text)

test.beforeEach(({ page }) => noteToasts(page))

async function solveCaptcha(device: Device): Promise<string> {
  const key = await pictureKey(device)
  // Polled because the answer to a picture may not be there yet when its key is already in the
  // address.
  await expect.poll(() => device.steer('captcha', key)).toMatch(/^\d{4}$/)
  const digits = await device.steer<string>('captcha', key)
  await dialog(device, '请输入数字到右侧框里').getByLabel('验证码', { exact: true }).fill(digits)
  // The double click is deliberate: the caller then checks that just one message was requested.
  await dialog(device, '请输入数字到右侧框里').getByText('确定').dblclick()
  // The same form that the request carries in `verify`, so a test can compare the two directly.
  return `${key}:${digits}`
}

/**
 * The title serves twice, as the name of the dialog and as the label of its input.
 */
async function typeCode(device: Device, title: string, code: string): Promise<void> {
  await dialog(device, title).getByLabel(title).fill(code)
  await dialog(device, title).getByText('确定').tap()
}

/**
 * Synthetic touches held for 700 ms. The promise settles only after `touchend`, so callers can
 * look for the resulting menu at once.
 */
const longPress = (place: Locator) =>
  place.evaluate(async (element) => {
    const fire = (type: string, touches: Touch[]) =>
      element.dispatchEvent(new TouchEvent(type, { touches, bubbles: true, cancelable: true }))
    fire('touchstart', [new Touch({ identifier: 1, target: element })])
    await new Promise((resolve) => setTimeout(resolve, 700))
    fire('touchend', [])
  })

/** Begins a payment of 10 yuan on the developers' page. */
async function startPaying(device: Device, way: string): Promise<void> {
  await device.open('/pages/utils/test')
  await button(device, '支付').tap()
  await dialog(device, '测试支付').getByText(way).tap()
}

test('a code is sent once, for the digits of the picture shown last, and counts down until the next', async ({ device }) => {
  // Installed before the page opens, so that the timers of the page are under the control of the
  // test from the start.
  await device.page.clock.install()
  await device.open(catalogue)
  await button(device, '获取验证码').tap()
  // Confirming with nothing typed has to be refused, and must leave the dialog open for the steps
  // that follow.
  await dialog(device, '请输入数字到右侧框里').getByText('确定').tap()
  await expectToast(device, '请输入验证码')
  const first = await pictureKey(device)
  await button(device, '换一张图片').tap()
  expect(await pictureKey(device)).not.toBe(first)
  const verify = await solveCaptcha(device)
  await expectToast(device, '发送成功!')
  const calls = await device.calls('user/sendVerifyPhone')
  // `toMatchObject` on an array also compares its length, so a second request from the double
  // click would fail here.
  expect(calls.map(({ request }) => request)).toMatchObject([{ phone: '13800000001', usetype: 'login', verify }])

  await expect(button(device, /^\d\ds重新发$/)).toBeDisabled()
  // as long as the user was in another app
  await device.page.clock.fastForward(30_000)
  await expect(button(device, /^(30|2\d)s重新发$/)).toBeDisabled()
  await device.page.clock.fastForward(30_000)
  await expect(button(device, '获取验证码')).toBeEnabled()
})

test('nothing is sent without an answer to the picture, and a wrong one starts no counter', async ({ device }) => {
  await device.open(catalogue)
  await button(device, '获取验证码').tap()
  await dialog(device, '请输入数字到右侧框里').getByText('取消').tap()
  await button(device, '获取验证码').tap()
  // Leaving by the browser's back has to give the same empty answer as the cancel button did
  // before.
  await device.page.goBack()
  await expect(answers(device)).toHaveText(['没有回答', '没有回答'])
  expect(await device.calls('user/sendVerifyPhone')).toHaveLength(0)

  await button(device, '获取验证码').tap()
  // Five digits can't match any picture, as `solveCaptcha` expects exactly four.
  await dialog(device, '请输入数字到右侧框里').getByLabel('验证码', { exact: true }).fill('12345')
  await dialog(device, '请输入数字到右侧框里').getByText('确定').tap()
  await expectToast(device, '图片验证码错误')
  await expect(button(device, '获取验证码')).toBeEnabled()
})

test('the code of a message: checked, mended in its boxes, pasted', async ({ device, context }) => {
  // The test writes to the clipboard and the page reads from it; the browser would refuse both
  // without these permissions.
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  const { page, top } = device
  await device.open(catalogue)
  await button(device, '付款验证码').tap()
  const code = dialog(device, '请输入验证码')
  // The first input is too short; the second has the right length but holds a letter. Each has its
  // own refusal.
  for (const [typed, refusal] of [
    ['12345', '请输入验证码'],
    ['12345x', '请输入纯数字'],
  ] as const) {
    await typeCode(device, '请输入验证码', typed)
    await expectToast(device, refusal)
    // Waits until the toast is gone, so that it can't lie over the dialog in the next round.
    await expect(page.locator('.van-toast')).toBeHidden()
  }
  // The boxes only mirror the real input and are hidden from assistive technology, so they can't
  // be found by role or label.
  const boxes = code.locator('[aria-hidden] > span')
  // The boxes still hold `12345x` from the loop above. Typing into the sixth replaces the `x` by
  // 6, and typing into the second replaces the 2 by 0, which gives 103456.
  await boxes.nth(5).tap()
  await page.keyboard.type('6')
  await boxes.nth(1).tap()
  await page.keyboard.type('0')
  await expect(boxes).toHaveText(['1', '0', '3', '4', '5', '6'])

  // Eight digits are cut to the first six, while a text with a letter is refused as a whole and
  // leaves 987654 in place.
  for (const [copied, shown] of [
    ['98765432', '987654'],
    ['1234a', '987654'],
  ] as const) {
    await page.evaluate((text) => navigator.clipboard.writeText(text), copied)
    await longPress(boxes.first())
    await page.getByRole('button', { name: '粘贴' }).tap()
    await expect(code.getByLabel('请输入验证码')).toHaveValue(shown)
  }
  await code.getByText('确定').dblclick()
  // One entry in spite of the double click: the dialog answers once for each opening.
  await expect(answers(device)).toHaveText(['"987654"'])
  await expect(top.getByRole('dialog')).toHaveCount(0)
})

test('bank cards: one answer for each opening, and no payment while a new code has to wait', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.page.clock.install()
  await device.open(catalogue)
  const sheet = dialog(device, '选择银行卡')
  await button(device, '付款银行卡').tap()
  await expect(sheet.getByRole('radio')).toHaveCount(2)
  await expect(sheet.getByRole('radio').first()).toBeChecked()
  await sheet.getByText('取消').tap()
  await expect(answers(device)).toHaveText(['null'])

  // Opening this dialog starts a wait of 30 seconds, which goes on after the dialog is cancelled
  // and also holds back the payment by card.
  await button(device, '付款验证码').tap()
  await expect(dialog(device, '请输入验证码').getByText('30秒后可重新获取')).toBeVisible()
  await dialog(device, '请输入验证码').getByText('取消').tap()
  await button(device, '付款银行卡').tap()
  await sheet.getByText('工商银行').tap()
  await sheet.getByText('确认支付').tap()
  await expectToast(device, '操作太频繁，稍等')
  // Both entries are from the cancelled dialogs. The refused payment has left its sheet open and
  // given no answer.
  await expect(answers(device)).toHaveCount(2)
  // One second more than the wait, with each tick of the timers run on the way.
  await device.page.clock.runFor(31_000)
  await sheet.getByText('确认支付').dblclick()
  await expect(answers(device)).toHaveText(['null', 'null', /工商银行/])

  await button(device, '付款验证码').tap()
  await device.page.clock.runFor(31_000)
  await button(device, '重新获取').tap()
  // Asking for a new code is itself an answer of the dialog, so that whoever opened it can do the
  // sending.
  await expect(answers(device).last()).toHaveText('"send"')
})

test('without a bank card there is nothing to pay with, which only an answer can say', async ({ device }) => {
  await device.steer('signIn', 'supplier')
  // Spoils one reply only. An empty body has to be taken as a failed load with a way to retry, not
  // as an empty list; the retry then gets the real answer, that there are no cards.
  await device.steer('bend', { api: 'pay/getFastPayCards', body: '', times: 1 })
  await device.open(catalogue)
  await button(device, '付款银行卡').tap()
  await button(device, '加载失败，重新加载').tap()
  await expect(device.top.getByText('暂无可用银行卡，请先添加！')).toBeVisible()
  await button(device, '确认支付').tap()
  await expect(answers(device)).toHaveText(['null'])
})

test('a payment by bank card is finished by the right code only', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await startPaying(device, '银行卡')
  await button(device, '确认支付').tap()
  await expect(dialog(device, '请输入验证码')).toBeVisible()
  const code = await device.steer<string>('smsCode')
  // Picks a code that is wrong for certain, even if the real one happens to be 111111.
  await typeCode(device, '请输入验证码', code === '111111' ? '222222' : '111111')
  await expectToast(device, '验证码不正确')
  await typeCode(device, '请输入验证码', code)
  await expectToast(device, '支付成功！')
})

test('a card that was charged although its reply was lost ends the payment by itself; no second code goes out', async ({ device }) => {
  const { page } = device
  await device.steer('signIn', 'buyer')
  await startPaying(device, '银行卡')
  await button(device, '确认支付').tap()
  // The request reaches the server and is carried out, but the page gets a network error in place
  // of the reply. This has to stand before the code is typed.
  await page.route('**/pay/fastPayConfirm', async (route) => {
    await route.fetch()
    await route.abort()
  })
  // As long as this fails, the page can't find out that the card was charged, so the second code
  // meets an unsettled payment.
  await device.steer('bend', { api: 'pay/checkPayResult', status: 502 })
  await typeCode(device, '请输入验证码', await device.steer('smsCode'))
  await expect(dialog(device, '请输入验证码').getByLabel('请输入验证码')).toHaveValue('')
  await typeCode(device, '请输入验证码', '123456')
  await expectToast(device, '暂时查不到付款结果')
  // From here on the look at the result succeeds, and the payment has to end without another tap.
  await device.steer('straighten')
  await expectToast(device, '支付成功！')
  // The second code has not led to a second confirmation, which might have charged the card twice.
  expect(await device.calls('pay/fastPayConfirm')).toHaveLength(1)
})

test('a friend pays the link while the code of a card is typed: the card is not charged', async ({ device, baseURL }) => {
  const { page, top } = device
  await device.steer('signIn', 'buyer')
  await device.open('/pages/me/vip/buyvip')
  await button(device, /立即开通/).tap()
  await button(device, '找人代付').tap()
  // The link is read out of the address of the QR picture, where it is the `text` parameter.
  const link = new URL((await top.getByAltText('付款二维码').getAttribute('src'))!).searchParams.get('text')!
  await dialog(device, '请买家扫码付款').getByLabel('关闭').tap()
  await button(device, '银行卡').tap()
  await page.getByRole('button', { name: '继续支付' }).tap()
  await button(device, '确认支付').tap()
  await expect(dialog(device, '请输入验证码')).toBeVisible()
  // Pays straight at the server, so the open code dialog has no sign on this page that the
  // purchase is settled.
  await page.request.post(`${baseURL}pay/cashier?key=${link.split('key=')[1]}`)
  await typeCode(device, '请输入验证码', await device.steer('smsCode'))
  await expectToast(device, '支付成功！')
  // The payment counts as done, yet no confirmation went out: the page must have learnt of the
  // friend's payment before it used the code.
  expect(await device.calls('pay/fastPayConfirm')).toEqual([])
})

test('another person pays on their own phone, once, and the one who asked learns it', async ({ device, another }) => {
  await device.steer('signIn', 'buyer')
  await startPaying(device, '找人代付')
  const sheet = dialog(device, '请买家扫码付款')
  // Accepts 1700 to 1899 seconds, about half an hour, so a slow start does not fail the test.
  await expect(sheet.getByRole('timer')).toHaveText(/^1[78]\d\ds$/)
  const link = new URL((await sheet.getByAltText('付款二维码').getAttribute('src'))!).searchParams.get('text')!

  const other = await another('vip')
  // `beforeEach` covers only the first device; this page needs its own collector, and before it
  // loads anything.
  await noteToasts(other.page)
  await other.page.goto(link)
  await dialog(other, '测试支付').getByText('余额支付').tap()
  await expectToast(other, '支付成功！')
  await expect(other.top.getByText('代付完成')).toBeVisible()
  await expect
    .poll(async () => (await other.calls('pay/payRequest')).map(({ request }) => request))
    .toMatchObject([{ payfor: 'expay', money: '10.00' }])

  await expectToast(device, '支付成功！')
  await expect(device.top.getByRole('dialog')).toHaveCount(0)

  // The reload also empties the noted toasts, so the next text can only come from the new
  // document.
  await other.page.reload()
  await expectToast(other, '已经有人付过了')
  await expect(other.top.getByText('重新加载')).toBeVisible()
})

test('the time of a payment by another runs out', async ({ device }) => {
  await device.open(catalogue)
  await button(device, '过期代付').tap()
  await expect(answers(device)).toHaveText(['null'])
  await expect(device.top.getByRole('dialog')).toHaveCount(0)
})

test('an order made by staff shows what it holds, and is paid as what the server calls it', async ({ device, baseURL }) => {
  const { page, top } = device
  await device.steer('signIn', 'buyer')
  // Without a customer the order is paid as `expay`, with one as `dkxd`, although both rounds ask
  // for `dkxd`.
  for (const [customer, payfor] of [
    [undefined, 'expay'],
    [1, 'dkxd'],
  ] as const) {
    // The sum to pay is 500.50 + 12.60 + 0.30 = 513.40. The request below names 1.00, so seeing
    // 513.40 proves that the amount comes from the order.
    const dkxdkey = await device.steer<string>('proxyOrder', { customer, sumprice: 500.5, buyercomm: 12.6, transfee: 0.3 })
    const asked = { _token: device.token, payfor: 'dkxd', title: '支付订单费用', money: '1.00', datajson: JSON.stringify({ dkxdkey }) }
    const reply = await page.request.post(`${baseURL}api/new/pay/createExPay`, { data: asked })
    const { key } = ((await reply.json()) as { data: { key: string } }).data
    await device.open(`/pages/utils/expay?key=${key}`)
    await expect(dialog(device, '支付订单费用').getByText('余额支付')).toBeVisible()
    await expect(top.getByText('￥513.40').first()).toBeVisible()
    await expect(top.getByText(/^支付剩余时间：29分\d+秒$/)).toBeAttached()
    const types = (await device.calls('pay/getMoneyPayTypes')).at(-1)!.request
    expect(types).toMatchObject({ payfor, money: '513.40' })
    await button(device, '取消').tap()
    await button(device, '立即支付').dblclick()
    await expect(dialog(device, '支付订单费用').getByText('余额支付')).toBeVisible()
    // One call belongs to the sheet that opened with the page and one to the double tap. Filtering
    // by key keeps the two rounds apart.
    await expect.poll(async () => (await device.calls('pay/readyExPay')).filter(({ request }) => request.key === key)).toHaveLength(2)
  }
  await dialog(device, '支付订单费用').getByText('余额支付').tap()
  await expect(page).toHaveURL(/me\/order\/biglist$/)
  const { request } = (await device.calls('pay/readyExPay')).at(-1)!
  const state = await page.request.post(`${baseURL}api/new/pay/checkExPay`, { data: { _token: device.token, key: request.key } })
  // An empty object here matches any object but not null, so this says that a time of payment was
  // recorded without fixing it.
  expect(await state.json()).toMatchObject({ data: { paidtime: {} } })
})

test('the hand-off to the mini-program goes back one page, not two', async ({ device }) => {
  await device.page.clock.install()
  await device.open('/pages/news/list')
  // The first round leaves by the back button before the page does so by itself, the second waits
  // for the page. In both, a timer that still fired after leaving would go one page too far.
  for (const leave of [() => button(device, '返回').last().dispatchEvent('click'), async () => {}]) {
    await device.open('/pages/utils/wxapay?id=7&name=a%20b')
    await expect(device.top.getByText('正在支付请稍等...')).toBeVisible()
    await leave()
    await device.page.clock.runFor(2500)
    await expect(device.page).toHaveURL(/news\/list$/)
  }
})
