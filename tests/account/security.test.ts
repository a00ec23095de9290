/*
 * Covers passwords, switching and closing accounts, and updates installed from a link. Success is
 * judged by its effect as well as by the message: the password tests sign in with the old and the
 * new password directly at the server, past the page. Such a sign-in needs a solved captcha, which
 * a helper gets from the steered server. Failures are staged by bending a reply or answering a
 * route in the test itself.
 */
import { createHash } from 'node:crypto'
import { expect, test, type Device } from '../support/device'
import { agree, button, lastRequest, toast } from './steps'

/**
 * Fills the fields in the order given. Exact matching keeps a label from also finding a longer one
 * that contains it.
 */
async function fill(device: Device, values: Record<string, string>): Promise<void> {
  for (const [label, value] of Object.entries(values)) await device.top.getByLabel(label, { exact: true }).fill(value)
}

/** The answer to a fresh captcha picture. */
async function solved(device: Device): Promise<string> {
  // A fresh key for every call, so no two sign-ins share a captcha. The picture is requested
  // before its answer is asked for and then thrown away; the result has the form "key:answer".
  const key = crypto.randomUUID()
  await device.page.request.get(`${device.origin}utils/verifycode.gif?hvkey=${key}`)
  return `${key}:${await device.steer('captcha', key)}`
}

/**
 * Tells whether the server takes the password: true for code 0 only. These requests share cookies
 * with the page, so a successful sign-in counts for the page too; it is the same buyer.
 */
async function signsIn(device: Device, password: string): Promise<boolean> {
  const data = { _token: device.token, username: '13800000001', password, verify: await solved(device) }
  return (await (await device.page.request.post(`${device.origin}api/new/user/login`, { data })).json()).code === 0
}

test('a changed password takes the place of the old one, and so does a reset one', async ({ device, page }) => {
  await device.steer('signIn', 'buyer')
  await device.open('/pages/other/security')
  await button(device, '修改登录密码').tap()
  await fill(device, { 原密码: 'flower123', 新密码: 'tulip456', 确认密码: 'tulip456' })
  await button(device, '修改密码').tap()
  await toast(device, '修改成功')
  // The old password is tried first and must fail, then the new one must work.
  expect([await signsIn(device, 'flower123'), await signsIn(device, 'tulip456')]).toEqual([false, true])

  await button(device, '重置登录密码').tap()
  await expect(button(device, '获取验证码')).toBeDisabled()
  // Sent past the form, whose own button stays disabled; the code is then read from the server and
  // typed in like one received by phone.
  await device.api('user/sendVerifyPhone', { phone: '13800000001', usetype: 'resetpwd', verify: await solved(device) })
  await fill(device, { 手机号码: '13800000001', 验证码: await device.steer('smsCode'), 新密码: 'peony789', 确认密码: 'peony789' })
  await button(device, '重置登录密码').tap()
  // Being back on this page means the reset is finished, so the attempts to sign in cannot run
  // ahead of it.
  await expect(device.title).toHaveText('帐号与安全')
  expect([await signsIn(device, 'tulip456'), await signsIn(device, 'peony789')]).toEqual([false, true])
  expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toMatch(/tulip456|peony789/)
})

test('a refusal that carries data is no change of the password', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  // Success has to be read from `code`: a page that took the mere presence of `data` for success
  // would report a change here.
  await device.page.route(/changePassword/, (route) => route.fulfill({ json: { code: 1, msg: '原密码错误', data: { left: 2 } } }))
  await device.open('/pages/me/password/change')
  await fill(device, { 原密码: 'wrong', 新密码: 'tulip456', 确认密码: 'tulip456' })
  await button(device, '修改密码').tap()
  await toast(device, '原密码错误')
  await expect(device.top.locator('.van-button--loading')).toHaveCount(0)
  // `count` does not wait, so it stands after the refusal has shown and the button has stopped
  // loading.
  expect(await device.page.getByText('修改成功').count()).toBe(0)
})

test('the first pay password needs no old one, the next does', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open('/pages/other/security')
  // Both rounds enter the same and leave out the old password. The first sets a pay password where
  // there was none; the second then fails for lack of the old one.
  for (const outcome of ['修改成功', '原支付密码错误']) {
    await expect(device.title).toHaveText('帐号与安全')
    await button(device, '修改支付密码').tap()
    await fill(device, { 新密码: '246810', 确认密码: '246810' })
    await button(device, '修改支付密码').tap()
    await toast(device, outcome)
  }
})

test('accounts are switched and removed; a sign-out that fails leaves the user signed in', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.steer('signedInBefore', 'florist')
  await device.open('/pages/other/setting')
  await expect(device.top.getByRole('switch', { name: '接收通知' })).toBeChecked()
  await device.top.getByRole('switch', { name: '接收通知' }).tap()
  // Switching one setting sends the other along unchanged. The array matches only if there was
  // exactly one request.
  await expect.poll(() => device.calls('user/setUserSetting')).toMatchObject([{ request: { apppush: false, smsnotice: true } }])

  await button(device, '账号切换').tap()
  await button(device, /^半夏花坊/).tap()
  await agree(device)
  // The account in use stands first in the list, which shows that the switch took place.
  await expect(device.top.getByRole('listitem').first()).toContainText('半夏花坊')
  await button(device, '编辑').tap()
  await button(device, '删除春天里花艺').tap()
  await agree(device)
  await expect(button(device, '添加或注册账号')).toBeVisible()
  await expect(device.top.getByText('春天里花艺')).toHaveCount(0)

  await button(device, '返回').tap()
  // Fails once. The button must still be there for the second attempt, which then really ends the
  // session.
  await device.steer('bend', { api: 'user/logout', status: 502, times: 1 })
  await button(device, '退出登录').tap()
  await agree(device)
  await expect.poll(() => device.calls('user/logout')).toHaveLength(2)
  await button(device, '退出登录').tap()
  await agree(device)
  await expect.poll(() => device.api('user/getUserInfo')).toBeFalsy()
})

test('a closed account is signed out, even where the sign-out fails', async ({ device }) => {
  await device.steer('signIn', 'host')
  // Without `times` this holds for every attempt, so the page has to forget the user without ever
  // hearing that the sign-out worked.
  await device.steer('bend', { api: 'user/logout', drop: true })
  await device.open('/pages/me/closeaccount')
  await button(device, '同意注销').tap()
  await agree(device)
  await expect(device.page).toHaveURL(/home\/me/)
  await expect(device.top.getByText('花田主播阿朵')).toHaveCount(0)
  await expect.poll(() => lastRequest(device, 'user/logout')).toBeTruthy()
})

test('a package named by a link is taken only when the server offers that very one', async ({ device, another }) => {
  const wgt = '/utils/qrcode?text=package'
  // The SHA-256 of the package exactly as the server delivers it, written in hex.
  const digest = createHash('sha256')
    .update(await (await device.page.request.get(new URL(wgt, device.origin).href)).body())
    .digest('hex')
  // Encoded because the address has a query of its own, which would otherwise mix with that of the
  // link.
  const link = `/pages/other/about?wgt=${encodeURIComponent(wgt)}`
  // The "x" is no hex digit, so this digest can never match. The link and the package are the same
  // in both halves; only what the server declares differs.
  await device.steer('release', { version: '9.0.0', wgt, digest: digest.replace(/^./, 'x') })
  await device.open(link)
  await expect(device.page.getByText('安装更新失败[')).toBeVisible()

  // A second device starts without anything the failed attempt may have left behind.
  const other = await another()
  await device.steer('release', { version: '9.0.0', wgt, digest })
  await other.open(link)
  await expect(other.page.getByText('安装更新成功，是否重启应用？')).toBeVisible()
  await expect(other.top.getByText('新版本9.0.0')).toBeVisible()
})
