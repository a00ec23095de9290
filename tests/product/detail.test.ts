/*
 * Opens the product page in a browser and checks what it shows, what it remembers and which calls
 * it makes. Where a case needs a special record or a slow answer, the reply to
 * mall/getProductdetail is bent before the page opens, since the page asks for it on loading. What
 * goes on behind the page is read from the recorded calls, by polling where a request may still be
 * on its way.
 */
import { expect, test, type Device } from '../support/device'

/** Red roses in their second grade: a video, discounts from 10 and 30 bundles, gifts from 20 and 50. */
const ROSES = 1011
/**
 * The extra part is appended as it stands, so it must bring its own ampersand:
 * '&itemtype=collects' gives /pages/mall/detail?pid=1011&itemtype=collects.
 */
const address = (more = '') => `/pages/mall/detail?pid=${ROSES}${more}`

const bendProduct = (device: Device, data: object) => device.steer('bend', { api: 'mall/getProductdetail', reply: { code: 0, data } })
const loads = async (device: Device) => (await device.calls('mall/getProductdetail')).length

test('the chosen step of a discount is bought, and the badge counts it', async ({ device }) => {
  const { top } = device
  await device.steer('signIn', 'buyer')
  await device.open(address())
  await expect(device.page.getByRole('heading', { name: /^卡罗拉B级 20枝 ￥[\d.]+ 云上百合种植基地$/ })).toBeVisible()
  await top.getByText('加入购物车').click()
  const sheet = top.getByRole('dialog', { name: '添加到购物车' })
  await expect(sheet.getByLabel('数量')).toHaveValue('1')
  await sheet.getByText('取消').click()
  await expect(sheet).toBeHidden()
  await top.getByText(/^满30扎.*（VIP/).click()
  await top.getByText('加入购物车').click()
  // The sheet opened with 1 before a step was chosen; now it must take the step's 30.
  await expect(sheet.getByLabel('数量')).toHaveValue('30')
  await sheet.getByText('确定').click()
  // Thirty bundles went in, yet the badge must contain a 1, which 30 does not, so a badge that
  // counted bundles would fail here.
  await expect(top.getByRole('button', { name: '采购单' })).toContainText('1')
})

test('a favourite is marked, and still is after the next load', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open(address())
  await device.top.getByRole('button', { name: '收藏' }).click()
  await expect(device.top.getByRole('button', { name: '已收藏' })).toBeVisible()
  // The reload drops what the page holds in memory, so the mark has to come back from something
  // that outlasts it.
  await device.page.reload()
  await device.top.getByRole('button', { name: '已收藏' }).click()
  // Exact, because 已收藏 contains 收藏 and the button that is still marked would match as well.
  await expect(device.top.getByRole('button', { name: '收藏', exact: true })).toBeVisible()
  // The button can change before the call is recorded, hence the poll. A comma follows even a
  // single id: '1011,'.
  await expect
    .poll(async () => (await device.calls('user/delUserCollection'))[0]?.request)
    .toMatchObject({ ids: `${ROSES},`, tag: 'product' })
})

test('a played video is marked at once; leaving its slide covers it again', async ({ device }) => {
  const { top } = device
  await device.open(address())
  const cover = top.getByRole('button', { name: '播放视频' })
  await expect(cover).toContainText('拍摄时间')
  await expect(cover).not.toContainText('已观看')
  await cover.click()
  await expect(cover).toBeHidden()
  await top.getByRole('button', { name: '图集', exact: true }).click()
  // The video is the first of three slides, so the first picture stands at 2/3.
  await expect(top.getByText('2/3')).toBeVisible()
  await top.getByRole('button', { name: '视频', exact: true }).click()
  await expect(cover).toContainText('已观看')
  // Midnight is worked out inside the page, so that it follows the browser's clock and time zone.
  // The equality below allows one day stamp and one file name, and no other key.
  const [marks, midnight] = await device.page.evaluate(() => [
    JSON.parse(localStorage.getItem('videoWatched')!),
    new Date().setHours(0, 0, 0, 0),
  ])
  expect(marks).toEqual({ time: midnight, [`${ROSES}.webm`]: true })
})

test('live room, video and pictures are counted and reached', async ({ device }) => {
  const { top } = device
  // One video and two pictures, parted by the semicolon, make three slides. The live room is not
  // among them, or the counter would run to 4.
  await bendProduct(device, {
    id: 1,
    name: '雪山',
    price: 20,
    images: 'a.jpg;b.jpg',
    video: 'https://m/v/a.mp4',
    live: { id: 5, path: '/pages/live/list' },
  })
  await device.open(address())
  const room = top.getByRole('button', { name: '直播中', exact: true })
  await expect(room).toHaveAttribute('aria-pressed', 'true')
  await expect(top.getByText(/^\d\/3$/)).toBeHidden()
  await top.getByRole('button', { name: '视频·图集' }).click()
  await expect(top.getByText('1/3')).toBeVisible()
  // Exact, because the button 视频·图集 contains the same word.
  await top.getByRole('button', { name: '图集', exact: true }).click()
  await expect(top.getByText('2/3')).toBeVisible()
  await room.click()
  await expect(top.getByRole('button', { name: '图集', exact: true })).toBeHidden()
})

test('records that lack what others have are shown and can be bought', async ({ device }) => {
  const nothing = {
    attribute: null,
    supplier: null,
    comments: null,
    social_info: null,
    maintain: null,
    deliveryInstructions: null,
    bulk: null,
    images: null,
  }
  // The price comes as text, related records as null, and the name carries the brand in brackets:
  // the heading must drop '(A+ 牌)' and read 雪山大花. The plus sign would act as an operator if the
  // brand went unescaped into a regular expression.
  await bendProduct(device, {
    id: 1,
    name: '雪山(A+ 牌)大花',
    brand: 'A+',
    price: '20',
    stock: 0,
    bulkable: true,
    freefillable: true,
    ...nothing,
  })
  await device.open(address('&itemtype=collects'))
  const { top } = device
  await expect(top.getByRole('heading', { name: /雪山大花/ })).toBeVisible()
  await expect(top.getByText('商品已售罄~看看其他商品吧~')).toBeVisible()
  for (const left of ['商铺', '电话', '进店看看', '价格低至', '非VIP']) await expect(top.getByText(left)).toHaveCount(0)
  // Stock is 0 and the sold out notice is up, yet the sheet must still open for this record.
  await top.getByText('加入购物车').click()
  await expect(top.getByRole('dialog', { name: '添加到购物车' })).toBeVisible()
})

test('a product that is gone says so and can be asked for again', async ({ device }) => {
  await device.open('/pages/mall/detail?pid=999999')
  await expect(device.top.getByRole('alert')).toContainText('商品不存在或已下架')
  await expect(device.top.getByRole('button', { name: '重新加载' })).toBeVisible()
})

test('what the list knew stands there before the server answers', async ({ device }) => {
  // The delay of a minute outlasts the checks below, so the name and the button can only come from
  // what the page had before the answer.
  await device.steer('bend', { api: 'mall/getProductdetail', delay: 60_000 })
  await device.open('/pages/utils/test?show=products')
  const row = device.top.locator('[data-goods="2020"]')
  const name = await row.getByRole('heading').textContent()
  await row.getByRole('heading').click()
  await expect(device.page).toHaveURL(/mall\/detail/)
  // Only the first word of the row's heading is compared; a name given as a string matches as part
  // of the longer one.
  await expect(device.top.getByRole('heading', { name: name!.trim().split(/\s/)[0]! })).toBeVisible()
  await expect(device.top.getByText('加入购物车')).toBeVisible()
})

test('another delivery area loads the product again, a mere visit elsewhere does not', async ({ device }) => {
  const { page, top } = device
  await device.open(address())
  // Leaves for the work order page and comes back. With a zone id, the user's delivery area is
  // changed while that other page is in front; without one, the visit changes nothing.
  const visitElsewhere = async (zrid?: number) => {
    await top.getByRole('button', { name: '投诉' }).click()
    await page.getByText('反馈建议').click()
    await expect(page).toHaveURL(/workorder/)
    await page.evaluate((zone) => {
      // Vue keeps the mounted app on its root element as __vue_app__. Going through it changes the
      // Pinia state directly, with no call to the server.
      const { __vue_app__: app } = document.querySelector('#app') as any
      if (zone) app.config.globalProperties.$pinia.state.value.user.user.zoneinfo = { zrid: zone }
    }, zrid)
    await page.goBack()
    await expect(top.getByText('加入购物车')).toBeVisible()
  }
  await visitElsewhere()
  // One is the load at opening; the 2 expected further down adds the load for the new zone.
  await expect.poll(() => loads(device)).toBe(1)
  await visitElsewhere(99)
  await expect.poll(() => loads(device)).toBe(2)
})
