/*
 * Checks that the home page and other lists of goods follow the zone of the user, however late it
 * becomes known and even if another tab changes it. `nameZones` writes the requested zone into the
 * product names, so `goods` can tell by the text which request a product came from. `holdZone`
 * keeps the server's answer about the zone back until the test lets it go. Both must be set up
 * before the page opens, or the first requests slip past them. Two further tests cover a lost menu
 * and the question about certification.
 */
import { button } from '../account/steps'
import { answered, idle } from '../support/answers'
import { solveCaptcha } from '../support/captcha'
import { expect, test, type Device } from '../support/device'

const HOME = '/pages/home/home'
/**
 * Zone 7 differs from zone 12, which the server names in these tests, so the two are never
 * confused in the product names.
 */
const CHENGDU = { zrid: 7, name: '四川 成都', hsups: [], aid: 510100 }

/** Each product is named after the zone that it was asked for. */
const nameZones = ({ page }: Device) =>
  page.context().route(/mall\/(getIndexAdProducts|getMallProducts)$/, async (route) => {
    const response = await route.fetch()
    // A failed reply goes on untouched, so that a bent error reaches the page as it is.
    if (!response.ok()) return route.fulfill({ response })
    const reply = await response.json()
    // A request for zone 7 gives names ending in ·7区, and one without a zone gives ·无区.
    for (const item of reply.data?.items ?? []) item.name += `·${route.request().postDataJSON()._zrid ?? '无'}区`
    await route.fulfill({ response, json: reply })
  })

/** The server says in which zone the user buys only when the result is called. */
async function holdZone({ page }: Device): Promise<() => void> {
  let tell = () => {}
  const held = new Promise<void>((resolve) => (tell = resolve))
  // The promise stays resolved once `tell` has been called, so later requests for the zone pass
  // without waiting.
  await page.route('**/main/getUserArea', (route) => held.then(() => route.continue()))
  return tell
}

const goods = (device: Device, zone = '') => device.top.locator('[data-goods]').filter({ hasText: zone })

async function scrollOn(device: Device): Promise<void> {
  const loads = (await device.calls('mall/getIndexAdProducts')).length
  // Wheel events go to whatever is under the mouse, so it has to be over the list first.
  await device.page.mouse.move(200, 500)
  // A single turn of the wheel may come too early to load anything, so it is repeated until a
  // further call is recorded.
  await expect(async () => {
    await device.page.mouse.wheel(0, 3000)
    await expect.poll(async () => (await device.calls('mall/getIndexAdProducts')).length).toBeGreaterThan(loads)
  }).toPass()
}

test('the goods of the stored zone go when the server names another, whether the new ones come or not', async ({ device }) => {
  const { top } = device
  await nameZones(device)
  await device.store({ zoneinfo: CHENGDU })
  const tellZone = await holdZone(device)
  await device.open(HOME)
  await scrollOn(device)
  await expect(goods(device, '·7区').first()).toBeAttached()

  // The first request for the new zone is slow and then fails, so the old goods have to go
  // although nothing replaces them.
  await device.steer('bend', { api: 'mall/getIndexAdProducts', delay: 1000, status: 502, times: 1 })
  await answered(device, 'main/getUserArea', tellZone)
  await expect(goods(device)).toHaveCount(0)
  await top.getByText('重新加载').click()
  await scrollOn(device)
  await expect(goods(device, '·12区').first()).toBeAttached()
  await expect(goods(device, '·7区')).toHaveCount(0)
})

test('on the first visit the zone comes late: what it changes comes in where it stands, and a return loads nothing', async ({ device }) => {
  const { page, top } = device
  await nameZones(device)
  const tellZone = await holdZone(device)
  await device.open(HOME)
  await scrollOn(device)
  const row = goods(device, '·无区').nth(5)
  await row.scrollIntoViewIfNeeded()
  const id = await row.getAttribute('data-goods')
  // Found by id and not through `row`, whose filter on ·无区 stops matching as soon as the product
  // carries the new zone.
  const place = async () => (await top.locator(`[data-goods="${id}"]`).boundingBox())!.y
  const before = await place()
  await answered(device, 'main/getUserArea', tellZone)
  await expect(goods(device, '·无区')).toHaveCount(0)
  await expect(top.getByText('最快 1 小时送达')).toBeAttached()
  expect(Math.abs((await place()) - before)).toBeLessThan(2)

  const loads = (await device.calls('mall/getIndexData')).length
  await device.open('/pages/news/list')
  await expect(device.title).toHaveText('新闻公告')
  await page.goBack()
  await expect(top.getByLabel('主导航')).toBeVisible()
  // Without this wait the count below could match before a reload had even begun.
  await idle(device)
  await expect.poll(() => device.calls('mall/getIndexData')).toHaveLength(loads)
})

test('a home page whose menu was lost with the new address has it when it is next shown', async ({ device }) => {
  const { page, top } = device
  await device.steer('signIn', 'buyer')
  await device.open(HOME)
  // the first time without a zone, then with it
  await expect.poll(() => device.calls('mall/getIndexData')).toHaveLength(2)
  await top.getByRole('button', { name: /选择收货地址$/ }).tap()
  // There is no `times`, so the menu fails at each attempt until `straighten`. The goods come by
  // another call and still appear.
  await device.steer('bend', { api: 'mall/getIndexData', status: 502 })
  await top.getByRole('radio', { name: '周小满' }).tap()
  await expect(goods(device).first()).toBeAttached()
  const menu = top.getByRole('navigation', { name: '快捷入口' })
  await expect(menu).toBeHidden()
  await device.steer('straighten')
  await device.open('/pages/news/list')
  await expect(device.title).toHaveText('新闻公告')
  await page.goBack()
  await expect(menu).toBeVisible()
  for (const text of ['休市倒计时', '限时秒杀']) await expect(top.getByText(text).first()).toBeVisible()
})

test('a newcomer who signs in is asked for the certification, now and on the next visit', async ({ device }) => {
  const { page, top } = device
  await device.open(HOME)
  await expect(goods(device).first()).toBeAttached()
  await device.open('/pages/other/pwdlogin')
  await button(device, '同意').tap()
  await top.getByLabel('手机号码').fill('13800000008')
  await top.getByLabel('登录密码').fill('flower123')
  await button(device, '登录').tap()
  await solveCaptcha(device)
  await expect(page).toHaveURL(/home\/home$/)
  await expect(top.getByText('再想想')).toBeVisible()
  // A reload drops what the page held in memory, so the question has to rest on something that
  // outlasts it.
  await page.reload()
  await expect(top.getByText('再想想')).toBeVisible()
})

test('a zone that is chosen in another tab holds in this one, too', async ({ device }) => {
  await nameZones(device)
  await device.steer('signIn', 'buyer')
  await device.open(HOME)
  await expect(goods(device, '·12区').first()).toBeAttached()
  await device.open('/pages/mall/index')
  await expect(goods(device, '·12区').first()).toBeVisible()
  // the other tab learns of it
  const { zrid } = await device.api('main/setUserArea', { aid: CHENGDU.aid })
  // A new tab of the same context shares its storage with this one, which has to take over the
  // zone without a reload.
  await (await device.page.context().newPage()).goto(device.origin)
  // The hall lies on top of the home page, so going back once checks the second of them.
  for (const _page of ['hall', 'home']) {
    await expect(goods(device, `·${zrid}区`).first()).toBeAttached()
    await expect(goods(device, '·12区')).toHaveCount(0)
    await device.page.goBack()
  }
})

test('the goods that a user has marked or often buys are those of the zone, too', async ({ device }) => {
  const lists = {
    '/pages/me/collection': 'user/getUserCollectionproduct',
    '/pages/me/reccolumn': 'user/getUserReccolumProduct',
    '/pages/mall/frequently?tab=frequent': 'user/getNewFrequently',
  }
  await device.steer('signIn', 'buyer')
  for (const [address, api] of Object.entries(lists)) await answered(device, api, () => device.open(address))
  const { zrid } = await device.api('main/setUserArea', { aid: CHENGDU.aid })
  await (await device.page.context().newPage()).goto(device.origin)
  // Reversed, because the page opened last is on top and each step back uncovers the one before.
  for (const api of Object.values(lists).reverse()) {
    await expect.poll(async () => (await device.calls(api)).at(-1)?.request._zrid, api).toBe(zrid)
    await device.page.goBack()
  }
})
