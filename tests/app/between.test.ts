/*
 * Covers moments between two steps: a load that fails or comes late, a second tap, a page left
 * during its save, a reload, and a tab opened on top of many pages. The tests bend replies or hold
 * requests to hit such a moment. They then judge by the title, the number of .page elements, the
 * browser's history and the requests the device has recorded.
 */
import { answered } from '../support/answers'
import { expect, test, type Device } from '../support/device'
import { doubleTap } from '../support/taps'

test('rows of another filter do not stay after a failed first page, and the retry asks for page 1', async ({ device }) => {
  const { top } = device
  await device.open('/pages/news/list')
  await expect(top.getByText('斗南今日到货').first()).toBeVisible()
  // Fails one call only, so the retry further down gets its rows.
  await device.steer('bend', { api: 'main/getNewsList', status: 502, times: 1 })
  await top.getByText('平台公告').click()
  await expect(top.getByText('重新加载')).toBeVisible()
  await expect(top.getByText('斗南今日到货')).toHaveCount(0)
  await top.getByText('重新加载').click()
  await expect(top.getByText('售后规则更新').first()).toBeVisible()
  // The three requests are the first filter, the failed second one and its retry. A 2 at the end
  // would mean that the failure had moved the page counter on.
  await expect.poll(async () => (await device.calls('main/getNewsList')).map(({ request }) => request.page)).toEqual([1, 1, 1])
})

test('a double tap opens one page, and goes back one', async ({ device }) => {
  const { top, page } = device
  // Puts home at the bottom, so home, list and article make 3 pages. An article opened twice would
  // make 4, and a double step back would leave 1.
  await device.open('')
  await device.open('/pages/news/list')
  await doubleTap(device, top.getByText('斗南今日到货').first())
  await expect(device.title).toHaveText('新闻资讯')
  await expect(page.locator('.page')).toHaveCount(3)
  await doubleTap(device, top.getByLabel('返回'))
  await expect(page.locator('.page')).toHaveCount(2)
  await expect(device.title).toHaveText('新闻公告')
})

test('a page that is left while it saves closes no second one, and its overlay ends with it', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'buyer')
  await device.open('/pages/news/list')
  await device.open('/pages/me/address/list')
  await device.open('/pages/me/address/edit?id=1001')
  // The form has to hold the stored address before it is submitted, or the save would go out
  // incomplete or not at all.
  await expect(top.getByRole('textbox').first()).not.toHaveValue('')
  await expect(top.getByText('云南省').first()).toBeVisible()
  // release becomes the resolver of held, and the save request waits in the route until it is
  // called.
  let release = () => {}
  const held = new Promise<void>((resolve) => (release = resolve))
  await page.route('**/user/saveAddress', (route) => held.then(() => route.continue()))
  // Starts waiting before the tap, so the request cannot be missed and the step back surely falls
  // into the save.
  await Promise.all([page.waitForRequest('**/user/saveAddress'), top.getByRole('button', { name: '提交' }).tap()])
  await page.goBack()
  await expect(device.title).toHaveText('地址管理')
  await expect(page.locator('.van-toast--loading')).toBeHidden()
  // The save succeeds only now, with the address list in front. A form that still closed itself
  // would take the list away, so the title is checked again.
  await answered(device, 'user/saveAddress', release)
  await expect(device.title).toHaveText('地址管理')
  await page.goBack()
  await expect(device.title).toHaveText('新闻公告')
})

test('a page opened by its address asks with the zone, however late that comes', async ({ device }) => {
  await device.steer('bend', { api: 'main/getUserArea', delay: 800 })
  await device.open('/pages/mall/detail?pid=1011')
  // One request, already with the zone: the page has to wait for the slow reply rather than ask
  // once without it and again later.
  await expect.poll(async () => (await device.calls('mall/getProductdetail')).map(({ request }) => request._zrid)).toEqual([12])
})

test('the launch code is fetched again when it fails to come', async ({ device }) => {
  await device.page.route(/assets\/launch-[^/]*\.js$/, (route) => route.abort(), { times: 1 })
  await device.open('')
  // A request for the user shows that the launch code did run after its first download was
  // aborted.
  await expect.poll(async () => (await device.calls('user/getUserInfo')).length).toBe(1)
})

test('after a reload on the purchase list, back leads home', async ({ device }) => {
  const { page, top } = device
  await device.steer('signIn', 'vip')
  await device.open('')
  await top.getByRole('button', { name: '采购单' }).click()
  await expect(page).toHaveURL(/shopcart$/)
  await page.reload()
  await expect(top.getByText('全选')).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL(/home\/home$/)
})

for (const depth of [2, 55]) {
  test(`a tab that is opened from outside, ${depth} pages deep, has no stale page behind it`, async ({ device }) => {
    // Triples the timeout for the run with 55 pages; the short one keeps the normal limit.
    test.slow(depth > 2)
    const { page } = device
    await device.open('')
    for (let id = 1; id <= depth; id++) {
      await device.open(`/pages/home/blank?title=${id}`)
      // Home lies beneath the blank pages, so after the first of them there are 2.
      await expect(page.locator('.page')).toHaveCount(id + 1)
    }
    await device.open('/pages/home/me')
    await expect(device.top.getByRole('button', { name: '我的', exact: true })).toHaveAttribute('aria-current', 'page')
    // Position 0 means the tab page has become the app's first entry, so one step back leaves the
    // app altogether.
    await expect.poll(() => page.evaluate(() => history.state?.position)).toBe(0)
    await page.goBack()
    await expect(page).toHaveURL('about:blank')
  })
}

test('two phones of one account have one purchase list; another market knows nothing of it', async ({ device, another }) => {
  const count = async (phone: Device) => JSON.stringify((await phone.api('user/getProfile')).cartinfo)
  await device.steer('signIn', 'buyer')
  const second = await another('buyer')
  const before = await count(second)
  await device.api('user/addShopCart', { product_id: 1011, quantity: 10 })
  expect(await count(second)).not.toBe(before)
  await second.steer('market')
  await second.steer('signIn', 'buyer')
  // In the other market the same account still has the list from before the addition, so the whole
  // cart summary has to match.
  expect(await count(second)).toBe(before)
})
