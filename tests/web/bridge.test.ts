/*
 * Tests the messages that pass between the app and a web page shown in its iframe. openWeb opens a
 * host page and gives the frame; tap and send make requests from inside it, and reply reads the
 * answers, which the trial page lists as JSON. The index given to reply counts the answers since
 * that page loaded, so an added request shifts the later ones. Pages of the app's own server get
 * what they ask for, while those of another site, made by elsewhere, are refused or need the
 * user's consent.
 */
import type { Frame } from '@playwright/test'
import { expect, test, type Device } from '../support/device'
import { fakeCamera, fakeNfc, printInCloud } from '../support/hardware'

/** Opens the server's trial page above the news, and gives its frame. */
async function openWeb(device: Device, { host = '/pages/home/web', address = '/t1.html' } = {}): Promise<Frame> {
  await device.steer('signIn', 'buyer')
  // Gives the host a page to go back to; its title 开发中... is how later tests see that the host has
  // closed.
  await device.open('/pages/home/blank')
  await device.open(`${host}?urlb64=${btoa(address)}`)
  // page.frame does not wait and gives null for a frame that is not there, so the heading is
  // awaited first.
  await expect(device.top.frameLocator('iframe').getByRole('heading')).toBeVisible()
  return device.page.frame({ url: /t1\.html/ })!
}

/** The same server by another name is another site. */
function elsewhere({ origin }: Device): string {
  // The app parameter is built before the host name is swapped, so it still names the app's origin
  // while the page itself comes from the other one. The port stays the same.
  const address = new URL(`/t1.html?app=${new URL(origin).origin}`, origin)
  address.hostname = address.hostname === 'localhost' ? '127.0.0.1' : 'localhost'
  return address.href
}

const tap = (frame: Frame, name: string) => frame.getByRole('button', { name, exact: true }).click()
/**
 * The message is spread last, so a test can put its own _cbk in place of 'answer'.
 */
const send = (frame: Frame, message: object) => frame.evaluate((each) => (window as any).send(each), { _cbk: 'answer', ...message })

/**
 * Reading the text waits until the item exists, so this also serves to wait for an answer.
 */
async function reply(frame: Frame, index: number): Promise<any> {
  return JSON.parse((await frame.getByRole('listitem').nth(index).textContent())!)
}

test('a page of our own scans, prints, gets a token and calls a service', async ({ device }) => {
  const camera = await fakeCamera(device.page)
  const web = await openWeb(device)
  await camera.show('D-77')
  await tap(web, '扫码')
  expect(await reply(web, 0)).toEqual({ _cbk: 'answer', _i: 0, res: 'D-77' })
  await tap(web, '打印标签')
  // Printing covers the web page with the app's own; the answer comes after printInCloud has
  // finished the job there.
  await expect(device.top.locator('iframe')).toBeHidden()
  expect(await printInCloud(device)).toBe('红玫瑰 A级 10扎')
  expect((await reply(web, 1)).res).toEqual({ ok: true, vars: { gap: 2, offsetx: 0, offsety: 0, speed: 7, count: 10 } })
  await tap(web, '获取令牌')
  expect((await reply(web, 2)).res).toMatchObject({ userid: 1 })
  await tap(web, '调用服务')
  await expect(device.page.getByText('来自网页的提示')).toBeVisible()
  expect((await reply(web, 3)).res).toEqual({ call: '$toast', return: {} })
  // Not every function can be called: $toast went through above, while $callapi gets an error with
  // code -1.
  await send(web, { action: 'call', func: '$callapi' })
  expect((await reply(web, 4)).res).toEqual({ error: '方法错误，请升级APP:$callapi', code: -1 })
  await tap(web, '应用授权')
  expect((await reply(web, 5)).res).toEqual({ error: '未知的动作，请升级APP:startAppAuth', code: -1 })
  // none of the answers lies in the way back
  await device.page.goBack()
  await expect(device.title).toHaveText('开发中...')
})

test('the full-screen host reads tags, loses no answer that follows another at once, and calls functions', async ({ device }) => {
  const nfc = await fakeNfc(device.page)
  const web = await openWeb(device, { host: '/pages/utils/web' })
  expect(await web.evaluate(() => navigator.userAgent)).toMatch(/ VANDR\/6\.0\.1$/)
  await tap(web, '开始NFC')
  // The reader has to report its start before the tag is held to it.
  await reply(web, 0)
  await nfc.touch('2084282884')
  await tap(web, '停止NFC')
  // For a _cbk of this form the answer holds res alone, without _cbk and _i.
  await send(web, { action: 'startAppAuth', _cbk: 'page_cbk2_1' })
  expect(await reply(web, 4)).toEqual({ res: expect.stringMatching(/^[\da-f-]{36}$/) })
  // Stopping brings two answers in a row, the stop itself and a null, which is why the
  // authorisation is number 4.
  expect(await Promise.all([0, 1, 2, 3].map(async (index) => (await reply(web, index)).res))).toEqual([
    { type: 'start', result: true },
    { type: 'scan', result: '2084282884' },
    { type: 'stop', result: true },
    null,
  ])
})

test('the host closes from under the page that it has opened', async ({ device }) => {
  await tap(await openWeb(device), '打开新闻并关闭')
  await expect(device.title).toHaveText('新闻公告')
  // The host is gone although the news lies on top of it, so 返回 leads straight to the page below
  // both.
  await expect(device.page.locator('iframe')).toHaveCount(0)
  await expect(device.page).toHaveURL(/#\/pages\/news\/list$/)
  await device.top.getByLabel('返回').click()
  await expect(device.title).toHaveText('开发中...')
})

test('a foreign page is answered through our script, and trusted with nothing', async ({ device }) => {
  const web = await openWeb(device, { address: elsewhere(device) })
  await expect(device.title).toHaveText('网页接口测试')
  await tap(web, '获取令牌')
  await send(web, { action: 'call', func: '$getStorage', args: ['_token'] })
  // The foreign page gets an answer, but an empty one, and the check further down shows that no
  // token was asked of the server.
  expect(await reply(web, 0)).toEqual({ _cbk: 'answer', _i: 0, res: null })
  expect((await reply(web, 1)).res.code).toBe(-1)
  await send(web, { action: 'print', data: { apiname: 'user/closeAccount' } })
  expect(await reply(web, 2)).toEqual({ _cbk: 'answer', _i: 2 })
  expect(await device.calls('user/getAuthToken')).toEqual([])
  // A message can also be sent as a navigation, with its JSON in base64 as the path. Closing is
  // granted to a foreign page too.
  await web.evaluate(() => location.assign(`https://bridge.vandoro.invalid/${btoa('{"action":"close"}')}`))
  await expect(device.title).toHaveText('开发中...')
})

test('a foreign page is authorised only when the user allows it', async ({ device }) => {
  const web = await openWeb(device, { host: '/pages/utils/web', address: elsewhere(device) })
  // Finding the dialog by the foreign host also proves that the question names who is asking.
  const question = device.page.getByRole('dialog').filter({ hasText: new URL(elsewhere(device)).host })
  await send(web, { action: 'startAppAuth' })
  await question.getByRole('button', { name: '取消' }).tap()
  expect((await reply(web, 0)).res).toBeNull()
  expect(await device.calls('user/readyWebAppAuth')).toEqual([])
  await expect(question).toBeHidden()
  // A refusal is not remembered: the second request asks again and can be allowed.
  await send(web, { action: 'startAppAuth' })
  await question.getByRole('button', { name: '确定' }).tap()
  expect((await reply(web, 1)).res).toMatch(/^[\da-f-]{36}$/)
})

test('a foreign page can neither pass for the app nor take its place', async ({ device }) => {
  const address = elsewhere(device)
  const web = await openWeb(device, { host: '/pages/utils/web', address })
  await expect(device.top.getByText(`网页由 ${new URL(address).host} 提供`)).toBeVisible()
  await expect(device.top.getByLabel('关闭')).toBeVisible()
  // After a click a browser may let a frame navigate the top window. Without it the refusal below
  // could be the browser's usual one and would prove less.
  await web.getByRole('heading').click()
  await expect(web.evaluate(() => (top!.location.href = location.href))).rejects.toThrow(/SecurityError|permission/)
})

test('the bar comes also when a page of our own leads on to another site', async ({ device }) => {
  const web = await openWeb(device, { host: '/pages/utils/web' })
  await expect(device.top.getByLabel('关闭')).toBeHidden()
  await web.evaluate((address) => location.assign(address), elsewhere(device))
  await expect(device.top.getByText(`网页由 ${new URL(elsewhere(device)).host} 提供`)).toBeVisible()
})

test('an answer is not handed to the page that has followed the one that asked', async ({ device }) => {
  const web = await openWeb(device)
  // The delay holds the token back until the frame has moved on to its next page.
  await device.steer('bend', { api: 'user/getAuthToken', delay: 1500 })
  // The wait starts before the tap, so the response cannot slip past it.
  const answered = device.page.waitForResponse(/getAuthToken/)
  await tap(web, '获取令牌')
  await web.goto(`${device.origin}t1.html?next`)
  await answered
  await tap(web, '未知动作')
  // A list of one pattern also demands exactly one item: a late token answer would make a second.
  await expect(web.getByRole('listitem')).toHaveText([/未知的动作/])
})
