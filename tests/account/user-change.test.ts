/*
 * Tests what becomes of pages, typed text, connections and requests when the user of a device
 * changes: by expiry, by a switch of account, by signing out, or from another tab. Most scenarios
 * put the buyer on a page, change the user behind it with steer, switchToFlorist or a second tab,
 * and then look at what is left on screen and what reached the server. Tabs made by secondTab
 * share one browser context, hence one localStorage, where the key _account tells whose turn it
 * is. The buyer and the florist have different names, so a leftover can be recognised by its text.
 */
import { pastOrder } from '../orders/sample-orders'
import { solveCaptcha } from '../support/captcha'
import { Device, expect, test } from '../support/device'
import { agree, button, toast } from './steps'

const BUYER = '13800000001'
const FLORIST = '13800000010'

// each goes a long way, through several pages or tabs
test.describe.configure({ timeout: 90_000 })

const question = (device: Device) => device.page.getByRole('dialog').filter({ hasText: '是否现在去登录' })
const nameField = (device: Device) => device.top.getByRole('textbox').first()

async function signIn(device: Device, phone: string): Promise<void> {
  // Expects the sign-in page with the policy still up. No fake clock is installed here, so this
  // tap waits out the real countdown until the button is called exactly "同意".
  await button(device, '同意').tap()
  await button(device, '用户名密码登录').tap()
  await device.top.getByText('已阅读并同意').tap()
  await device.top.getByLabel('手机号码').fill(phone)
  await device.top.getByLabel('登录密码').fill('flower123')
  await button(device, '登录').tap()
  await solveCaptcha(device)
  await toast(device, '登录成功')
  // Returns only after the sign-in page is left, so that callers look at the page that follows it.
  await expect(device.page).not.toHaveURL(/other\/login/)
}

async function switchToFlorist(device: Device): Promise<void> {
  // Has to come before the account page is opened, as the florist is tapped in its list right
  // away.
  await device.steer('signedInBefore', 'florist')
  await device.open('/pages/other/account')
  await button(device, /^半夏花坊/).tap()
  await agree(device)
  // Waits until the row marked as the current account is the florist's, so callers go on with a
  // finished switch and not one under way.
  await expect(device.top.getByRole('listitem').filter({ has: device.page.getByLabel('当前账号') })).toContainText('半夏花坊')
}

async function typeNewName(device: Device): Promise<void> {
  await device.steer('signIn', 'buyer')
  const { userWork } = await device.api('pre/getDataDicSet', { types: 'userWork,' })
  await device.steer('user', { work: userWork[0].id, gender: 1, birthday: { date: '1990-03-08' }, address: '斗南街1号' })
  // Opening this page first puts it beneath the form, and it is where several tests expect to end
  // up once the form is gone.
  await device.open('/pages/home/me')
  await device.open('/pages/me/setinfo')
  // The name is typed but not saved. It differs from the stored "春天里花艺", which is how the tests
  // tell typed text from a fresh load.
  await nameField(device).fill('春天里二店')
}

/** The buyer is told at "保存" that the sign-in has expired. */
async function expireInProfile(device: Device): Promise<void> {
  await typeNewName(device)
  // Without an account name this ends the buyer's sign-in behind the page's back; the page learns
  // of it from its next request, the save below.
  await device.steer('signIn')
  await button(device, '保存').tap()
}

async function secondTab(device: Device): Promise<Device> {
  // A page of the same context shares localStorage with the first tab, and the copied token lets
  // both Device objects speak for the same device.
  return Object.assign(new Device(await device.page.context().newPage(), device.origin), { token: device.token })
}

/** Whatever a page asks the server for makes it follow the user, and the form may have closed by now. */
const saveIfOpen = ({ page }: Device) =>
  page.evaluate(() => [...document.querySelectorAll('button')].find(({ textContent }) => textContent === '保存')?.click())

/** A tab in the background may hear nothing of the others. */
const keepAsleep = ({ page }: Device) => page.addInitScript(() => addEventListener('storage', (event) => event.stopImmediatePropagation()))

test('after an expiry the same user finds what he typed', async ({ device }) => {
  await expireInProfile(device)
  await agree(device)
  await signIn(device, BUYER)
  await expect(nameField(device)).toHaveValue('春天里二店')
})

test('after an expiry another user finds none of the pages of the first', async ({ device }) => {
  await expireInProfile(device)
  await agree(device)
  await signIn(device, FLORIST)
  await expect(device.page).toHaveURL(/home\/me$/)
  await expect(device.top.getByLabel('个人信息')).toContainText('半夏花坊')
  // Counts the pages in the document, hidden ones included, so a form of the buyer kept beneath
  // the visible page would be noticed.
  await expect(device.page.locator('.page')).toHaveCount(1)
})

// Two ways to refuse: cancel the question itself, or agree to it and then turn down the policy on
// the sign-in page. Both have to end in the same state.
for (const [how, refuse] of Object.entries({
  'declines the question': (device: Device) => question(device).getByRole('button', { name: '取消' }).tap(),
  'leaves the sign-in page': (device: Device) => agree(device).then(() => button(device, '拒绝').tap()),
})) {
  test(`who ${how} after an expiry is a visitor whose page stands, until another account is chosen`, async ({ device }) => {
    await device.steer('signedInBefore', 'florist')
    await expireInProfile(device)
    await toast(device, '登录已过期')
    await refuse(device)
    await expect(nameField(device)).toHaveValue('春天里二店')
    await switchToFlorist(device)
    // The step back leads from the account page past the buyer's form, which the switch has
    // removed, to a page that now shows the florist.
    await device.page.goBack()
    await expect(device.page).toHaveURL(/home\/me$/)
    await expect(device.top.getByLabel('个人信息')).toContainText('半夏花坊')
  })
}

test('after an expiry a second tab leaves the page of the first as it is; a reload says what has happened', async ({ device }) => {
  await typeNewName(device)
  await device.steer('signIn')
  const tab = await secondTab(device)
  await tab.open('/pages/home/me')
  await expect(tab.top.getByText('春天里花艺')).toHaveCount(0)
  // The second tab finds nobody signed in and writes that to the shared storage. Waiting for it
  // makes sure there was something to hear before the first tab is checked to have kept its text.
  await expect.poll(() => device.page.evaluate(() => localStorage.getItem('_account'))).toBe('-1')
  await expect(nameField(device)).toHaveValue('春天里二店')

  await device.steer('signIn', 'buyer')
  await device.page.reload()
  // The reload drops the typed name and shows the stored one, so the buyer is properly signed in
  // again before the second expiry.
  await expect(nameField(device)).toHaveValue('春天里花艺')
  await device.steer('signIn')
  await device.page.reload()
  await toast(device, '登录已过期')
})

test('two tabs with different device tokens agree on one, and ask no more than they need', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open('/pages/home/me')
  await expect(device.top.getByText('春天里花艺')).toBeVisible()
  const tab = await secondTab(device)
  // Init scripts run on each load, but the storage should be emptied on the first one only. The
  // flag sits in sessionStorage, which belongs to this tab and outlives its reloads.
  await tab.page.addInitScript(() => sessionStorage.getItem('cleared') || (localStorage.clear(), sessionStorage.setItem('cleared', 'yes')))
  let asked = 0
  // Listening on the context counts the requests of both tabs together. Tabs that kept overwriting
  // each other's token would go on asking, and the total would pass the limit.
  device.page.context().on('request', (request) => request.url().endsWith('/getUserInfo') && asked++)
  await tab.open('/pages/home/me')
  await expect(device.top.getByText('春天里花艺')).toHaveCount(0)
  await device.page.waitForLoadState('networkidle')
  // The extra second lets a late round of requests show itself before the count is judged.
  await device.page.waitForTimeout(1000)
  expect(asked).toBeLessThan(8)
})

test('a switch closes the chat with its connection, and sets the tab up anew', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open('/pages/home/home')
  await device.open('/pages/chat/chat')
  // the home page's pictures are still being drawn
  await device.top.getByText('客服小蔡').waitFor()
  await switchToFlorist(device)
  await expect.poll(() => device.steer('chatLines')).toBe(0)
  // The number of loads so far. Exactly one more after the step back means that the home page was
  // built anew, neither kept as it was nor loaded twice.
  const { length } = await device.calls('mall/getIndexData')
  await device.page.goBack()
  await expect(device.page).toHaveURL(/home\/home$/)
  await expect.poll(() => device.calls('mall/getIndexData')).toHaveLength(length + 1)
})

test('a user who was asked for before the sign-out is not signed in again', async ({ device, page }) => {
  await device.steer('signIn', 'buyer')
  await device.open('/pages/home/me')
  await expect(device.top.getByText('春天里花艺')).toBeVisible()
  let answer!: () => Promise<void>
  await page.route(
    /getUserInfo$/,
    async (route) => {
      // The reply is fetched while the buyer is still signed in but held back until answer is
      // called, so it reaches the page after the sign-out with outdated content. Until this line
      // has run, answer is unset and must not be called.
      const response = await route.fetch()
      answer = () => route.fulfill({ response })
    },
    { times: 1 },
  )
  await device.open('/pages/other/setting')
  await button(device, '退出登录').tap()
  await agree(device)
  await expect(page).toHaveURL(/home\/me$/)
  await Promise.all([page.waitForEvent('requestfinished', (request) => request.url().endsWith('getUserInfo')), answer()])
  // From here on getUserInfo fails, so no fresh reply can put right what the late one may have
  // done.
  await device.steer('bend', { api: 'user/getUserInfo', status: 502 })
  await device.open('/pages/other/setting')
  // Seeing this button first proves the page is drawn; the absence checked next would also hold on
  // an empty page.
  await expect(button(device, '账号切换')).toBeVisible()
  await expect(button(device, '退出登录')).toHaveCount(0)
})

test('the pages of a user who has given way go before the server has answered', async ({ device, page }) => {
  await device.steer('signIn', 'buyer')
  await device.open('/pages/me/wallet')
  await expect(device.top.getByText('2680.50', { exact: true })).toBeVisible()
  // A handler that does nothing leaves the request hanging, so the wallet has to go on the
  // strength of the storage entry alone.
  await page.route(/getUserInfo$/, () => {})
  await page.evaluate(() => {
    // A tab gets no storage event for its own writes, so the pageshow event is what makes the app
    // look at the new value.
    localStorage.setItem('_account', '10')
    dispatchEvent(new Event('pageshow'))
  })
  await expect(page.getByText('2680.50')).toHaveCount(0)
})

test('another tab follows a switch, on the notice bus too', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open('/pages/me/wallet')
  await expect(device.top.getByText('2680.50', { exact: true })).toBeVisible()
  await switchToFlorist(await secondTab(device))
  await expect(device.page.getByText('2680.50')).toHaveCount(0)
  const usersOnBus = async () =>
    (await device.steer<{ attached: { user_id: number } }[]>('busClients')).map((each) => each.attached.user_id)
  // Both tabs have to be on the bus as the florist, whose id is 10. A first tab still attached as
  // the buyer would make the list differ.
  await expect.poll(usersOnBus).toEqual([10, 10])
})

test('a tab that has not heard of a switch sends nothing of the user before', async ({ device, page }) => {
  // Has to come before the first page is opened: the listener is then registered ahead of the
  // app's, and stopImmediatePropagation keeps the event from those after it.
  await keepAsleep(device)
  await typeNewName(device)
  await switchToFlorist(await secondTab(device))
  await saveIfOpen(device)
  await expect(page).toHaveURL(/home\/me$/)
  // The name typed by the buyer must not be saved under the florist, even though "保存" was tapped
  // if the form was still there.
  expect(await device.calls('user/saveUserInfo')).toEqual([])
})

test('a switch whose tab is closed before the reply is found out before anything is sent', async ({ device, page }) => {
  await keepAsleep(device)
  await typeNewName(device)
  const tab = await secondTab(device)
  await device.steer('signedInBefore', 'florist')
  await tab.open('/pages/other/account')
  // The fetch lets the server carry out the switch, but the tab closes before it gets the reply,
  // so it cannot tell the other tab through storage.
  await tab.page.route(/switchLoginUser$/, (route) => route.fetch().then(() => tab.page.close()))
  await button(tab, /^半夏花坊/).tap()
  await Promise.all([tab.page.waitForEvent('close'), agree(tab)])
  await saveIfOpen(device)
  await expect(page).toHaveURL(/home\/me$/)
  expect(await device.calls('user/saveUserInfo')).toEqual([])
})

test('the question of the user before is not put to the next', async ({ device, page }) => {
  await device.steer('signIn', 'buyer')
  await device.open('/pages/other/setting')
  await button(device, '退出登录').tap()
  await expect(page.getByText('确定要注销登录吗')).toBeVisible()
  await switchToFlorist(await secondTab(device))
  await expect(page.getByText('确定要注销登录吗')).toBeHidden()
})

for (const [how, change] of Object.entries<(device: Device) => Promise<unknown>>({
  'after a reload': async (device) => {
    await device.open('/pages/other/help')
    await device.page.reload()
    await switchToFlorist(device)
    // a step back that comes while the app itself steps back is lost
    await expect.poll(() => device.page.evaluate(() => history.state.position)).toBe(1)
    await device.page.goBack()
  },
  'while the tab was elsewhere': async (device) => {
    // The buyer's pages are away from the screen while the switch happens, and come back through
    // the browser's history.
    await device.page.goto('about:blank')
    await switchToFlorist(await secondTab(device))
    await device.page.goBack()
  },
  'while he could not be loaded': async (device) => {
    // The route applies to this page alone. Its reload has to manage without getUserInfo and still
    // shows the buyer's addresses, while the second tab can load users and switch.
    await device.page.route(/getUserInfo$/, (route) => route.abort())
    await device.page.reload()
    await expect(device.top.getByText('林春天（翠湖店）')).toBeVisible()
    await switchToFlorist(await secondTab(device))
  },
})) {
  test(`no page is left of a user who gave way ${how}`, async ({ device, page }) => {
    await device.steer('signIn', 'buyer')
    await device.open('/pages/home/me')
    await device.open('/pages/me/address/list')
    await expect(device.top.getByText('林春天（翠湖店）')).toBeVisible()
    await change(device)
    await expect(page).toHaveURL(/home\/(me|home)$/)
  })
}

test('an invoice title is filled in only for the user who left it', async ({ device, page }) => {
  async function openInvoice(account: string) {
    await device.steer('signIn', account)
    // api is handed over as a bare function, so it is bound to keep its device. The order looked
    // up belongs to the account signed in just before.
    const { boid, id } = await pastOrder({ api: device.api.bind(device) }, 'finished')
    // Leaving the app makes the next open a full load, so a title that comes back must have been
    // kept outside the page's memory.
    await page.goto('about:blank')
    await device.open(`/pages/me/order/invoice/edituser?boid=${boid}&oids=${id}`)
    await device.top.getByText('个人/非企业').tap()
  }
  await openInvoice('buyer')
  for (const [label, text] of Object.entries({ 姓名: '李春', 电话: BUYER, 邮箱: 'li@example.com' }))
    await device.top.getByLabel(label).fill(text)
  await device.top.getByRole('button', { name: /提交|申请|确定/ }).tap()
  await toast(device, '申请成功')
  await openInvoice('florist')
  await expect(device.top.getByLabel('姓名')).toHaveValue('')
  await openInvoice('buyer')
  await expect(device.top.getByLabel('姓名')).toHaveValue('李春')
})

test('a visitor without a zone who signs in keeps the product, with the prices of his zone', async ({ device }) => {
  // One reply without data leaves the visitor without a zone; calls after it are answered
  // normally.
  await device.steer('bend', { api: 'main/getUserArea', reply: { code: 0 }, times: 1 })
  await device.open('/pages/mall/detail?pid=1011')
  await expect(device.title).toContainText('卡罗拉')
  await device.open('/pages/other/login')
  await signIn(device, BUYER)
  // Two requests are expected: the visitor's without a zone, then one with the zone after the
  // sign-in. The product page stays, but its prices are asked for again.
  await expect.poll(async () => (await device.calls('mall/getProductdetail')).map(({ request }) => !!request._zrid)).toEqual([false, true])
})

test('the push switch that is turned off and on again ends on, at the server too', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open('/pages/other/setting')
  const push = device.top.getByRole('switch', { name: '接收通知' })
  await expect(push).toBeChecked()
  // Slows the first save so that the second tap falls into it. Were both sent side by side, the
  // late "off" could overwrite the "on".
  await device.steer('bend', { api: 'user/setUserSetting', delay: 1500, times: 1 })
  await push.tap()
  await push.tap()
  await expect.poll(async () => (await device.calls('user/setUserSetting')).map(({ request }) => request.apppush)).toEqual([false, true])
  await expect(push).toBeChecked()
  expect(await device.api('user/getUserSetting')).toMatchObject({ apppush: true })
})
