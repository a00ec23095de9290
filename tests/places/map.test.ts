/*
 * Tests the map and region pickers with a simulated position and mouse drags. The place queries
 * logged under `API` tell moves made by the user from moves made by the page, and delayed replies
 * show how late answers are handled. Permission and position are set before the page opens, and
 * replies are bent just before the query they are meant for.
 */
import { expect, test, type Device } from '../support/device'

const API = 'main/queryPlaceLocations'
/**
 * The exact match keeps a short name such as 确定 from also finding buttons whose longer names
 * contain it.
 */
const button = ({ top }: Device, name: string) => top.getByRole('button', { name, exact: true })

test('a drag in one direction picks a point, the page’s own moves do not; the address takes it in WGS-84', async ({ device }) => {
  const { top, page } = device
  await page.context().grantPermissions(['geolocation'])
  await device.steer('signIn', 'buyer')
  await device.open('/pages/me/address/edit?id=1001')
  // Read before anything is edited, as the reference for the position saved at the end.
  const stored = await device.api('user/getAddress', { aid: 1001 })
  await top.getByLabel('详细地址').fill('斗南路 1 号')
  await top.getByText('选择城市').tap()
  await top
    .getByRole('button', { name: /农贸市场|实验小学/ })
    .first()
    .tap()
  await button(device, '放大').tap()
  // Picking a place and zooming both move the map. The search must have ended before the log is
  // read, or a late request would be missed.
  await expect(top.getByText('搜索中...')).toBeHidden()
  expect(await device.calls('main/getLatByAddress')).toEqual([])

  await page.mouse.move(120, 200)
  await page.mouse.down()
  // Five steps give the page intermediate moves, as a real drag does, instead of one jump of 140
  // pixels.
  await page.mouse.move(260, 200, { steps: 5 })
  await page.mouse.up()
  // One query came from before the drag and one from the drag itself; picking a place and zooming
  // added none.
  await expect.poll(() => device.calls(API)).toHaveLength(2)
  await expect(top.getByLabel('已选').first()).toBeVisible()
  await button(device, '确定').tap()
  await expect(top.getByLabel('详细地址')).toHaveValue(/^呈贡区.+号.+/)
  await button(device, '提交').tap()
  await expect.poll(() => device.calls('user/saveAddress')).toHaveLength(1)
  const [onMap, saved] = [(await device.calls(API))[1]!.request, (await device.calls('user/saveAddress'))[0]!.request]
  // Two digits allow a difference below 0.005, so the saved point lies near the stored one. It
  // must still differ from the map's query by more than 0.002, because the two use different
  // coordinate systems.
  expect(saved.latitude).toBeCloseTo(stored.latitude, 2)
  expect(Math.abs(saved.latitude - onMap.latitude)).toBeGreaterThan(0.002)
})

test('the first questions find the city by words; only the newest search fills the list', async ({ device }) => {
  const { top, page } = device
  await page.context().grantPermissions(['geolocation'])
  await device.steer('signIn', 'buyer')
  // Only the first query is held back for 2.5 seconds, long enough for the typed search to
  // overtake it.
  await device.steer('bend', { api: API, delay: 2500, times: 1 })
  await device.open('/pages/me/welcome')
  // Listening starts before the tap so that the response cannot be missed. A `latitude` in the
  // body singles out a query by position from one by words.
  const late = page.waitForResponse((response) => response.url().includes(API) && 'latitude' in response.request().postDataJSON())
  await top.getByText('点击定位选择我的城市').tap()
  await expect.poll(() => device.calls(API)).toHaveLength(1)
  await top.getByPlaceholder('请输入要搜索的地址').fill('杭州')
  // Once the late answer is in, a list that it had wrongly replaced would no longer offer 西湖区.
  await late
  await top
    .getByRole('button', { name: /西湖区/ })
    .first()
    .tap()
  await button(device, '确定').tap()
  await expect(top.getByText('浙江省 杭州市 西湖区')).toBeVisible()
})

test('an area of another zone starts the pages anew, at home whatever the link names', async ({ device }) => {
  const { top, page } = device
  await device.open('/pages/utils/choose-area?from=../me/wallet')
  await top.getByRole('navigation').getByRole('button', { name: 'S' }).tap()
  // Taps run one after another, because each list depends on the choice before it.
  for (const area of ['四川省', '成都市', '锦江区']) await button(device, area).tap()
  await expect(page).toHaveURL(/home\/home$/)
  // Polled, since the stored zone may be written after the address has changed.
  await expect.poll(() => page.evaluate(() => JSON.parse(localStorage.zoneinfo).zrid)).toBe(510100)
})

test('a point that the server has not named yet gives no street of its own', async ({ device }) => {
  const { top, page } = device
  await page.context().grantPermissions(['geolocation'])
  await page.context().setGeolocation({ latitude: 30.657, longitude: 104.081 })
  await device.steer('signIn', 'buyer')
  await device.open('/pages/transferorder/addAddress')
  await button(device, '定位').tap()
  await expect(top.getByText(/农贸市场|实验小学/).first()).toBeVisible()
  // Bent only after the first places are shown, so that the query of the drag is the one left
  // waiting.
  await device.steer('bend', { api: API, delay: 20_000 })
  await page.mouse.move(120, 200)
  await page.mouse.down()
  await page.mouse.move(260, 200, { steps: 5 })
  await page.mouse.up()
  // Makes sure that the query is still open at the moment the point is confirmed.
  await expect(top.getByText('搜索中...')).toBeVisible()
  await button(device, '确定').tap()
  await expect(top.getByLabel('详细地址')).toHaveValue(/号/)
})
