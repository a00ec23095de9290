/*
 * Follows the app from its start over lost connections to its restarts and updates. The server
 * side is steered through the device: it sends notices, cuts the connection, bends replies and
 * announces releases. Time is set by Playwright's clock where a test depends on hours or delays. A
 * restart is recognised by a mark on the old document that is gone, or by a further request for
 * the user. Tests for something that must not happen first wait until the app is idle.
 */
import { createHash } from 'node:crypto'
import { answered, idle } from '../support/answers'
import { expect, test, type Device } from '../support/device'

interface BusClient {
  cid: number
  attached: Record<string, unknown>
}
const busClients = (device: Device) => device.steer<BusClient[]>('busClients')

test('notices open their links on a signed-in phone, also after its connection was cut', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open('/pages/news/list')
  // There may be no client yet on the first tries, hence the optional access inside the poll.
  await expect
    .poll(async () => (await busClients(device))[0]?.attached)
    .toMatchObject({ user_id: 1, version: '6.0.1', platform: 'app-plus' })
  // Kept for comparison with the connection that follows the cut.
  const [before] = await busClients(device)
  await expect.poll(() => device.calls('user/registerClient')).toHaveLength(1)

  await device.steer('notice', { type: 'link', link: '/pages/news/detail?id=5', title: '到货' })
  await expect(device.title).toHaveText('新闻资讯')

  await device.steer('cutBus')
  // Exactly one client may be left. Its number can differ, but it must have attached the same data
  // as before; the longer timeout leaves room for connecting again.
  await expect.poll(() => busClients(device), { timeout: 10_000 }).toEqual([{ cid: expect.any(Number), attached: before!.attached }])
  await device.steer('notice', { type: 'link', link: '/pages/news/list' })
  await expect(device.title).toHaveText('新闻公告')
})

test('after a start without a server the city and the notices come with the first answer', async ({ device }) => {
  const { page, top } = device
  await device.steer('signIn', 'buyer')
  await device.open('/pages/home/home')
  const city = top.getByRole('button', { name: /选择收货地址$/ })
  await expect(city).not.toHaveText(/请选地址/)
  // Read only after the placeholder 请选地址 has gone, so that it is a real city that must return
  // later.
  const name = await city.innerText()

  await page.route('**/api/new/**', (route) => route.abort())
  // Listening starts before the reload, since the request fails early in the start.
  const lost = page.waitForEvent('requestfailed', (request) => request.url().endsWith('pre/getSetting'))
  await page.reload()
  await lost
  // The server can be reached again from here, and the tap on 重新加载 brings the first answer.
  await page.unrouteAll()
  await top.getByRole('button', { name: '重新加载' }).click()
  await expect(city).toHaveText(name)
  // The last client is the one of this start; one from before the reload may still be listed.
  await expect.poll(async () => (await busClients(device)).at(-1)?.attached).toMatchObject({ user_id: 1 })
})

test('settings that were lost are asked for again on the next page', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  // Without times the failure lasts until straighten, so the first page cannot get its settings
  // however often it asks.
  await device.steer('bend', { api: 'pre/getSetting', status: 502 })
  await answered(device, 'pre/getSetting', () => device.open('/pages/news/list'))
  await device.steer('straighten')
  await device.open('/pages/home/me')
  await expect.poll(async () => (await busClients(device))[0]?.attached).toMatchObject({ user_id: 1 })
})

test('a visitor has no connection and is asked nothing; a launch link opens its page once', async ({ device }) => {
  const { page, top } = device
  // Three things are in one address: who recommended the app, the page to launch and an ordinary
  // page in the hash. The launch page ends up on top and the ordinary one lies beneath it.
  await page.goto(`/?_ruid=77&launch=${encodeURIComponent('web+vandoro://pages/news/detail?id=3')}#/pages/news/list`)
  await expect(device.title).toHaveText('新闻资讯')
  await expect(page).toHaveURL(/\/#\/pages\/news\/detail\?id=3$/)
  await expect.poll(async () => (await device.calls('user/setPromoteUser')).map(({ request }) => request.ruid)).toEqual(['77'])
  await top.getByLabel('返回').click()
  // Coming back to the foreground is a moment at which the launch link could be handled again. The
  // title must stay that of the page beneath.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await idle(device)
  await expect(device.title).toHaveText('新闻公告')
  expect(await busClients(device)).toEqual([])
  expect(await device.calls('user/registerClient')).toEqual([])
})

test('more than six hours after the last look the app starts anew, as soon as nothing is lost by it', async ({ device }) => {
  const { page } = device
  // the app looks after itself once its first page stands
  await page.addInitScript(() => localStorage.removeItem('scene'))
  const looksAfterItself = () => page.waitForFunction(() => localStorage.getItem('scene') !== null)
  // Installed before the first page opens, so that the app's own first look is already at this
  // time.
  await page.clock.install({ time: new Date('2026-03-01T08:00:00') })
  await device.open('/pages/home/me')
  await looksAfterItself()
  await device.open('/pages/other/feedback')
  const text = device.top.getByRole('textbox').first()
  await text.fill('写到一半')
  const comeBack = async (time: string) => {
    // The mark lives in the document and disappears only when a new one is loaded; moving between
    // pages keeps it.
    await page.evaluate(() => (document.body.dataset.old = 'yes'))
    await page.clock.setSystemTime(new Date(time))
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  }
  const isNew = () => expect(page.locator('body:not([data-old])')).toBeAttached()
  await comeBack('2026-03-01T13:59:59')
  // From 08:00:00 to 13:59:59 is a second short of six hours. From then to 20:00:01 it is six
  // hours and two seconds, so a restart is due, but the unsent text holds it back.
  await comeBack('2026-03-01T20:00:01')
  await expect(text).toHaveValue('写到一半')
  await page.goBack()
  // Leaving the form is enough to let the restart happen, and it keeps the page gone back to.
  await isNew()
  await expect(page).toHaveURL(/home\/me$/)
  await looksAfterItself()
  await comeBack('2026-03-02T08:00:00')
  await isNew()
  // After twelve hours the app begins at its home page instead of the page it was on.
  await expect(page).toHaveURL(/home\/home$/)

  // a locked buyer stands in his hall, and seldom on a tab page
  await device.steer('signIn', 'buyer')
  // Both take effect with the reload, when the app asks for the user again.
  await device.steer('user', { lockwhid: { id: 2, name: '成都分站' } })
  await page.reload()
  await expect(page).toHaveURL(/mall\/index\?expand=true$/)
  await looksAfterItself()
  await comeBack('2026-03-03T08:00:00')
  await isNew()
  await expect(page).toHaveURL(/mall\/index\?expand=true$/)
})

test('where the server wants a new start each time, the app starts anew once and stays', async ({ device }) => {
  const { page } = device
  await page.clock.install()
  // Every answer asks for a restart, so an app that simply obeyed would go round for ever.
  await device.steer('bend', { api: 'user/getUserInfo', reply: { code: 1100, msg: '请重新启动应用' } })
  const starts = async () => (await device.calls('user/getUserInfo')).length
  await device.open('/pages/home/home')
  for (const start of [1, 2]) {
    await expect.poll(starts).toBe(start)
    await expect(page.getByText('请重新启动应用')).toBeVisible()
    // The app waits a moment after the message before it starts anew; this lets that time pass. In
    // the second round the same time passes, yet no third start may follow.
    await page.clock.runFor(2200)
  }
  await idle(device)
  expect(await starts()).toBe(2)
})

test.describe('an iPhone', () => {
  test.use({ userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X) AppleWebKit/605.1.15 Mobile/15E148 Safari/604.1' })

  test('starts anew when its network is back, once a day, and only where nothing is lost by it', async ({ device }) => {
    const { page } = device
    // Going offline and online again makes the browser fire its online event.
    const loseNetwork = async () => {
      await page.context().setOffline(true)
      await page.context().setOffline(false)
    }
    const isBack = () => page.evaluate(() => new Promise<void>((done) => addEventListener('online', () => done(), { once: true })))
    const starts = async () => (await device.calls('user/getUserInfo')).length
    const staysAfterGap = async () => {
      await page.evaluate(() => (document.body.dataset.old = 'yes'))
      // The listener is set up before the network goes, so the event has surely reached the page
      // when the check follows.
      await Promise.all([isBack(), loseNetwork()])
      await idle(device)
      await expect(page.locator('body[data-old]')).toBeAttached()
    }
    await device.steer('signIn', 'buyer')
    // The value is a JSON string, quotes included, and is set for every new document, so a restart
    // finds it as well.
    await page.addInitScript(() => localStorage.setItem('placeorder_tag', '"promote"'))
    await device.open('/pages/home/placeorder')
    // the app looks after itself once its first page stands
    await page.waitForFunction(() => localStorage.getItem('scene') !== null)
    await device.top.getByRole('button', { name: '采购', exact: true }).first().click()
    await expect(device.top.getByRole('dialog')).toBeVisible()
    // An open dialog counts as something to lose, just as the typed text further down does.
    await staysAfterGap()
    await page.goBack()
    await expect(device.top.getByRole('dialog')).toBeHidden()
    await device.open('/pages/other/feedback')
    await device.top.getByRole('textbox').first().fill('写到一半')
    await staysAfterGap()

    await page.goBack()
    await expect(page).toHaveURL(/placeorder$/)
    const before = await starts()
    // Removed so that its return shows when the new start has finished its first look.
    await page.evaluate(() => localStorage.removeItem('scene'))
    // Not awaited through isBack, because the restart replaces the document in which that listener
    // would wait.
    await loseNetwork()
    await expect.poll(starts).toBe(before + 1)
    await page.waitForFunction(() => localStorage.getItem('scene') !== null)
    // The day's restart has been used up, so a second gap changes nothing even though nothing
    // would be lost.
    await staysAfterGap()
  })
})

test.describe('a newer version', () => {
  const apk = Buffer.from('a full package')
  // The hex SHA-256 of exactly the bytes that the route below serves.
  const digest = createHash('sha256').update(apk).digest('hex')
  const launchWith = async (device: Device, release: object) => {
    await device.page.clock.install()
    await device.page.route('**/vandoro.apk', (route) => route.fulfill({ body: apk }))
    // The release comes last in the spread, so a test can replace the version too.
    await device.steer('release', { version: '6.0.10', explain: '新增行情曲线', url: 'https://example.com/app', ...release })
    await device.open('/pages/news/list')
    await expect(device.title).toHaveText('新闻公告')
    // The app looks for a new version some time after its start; this carries the clock past that
    // moment.
    await device.page.clock.runFor(5200)
  }

  test('as a full package is downloaded when it is genuine', async ({ device }) => {
    const { page } = device
    // Both kinds are offered here, and the full package is the one taken.
    await launchWith(device, { apk: './vandoro.apk', wgt: './patch.wgt', digest })
    await expect(page.getByText('发现新版本 6.0.10')).toBeVisible()
    const download = page.waitForEvent('download')
    await page.getByRole('button', { name: '确定' }).click()
    expect((await download).suggestedFilename()).toBe('vandoro-6.0.10.apk')
  })

  test('as a full package with another digest is refused', async ({ device }) => {
    const { page } = device
    // An x is no hex digit, so this can never equal a real digest.
    await launchWith(device, { apk: './vandoro.apk', digest: digest.replace(/^./, 'x') })
    await page.getByRole('button', { name: '确定' }).click()
    await expect(page.getByText('安装APK失败是否手动下载?')).toBeVisible()
  })

  test('as a patch starts the app anew', async ({ device }) => {
    const { page } = device
    await launchWith(device, { wgt: './patch.wgt' })
    await page.getByRole('button', { name: '确定' }).click()
    await expect(page.getByText('安装更新成功，是否重启应用？')).toBeVisible()
    await page.getByRole('button', { name: '确定' }).click()
    // The app stood on the news list, so arriving at the home page shows the new start.
    await expect(page).toHaveURL(/#\/pages\/home\/home$/)
  })

  test('that is the own one or an older one is none', async ({ device }) => {
    await launchWith(device, { version: '6.0.1' })
    // The check must have been asked for, or the absence of a message would say nothing.
    await expect.poll(() => device.calls('pre/checkUpdateV2')).toHaveLength(1)
    await expect(device.page.getByText('发现新版本')).toBeHidden()
  })
})
