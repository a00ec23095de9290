/*
 * Drives sign-in through the browser: by code, by password, and by a phone that proves its own
 * number, with the refusals on the way and the user left in the store afterwards. The helpers
 * follow one order: install the fake clock, open the address, accept the policy, then fill in the
 * form. The clock goes in before the page opens, so that runFor can later jump over countdowns and
 * toasts without a real wait. Results are read from what the page shows, from the store and from
 * localStorage.
 */
import { solveCaptcha } from '../support/captcha'
import { expect, test, type Device } from '../support/device'

/**
 * Exact matching matters here: "登录" would otherwise also find "验证码登录" and "本机号码登录".
 */
const button = (device: Device, name: string) => device.top.getByRole('button', { name, exact: true })
const toast = (device: Device, text: string) => expect(device.page.locator('.van-toast').getByText(text)).toBeVisible()

/** The privacy policy comes up first, and takes 3 seconds to be accepted. */
async function openSignIn(device: Device, address = '/pages/other/login'): Promise<void> {
  await device.page.clock.install()
  await device.open(address)
  await acceptPolicy(device)
}

async function acceptPolicy(device: Device): Promise<void> {
  await expect(device.top.getByRole('dialog')).toContainText('隐私政策')
  // While the countdown runs the label carries a digit, as in "同意(3)", so the exact name "同意"
  // tapped below matches only after the digit has gone.
  await expect(device.top.getByRole('button', { name: /^同意\(\d\)$/ })).toBeDisabled()
  await device.page.clock.runFor(4000)
  await button(device, '同意').tap()
  await expect(device.top.getByRole('dialog')).toHaveCount(0)
}

async function askForCode(device: Device, phone: string): Promise<string> {
  // Sending is disabled until a phone number is filled in, so this check has to come before the
  // fill.
  await expect(button(device, '发送')).toBeDisabled()
  await device.top.getByLabel('手机号码').fill(phone)
  await button(device, '发送').tap()
  await solveCaptcha(device)
  await toast(device, '发送成功!')
  return device.steer<string>('smsCode')
}

async function signInByPassword(device: Device, phone: string, password: string): Promise<void> {
  await device.top.getByLabel('手机号码').fill(phone)
  await device.top.getByLabel('登录密码').fill(password)
  await button(device, '登录').tap()
  await solveCaptcha(device)
}

/** The signed-in user as every page sees it. */
const storedUser = ({ page }: Device) =>
  page.evaluate(() => {
    // Vue leaves the app instance on its mount element, which gives a way to the Pinia state
    // without any hook in the app. The JSON round trip turns reactive proxies into plain data that
    // evaluate can hand back.
    const { __vue_app__: app } = document.querySelector('#app') as any
    return JSON.parse(JSON.stringify(app.config.globalProperties.$pinia.state.value.user.user)) as Record<string, unknown>
  })

test('a visitor who is asked to sign in does so by a code, and is back where the question came up', async ({ device }) => {
  const { page, top } = device
  await page.clock.install()
  // Bent for one call: the first list request is refused and raises the question, while the
  // request after the sign-in gets the real list that is checked at the end.
  await device.steer('bend', { api: 'main/getNewsList', reply: { code: 2001, msg: 'x' }, times: 1 })
  await device.open('/pages/news/list')
  await page.locator('.van-dialog').getByText('确定', { exact: true }).tap()
  await acceptPolicy(device)

  await button(device, '登录').tap()
  await toast(device, '必须输入手机号和验证码')
  const code = await askForCode(device, '13800000001')
  // Accepts 60 or 50 to 59, because the countdown may have moved on between the tap and this
  // check.
  await expect(top.getByRole('button', { name: /^等待(60|5\d)s$/ })).toBeDisabled()
  // Picks a code that is certain to be wrong, even when the real one happens to be 123456.
  await top.getByRole('textbox', { name: '验证码' }).fill(code === '123456' ? '654321' : '123456')
  await button(device, '登录').tap()
  await toast(device, '请先同意登录协议')
  await top.getByText('已阅读并同意').tap()
  await button(device, '登录').tap()
  await toast(device, '验证码错误或已过期')
  await expect(top.getByLabel('手机号码')).toHaveValue('13800000001')
  await page.clock.runFor(4000)

  await top.getByRole('textbox', { name: '验证码' }).fill(code)
  await button(device, '登录').tap()
  await toast(device, '登录成功')
  await expect.poll(() => storedUser(device)).toMatchObject({ id: 1, name: '春天里花艺' })
  await expect(device.title).toHaveText('新闻公告')
  await expect(top.locator('.page-body')).toContainText('斗南今日到货')
  // The value is stored as JSON, hence the quotes inside the string.
  await expect.poll(() => page.evaluate(() => localStorage.getItem('phone'))).toBe('"13800000001"')
})

test('a refused sign-in says why and keeps what was typed', async ({ device }) => {
  const { page, top } = device
  await openSignIn(device, '/pages/other/login?type=pwd&telphone=13800000001')
  await expect(top.getByLabel('手机号码')).toHaveValue('13800000001')
  await top.getByText('已阅读并同意').tap()
  // The last pair is one that signs in elsewhere in these tests, so only the dropped request can
  // refuse it. It has to stay last, since that bend has no limit on its number of calls.
  const refusals = [
    ['13800000001', 'flower12', '手机号或密码错误'],
    ['13800000009', 'flower123', '该账号已被冻结，请联系客服'],
    ['13800000001', 'flower123', '请求失败，请确保网络正常并开已启网络请求权限'],
  ] as const
  for (const [phone, password, reason] of refusals) {
    if (reason.startsWith('请求失败')) await device.steer('bend', { api: 'user/login', drop: true })
    await signInByPassword(device, phone, password)
    await toast(device, reason)
    await page.clock.runFor(4000)
    await expect(top.getByLabel('手机号码')).toHaveValue(phone)
    await expect(top.getByLabel('登录密码')).toHaveValue(password)
  }
  await expect.poll(() => storedUser(device)).toMatchObject({ id: 0 })

  await button(device, '验证码登录').tap()
  // The consent given on the password form does not carry over to the code form.
  await expect(top.getByRole('checkbox')).not.toBeChecked()
  await button(device, '《用户协议》').tap()
  await expect(top.getByRole('dialog')).toContainText('用户服务协议')
  await button(device, '拒绝').tap()
  await expect(page).toHaveURL(/#\/pages\/home\/home$/)
})

test('who signs in after somebody else finds nothing of the one before', async ({ device }) => {
  const { page, top } = device
  await device.steer('signIn', 'supplier')
  await openSignIn(device, '/pages/other/pwdlogin')
  // Makes sure the supplier's data really is in the store; otherwise there would be nothing to
  // leave behind and the test would prove little.
  await expect.poll(() => storedUser(device)).toMatchObject({ id: 3, flag: '[canshowsupstatis]', supplier: { id: 11 } })
  // The consent is already ticked here, so signInByPassword can follow without a tap on it.
  await expect(top.getByRole('checkbox')).toBeChecked()
  await signInByPassword(device, '13800000001', 'flower123')
  await expect(page).toHaveURL(/#\/pages\/home\/home$/)
  // Merging the new user over the old one would keep the old flag and supplier, so both are
  // checked to be empty.
  await expect.poll(() => storedUser(device)).toMatchObject({ id: 1, phone: '13800000001', flag: '', supplier: null })
})

test('a new phone number gets an account and is led to the first questions, which can be skipped', async ({ device }) => {
  const { page, top } = device
  await page.clock.install()
  await device.open('/pages/news/list')
  await expect(device.title).toHaveText('新闻公告')
  await device.open('/pages/other/login')
  await acceptPolicy(device)
  await top.getByRole('textbox', { name: '验证码' }).fill(await askForCode(device, '13911112222'))
  await top.getByText('已阅读并同意').tap()
  await button(device, '登录').tap()
  await expect(top.getByText('点击定位选择我的城市')).toBeVisible()
  const shop = top.getByRole('radio', { name: '实体花店' })
  await shop.tap()
  await expect(shop).toBeChecked()
  // A second tap on the chosen radio clears it, which leaves no answer and so keeps "完成" disabled.
  await shop.tap()
  await expect(shop).not.toBeChecked()
  await expect(button(device, '完成')).toBeDisabled()
  await button(device, '返回').tap()
  await expect(device.title).toHaveText('新闻公告')
  expect(await device.calls('user/saveUserInfo')).toEqual([])
})

test('a phone that vouches for its own number signs in with one tap; who has no address is asked for it', async ({ device }) => {
  const { page } = device
  const authResult = await device.steer('phoneProof', '13800000008')
  // Init scripts run before the page's own, so phoneLogin exists when the app looks for it. The
  // proof is passed as an argument because the function is serialised and cannot see the test's
  // variables.
  await page.addInitScript((proof) => {
    // close runs inside the page, so it leaves a mark in localStorage for the test to read later.
    const shell = { isAvailable: () => true, start: async () => ({ authResult: proof }), close: () => localStorage.setItem('closed', '1') }
    Object.assign(window, { phoneLogin: shell })
  }, authResult)
  await openSignIn(device)
  await button(device, '本机号码登录').tap()
  await toast(device, '请先同意登录协议')
  await device.top.getByText('已阅读并同意').tap()
  await button(device, '本机号码登录').tap()
  await toast(device, '登录成功')
  await expect.poll(() => storedUser(device)).toMatchObject({ id: 8 })
  await expect.poll(() => page.evaluate(() => localStorage.getItem('closed'))).toBe('1')
  await page.locator('.van-dialog', { hasText: '检测到未填写地址' }).getByText('确定').tap()
  await expect(page).toHaveURL(/#\/pages\/me\/setinfo$/)
})
