/*
 * Drives the account's own page in a browser while the test decides what the server answers. A
 * test signs an account in and bends replies first, then opens the page and checks both what it
 * shows and which requests it made. The order matters: a bent reply counts only for requests that
 * come after it, so some tests bend again halfway, once the page has loaded good data.
 * `device.calls` also holds the requests of earlier steps, which is why several checks compare
 * with a count taken before. Dialogs and passing messages are looked up in `page`, the content of
 * the screen in `top`.
 */
import { idle, loseReply } from '../support/answers'
import { expect, test, type Device } from '../support/device'

const ME = '/pages/home/me'

/** Another record for the signed-in user than the account has. */
const userIs = (device: Device, more: object) =>
  device.steer('bend', { api: 'user/getUserInfo', reply: { code: 0, data: { id: 1, name: '春天里花艺', flag: '', ...more } } })

test('a visitor is led to sign in and then sees the own page', async ({ device }) => {
  await device.open(ME)
  const { page, top } = device
  await top.getByText('立即办理').click()
  await expect(page.getByText('登陆后可以体验更多功能，是否选择去登录')).toBeVisible()
  await page.getByRole('button', { name: '取消' }).click()
  // Read once, without waiting, after the question was declined: for a visitor the page must not
  // have asked for the figures at all. The single call expected at the end of the test relies on
  // this zero.
  expect(await device.calls('user/getUserInfoOther')).toEqual([])
  await top.getByText('未登录').click()
  await expect(page).toHaveURL(/other\/login/)

  await device.steer('signIn', 'buyer')
  // The account was signed in behind the page's back, so going back alone could show the visitor's
  // state; the reload makes the page ask again.
  await page.goBack()
  await page.reload()
  await expect(top.getByRole('button', { name: /卡包/ })).toHaveText(/10/)
  await expect(top.getByRole('button', { name: /余额/ })).toHaveText(/2680\.50/)
  await expect.poll(() => device.calls('user/getUserInfoOther')).toHaveLength(1)
})

test('no row moves while the ads between them load for the first time', async ({ device }) => {
  const { page, top } = device
  await device.steer('signIn', 'buyer')
  // Runs in the page before its own scripts and notes on every frame where the row stands. The set
  // keeps different positions only: a row that stays gives "412", one that is pushed down gives
  // "380,412". The result goes into an attribute of the root element, where the test can read it.
  await page.addInitScript(() => {
    const places = new Set<number>()
    const note = () => {
      const row = [...document.querySelectorAll('button')].find(({ textContent }) => textContent?.trim() === '我要供货')
      if (row) places.add(Math.round(row.getBoundingClientRect().top))
      document.documentElement.dataset.places = [...places].join()
      requestAnimationFrame(note)
    }
    requestAnimationFrame(note)
  })
  // Has to be in place before the page opens. The 300 ms hold these requests back long enough for
  // the rows to be drawn without them, as otherwise a shift could go unseen.
  await page.route(/text=/, async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 300))
    await route.continue()
  })
  await device.open(ME)
  const picture = top.getByRole('button', { name: '积分商城' }).locator('img')
  // `naturalWidth` is 0 until the picture has loaded. Without this wait the check below could pass
  // simply because nothing had arrived yet.
  await expect.poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0)
  // One number without a comma means one position. An empty value fails too, so the row must
  // really have been found.
  await expect(page.locator('html')).toHaveAttribute('data-places', /^\d+$/)
})

test('figures that have not come are not 0, and come with the next look', async ({ device }) => {
  const { top } = device
  await device.steer('signIn', 'buyer')
  await loseReply(device, 'user/getUserInfoOther')
  await device.open(ME)
  // Matched by pattern because a button's name holds its figure as well as its label.
  const figures = ['商品收藏', '店铺收藏', '卡包', '返利金库'].map((name) => top.getByRole('button', { name: new RegExp(name) }))
  for (const figure of figures) await expect(figure).toHaveText(/--/)
  // Leaving by the tab bar and coming back, with no reload, has to be enough to fetch the figures
  // again.
  await top.getByLabel('主导航').getByRole('button', { name: '首页' }).click()
  await top.getByLabel('主导航').getByRole('button', { name: '我的' }).click()
  for (const figure of figures) await expect(figure).toHaveText(/\d/)
})

test('a user record that the server does not give is not asked for without end', async ({ device }) => {
  const { page, top } = device
  // Installed before the page opens, so that the timers the page sets can be run forward by hand.
  await page.clock.install()
  await device.steer('signIn', 'buyer')
  await device.open(ME)
  await expect(top.getByText('春天里花艺')).toBeVisible()
  // Bent only after the name is on screen: the page already holds a good record and must keep it
  // when later requests for it are refused.
  for (const api of ['user/daySign', 'user/getUserInfo']) await device.steer('bend', { api, reply: { code: 2010, msg: '用户信息已更新' } })
  const asked = async () => (await device.calls('user/getUserInfo')).length
  const before = await asked()
  await top.getByRole('button', { name: '签到领积分' }).click()
  await expect.poll(asked).toBeGreaterThan(before)
  // Eight rounds of 2200 ms are 17.6 s of the page's time, with a pause in each for requests under
  // way to finish. A page that asked again in every round would reach `before + 8`; three more are
  // tolerated.
  for (let round = 0; round < 8; round++) {
    await page.clock.runFor(2200)
    await idle(device)
  }
  expect(await asked()).toBeLessThanOrEqual(before + 3)
  await expect(top.getByText('春天里花艺')).toBeVisible()
})

test('the daily sign-in is stamped once the server took it', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  // Refuses the first attempt only; the second one reaches the server's normal answer.
  await device.steer('bend', { api: 'user/daySign', reply: { code: 1, msg: '签到未开始' }, times: 1 })
  await device.open(ME)
  const { page, top } = device
  await top.getByRole('button', { name: '签到领积分' }).click()
  await expect(page.getByText('签到未开始')).toBeVisible()
  await expect(page.getByText('签到未开始')).toBeHidden()
  await top.getByRole('button', { name: '签到领积分' }).click()
  await expect(top.getByText('今日已签到')).toBeVisible()
  await expect.poll(async () => (await device.calls('user/daySign')).at(-1)?.request).toMatchObject({ _reqkey: true })
})

test('a long press removes a mini-program, but for a fixed one, and only if the server agrees', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.steer('bend', { api: 'user/removeUserApp', reply: { code: 1, msg: '暂时不能移除' }, times: 1 })
  await device.open(ME)
  const { page, top } = device
  const question = page.getByText('确定要移除"花店记账本"吗？')
  // With 700 ms between press and release the click counts as a long press.
  const hold = (name: string) => top.getByRole('button', { name }).click({ delay: 700 })
  await hold('花艺课堂')
  await hold('花店记账本')
  await expect(question).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('暂时不能移除')).toBeVisible()
  await expect(page.getByText('暂时不能移除')).toBeHidden()
  // The refusal must leave the entry in place, which the second attempt also needs.
  await expect(top.getByRole('button', { name: '花店记账本' })).toBeVisible()

  // Planted so that the null at the end proves something: the record has to be deleted together
  // with the mini-program.
  await page.evaluate(() => localStorage.setItem('mp_ledger_info', '{"version":"1"}'))
  await hold('花店记账本')
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('移除"花店记账本"成功!')).toBeVisible()
  await expect(top.getByRole('button', { name: '花店记账本' })).toHaveCount(0)
  expect(await page.evaluate(() => localStorage.getItem('mp_ledger_info'))).toBeNull()
})

test('whoever buys at one sub-station has a tab bar of his own, until he is free again', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await userIs(device, { lockwhid: { id: 2, name: '嵩明站' } })
  await device.steer('bend', { api: 'user/getProfile', reply: { code: 0, data: {} } })
  const { page, top } = device
  // This script runs again on reload, while the marker in `sessionStorage` survives it. So the
  // station is written on the first load only; otherwise the reload below would put "2" back just
  // when the app is expected to forget it.
  await page.addInitScript(
    () => sessionStorage.getItem('set') ?? (sessionStorage.setItem('set', '1'), localStorage.setItem('vandrlockwhid', '2')),
  )
  await device.open(ME)
  const remembered = () => page.evaluate(() => localStorage.getItem('vandrlockwhid'))
  await expect(top.getByLabel('页面导航').getByRole('button', { name: '采购单' })).toHaveText(/^0/)
  await expect(top.getByLabel('主导航')).toHaveCount(0)
  await expect.poll(() => remembered()).toBe('2')

  // Takes the bent replies back, so the reload gets the account's own record, without the lock to
  // station 2.
  await device.steer('straighten')
  await page.reload()
  await expect(top.getByLabel('主导航')).toBeVisible()
  await expect(top.getByLabel('页面导航')).toHaveCount(0)
  await expect.poll(remembered).toBeNull()
})

test('whoever comes back from an office page sees fresh roles; other ways back ask nothing', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  // Deliberately ragged data: an empty entry, one with neither picture nor path, and below it a
  // sum given as text and a coupon of null. The page has to draw the rest regardless.
  const userApps = [{ title: '审核', path: '/pages/news/list?from=/xadmin/' }, null, { title: '没有图片也没有路径的一个名字很长的应用' }]
  await device.steer('bend', {
    api: 'user/getUserInfoOther',
    reply: { code: 0, data: { userApps, rebatemoney: '12345678.9', coupon: null, social: 'x' } },
  })
  await device.open(ME)
  const { page, top } = device
  await expect(top.getByRole('button', { name: /返利金库/ })).toHaveText(/12345678\.90/)
  const asked = async () => (await device.calls('user/getUserInfo')).length
  const before = await asked()
  // The number is how many further requests for the user the way back may cause. The entry with 0
  // must come first: the count is compared with the same `before` in both rounds, and the live
  // button, once shown, would spoil a later check for none.
  for (const [entry, more] of [
    ['帮助中心', 0],
    ['审核', 1],
  ] as const) {
    await top.getByRole('button', { name: entry }).click()
    await expect(page).not.toHaveURL(/home\/me$/)
    // Changed while the page is out of sight, so the live button appears only if the record was
    // fetched anew.
    await userIs(device, { flag: '[live]' })
    await page.goBack()
    await expect(top.getByRole('button', { name: '直播间' })).toHaveCount(more)
    await expect.poll(() => asked()).toBe(before + more)
  }
})

test('credit for purchases is opened after a question, and not asked for when the server refuses', async ({ device }) => {
  await device.steer('signIn', 'staff')
  await device.steer('bend', { api: 'pay/getDXMInfo', reply: { code: 1, msg: '暂不支持' }, times: 1 })
  await device.open(ME)
  const { page, top } = device
  await top.getByRole('button', { name: '信用买花' }).click()
  await expect(page.getByText('暂不支持')).toBeVisible()
  await expect(page.getByText('暂不支持')).toBeHidden()
  // Looked for after the refusal has come and gone, when a question that wrongly followed it would
  // be showing.
  await expect(page.getByText('您还没有开通，是否前往开通？')).toHaveCount(0)
  await top.getByRole('button', { name: '信用买花' }).click()
  await expect(page.getByText('您还没有开通，是否前往开通？')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page).toHaveURL(/home\/web/)
  // Three requests in order: the refused one, the one that led to the question, and the one after
  // consent, which alone carries `update`.
  await expect
    .poll(async () => (await device.calls('pay/getDXMInfo')).map(({ request }) => request.update))
    .toEqual([undefined, undefined, true])
})
