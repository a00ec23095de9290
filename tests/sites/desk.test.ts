/*
 * Plays out the work at a pick-up site: orders arrive, are scanned, marked short, charged and
 * printed, and the site itself is applied for or closed. Several devices act as buyer, staff,
 * keeper, florist or zone agent against one server, so what one does is checked on another's page.
 * Many steps are first answered with a refusal or a lost reply, and the page must then keep or
 * correct its state. Helpers at the top pick buttons, days and labels.
 */
import { chooseLogistics, openAs, payByWallet } from '../confirm/steps'
import { loseReply } from '../support/answers'
import { expect, test, type Device } from '../support/device'
import { fakeCamera, scanByHand } from '../support/hardware'

/**
 * Exact names keep 批量 apart from 批量打印, for one.
 */
const button = ({ top }: Device, name: string) => top.getByRole('button', { name, exact: true })
/**
 * Searches the whole document and takes the last match, as more than one page or dialog may hold a
 * button of that name.
 */
const answer = ({ page }: Device, name = '确定') => page.getByRole('button', { name, exact: true }).last().tap()
/** what a refusal carries makes no success of it */
const REFUSAL = { code: 1, msg: '系统繁忙', data: {} }
const GUIDES = { me_pickupsite_scan: true }

/**
 * An init script runs again at each page load, reloads included. It writes the guides only when
 * none are stored, so that what the page saved itself is kept.
 */
async function withoutScanGuide({ page }: Device): Promise<void> {
  await page.addInitScript((guides) => localStorage.getItem('guides') || localStorage.setItem('guides', JSON.stringify(guides)), GUIDES)
}

/**
 * Collects the label codes of one buyer's orders on a day, in the order of the server's lines. The
 * tests slice this list by position. It throws when the buyer has no order that day.
 */
async function labelsOf(keeper: Device, date: string, buyer: string): Promise<string[]> {
  const { items } = await keeper.api('pickup/getOrders', { date })
  return items.find((big: any) => big.buyer.showname === buyer).items.flatMap((line: any) => line.barcodes.map(({ code }: any) => code))
}

async function chooseDay(device: Device, dialog: string, date: string): Promise<void> {
  const { top } = device
  // Number drops leading zeros, so 2027-03-05 is looked up as 3月5日.
  const [, month, day] = date.split('-').map(Number)
  await top.getByRole('dialog', { name: dialog }).getByRole('button', { name: '请选择' }).tap()
  // The label names no year, and the calendar can hold hidden copies of a day; only a visible one
  // can be tapped.
  await top.getByLabel(`${month}月${day}日`, { exact: true }).locator('visible=true').first().tap()
  await answer(device)
}

test("what a buyer orders for a site appears on its keeper's desk", async ({ device: buyer, another }) => {
  await openAs(buyer, 'vip')
  await buyer.top.getByRole('switch').tap()
  await answer(buyer)
  await expect(buyer.top.getByText('拼单点：斗南花市自提点')).toBeVisible()
  await chooseLogistics(buyer, '冷链专车次日达')
  await button(buyer, '立即下单').tap()
  await payByWallet(buyer)
  const keeper = await another('keeper')
  // The buyer's order goes to the 斗南 site, so the keeper is given that site before the desk is
  // opened.
  await keeper.steer('user', { pickupsite: { id: 1 } })
  await keeper.open('/pages/me/pickupsite/orderlist')
  // The array form demands exactly one article. A single order makes up the whole weight of the
  // day, hence 100%.
  await expect(keeper.top.getByRole('article')).toHaveText([/买家：锦绣鲜花批发.*重量占比：100%/])
})

test('an order on the desk is scanned, marked short, charged and printed; the zone earns from it', async ({ device: keeper, another }) => {
  test.slow()
  const { top, page } = keeper
  const buyer = await another('staff')
  // Staff order 20 bundles for site 4 in one step; the returned id and date find the order again
  // on the keeper's desk and in the agent's list.
  const { id, date } = await buyer.steer<{ id: number; date: string }>('largeSiteOrder', { site: 4, bundles: 20 })
  await keeper.steer('signIn', 'keeper')
  const labels = await labelsOf(keeper, date, '平台小蔡')
  // Must come before the page is opened, since an init script does not touch a page that is
  // already loaded.
  await withoutScanGuide(keeper)
  const camera = await fakeCamera(page)
  await keeper.open('/pages/me/pickupsite/orderlist')
  const card = top.getByRole('article').filter({ hasText: '平台小蔡' })

  await card.getByRole('button', { name: '扫码核单' }).tap()
  await expect(top.getByText('扫描花材上的条码开始核单')).toBeVisible()
  await scanByHand(page, labels[0]!)
  await expect(top.getByText('已扫：1')).toBeVisible()
  // The second reading of a label is answered with a message and leaves the count alone, as the
  // later step from 1 to 2 shows.
  await scanByHand(page, labels[0]!)
  await expect(page.getByText('改条码重复扫')).toBeVisible()
  await camera.show(labels[1]!)
  await button(keeper, '扫码').click({ delay: 700 })
  await expect(top.getByText('已扫：2')).toBeVisible()
  await camera.show('')
  await button(keeper, '停止连扫').tap()
  await page.goBack()

  await card.getByText('货位号').tap()
  await card.getByRole('button', { name: '缺货', exact: true }).first().tap()
  // Too large an amount is cut down to 10 in the field; the 3 that follows is what gets saved.
  await top.getByPlaceholder('00').fill('99')
  await expect(top.getByPlaceholder('00')).toHaveValue('10')
  await top.getByPlaceholder('00').fill('3')
  await button(keeper, '保存').tap()
  await top.getByText('我知道啦~').tap()

  // the mark outlives a reload of the list and a failed submission
  await top.getByRole('tab', { name: '待发货' }).tap()
  await keeper.steer('bend', { api: 'pickup/doOrders', reply: REFUSAL, times: 1 })
  await button(keeper, '提交').tap()
  await expect(page.getByText('系统繁忙')).toBeVisible()
  await card.getByText('货位号').tap()
  // The mark stays editable as long as the submission has not gone through, and is locked after
  // the accepted one.
  await expect(card.getByRole('button', { name: '缺货×3' })).toBeEnabled()
  await button(keeper, '提交').tap()
  await expect(button(keeper, '提交')).toBeHidden()
  await expect(card.getByRole('button', { name: '缺货×3' })).toBeDisabled()

  await card.getByRole('button', { name: '接货配送费' }).tap()
  await expect(top.getByLabel('实际费用')).toHaveValue('')
  // The charge follows from both fields: 12.5 % of 300 is 37.50. The refused save must leave it in
  // place for the next try.
  await top.getByLabel('总费用').fill('300')
  await top.getByLabel('比例(%)').fill('12.5')
  await keeper.steer('bend', { api: 'pickup/pickupSiteFee', reply: REFUSAL, times: 1 })
  await button(keeper, '保存').tap()
  await expect(page.getByText('系统繁忙')).toBeVisible()
  await expect(top.getByLabel('实际费用')).toHaveValue('37.50')
  await button(keeper, '保存').tap()
  await expect(card.getByText('￥37.50')).toBeVisible()

  await card.getByRole('button', { name: '打印' }).tap()
  await top.getByText('前台小票机').tap()
  await answer(keeper)
  await expect(page.getByText('操作成功')).toBeVisible()
  await answer(keeper)
  await expect(keeper.title).toHaveText('拼单订单')
  // The s flag lets the dots cross line breaks; the slip must name the buyer, the shortage and the
  // fee in this order.
  expect(await keeper.steer('printed')).toEqual([{ printer: '前台小票机', text: expect.stringMatching(/平台小蔡.*缺货×3.*37\.50/s) }])

  const agent = await another('zone')
  await agent.open('/pages/zone/order')
  // 2.5 % of 180, and 15 for being too light to ship free
  await expect(agent.top.getByRole('article').filter({ hasText: String(id) })).toContainText('收益合计：4.5元')
})

test('the scan check of 5,000 bundles goes on after a reload, and keeps days and check mode apart', async ({ device, another }) => {
  test.slow()
  const { top, page } = device
  const { date } = await (await another('staff')).steer<{ date: string }>('largeSiteOrder', { site: 4, bundles: 5000 })
  await device.steer('signIn', 'keeper')
  const labels = await labelsOf(device, date, '平台小蔡')
  await withoutScanGuide(device)
  // Puts the first 4,988 scans into storage under their day. On the reload the key is already
  // filled, so the scans made by hand since then are not overwritten.
  await page.addInitScript(
    (scans) => localStorage.getItem('pick_scan_1_uid_4') || localStorage.setItem('pick_scan_1_uid_4', JSON.stringify(scans)),
    {
      [date]: labels.slice(0, 4988),
    },
  )
  await device.open(`/pages/me/pickupsite/scan?date=${date}`)
  await expect(top.getByText('平台小蔡')).toBeVisible()
  // The end of a slice is left out, so three labels are read: 4,988 and 3 make 4,991.
  for (const label of labels.slice(4988, 4991)) await scanByHand(page, label)
  await expect(top.getByText('已扫：4991')).toBeVisible()

  await page.reload()
  await expect(top.getByText('平台小蔡')).toBeVisible()
  await expect(top.getByText('已扫：4991')).toBeVisible()
  await button(device, '核对缺货').tap()
  // Nine of 5,000 labels are still open, and they leave one line in view.
  await expect(top.locator('section').filter({ hasText: '平台小蔡' }).getByText('数量')).toHaveCount(1)
  // In this mode a label that was counted earlier is told to be unknown instead of repeated.
  await scanByHand(page, labels[0]!)
  await expect(page.getByText('当天没有该条码，请核对！')).toBeVisible()

  // The failure stays on, so the newly chosen day cannot load. The page must then show neither the
  // orders nor the count of the day before, and must have left the check mode.
  await device.steer('bend', { api: 'pickup/getOrders', status: 502 })
  await top.getByLabel('日期').tap()
  await top
    .getByRole('dialog')
    .getByText(date.endsWith('15') ? '16' : '15', { exact: true })
    .locator('visible=true')
    .first()
    .tap()
  await answer(device)
  await expect(button(device, '重新加载')).toBeVisible()
  await expect(top.getByText('平台小蔡')).toBeHidden()
  await expect(top.getByText('已扫：0')).toBeVisible()
  await expect(button(device, '核对缺货')).toBeVisible()
})

test("a day's fee is spread by weight to the cent, once, and only by the keeper; the day is printed", async ({ device, another }) => {
  const { top } = device
  await device.setClock('2027-03-10T15:00+08:00')
  await device.steer('signIn', 'keeper')
  const [{ date }] = (await device.api('pickup/getBigOrder', { status: 'all' })).items
  await device.open('/pages/me/pickupsite/orderlist')
  await button(device, '批量').tap()
  await chooseDay(device, '批量设置接货配送费', date.date)
  await top.getByLabel('总费用').fill('100')
  await button(device, '保存').tap()
  await expect(
    top
      .getByRole('article')
      .first()
      .getByRole('button', { name: /￥.*接货配送费/ }),
  ).toBeVisible()
  // A size of -1 asks for the list without paging, so that no share is missing from the sum.
  const { items } = await device.api('pickup/getBigOrder', { status: 'all', startdate: date.date, size: -1 })
  // Adds up whole cents to keep rounding errors out. The shares must give exactly 100: three plain
  // shares of 33.33 would be a cent short.
  expect(items.reduce((cents: number, big: any) => cents + Math.round(big.pickupsite_fee * 100), 0)).toBe(10_000)
  // The server itself refuses a second charge, and below it refuses another user's look at the
  // order, whatever the page would offer.
  await expect(device.api('pickup/pickupSiteFee', { boid: items[0].id, value: '1' })).rejects.toThrow('只能提交一次')
  await expect((await another('florist')).api('pickup/getBigOrderDetail', { boid: items[0].id })).rejects.toThrow('没有配送权限')

  await button(device, '打印').first().tap()
  await chooseDay(device, '批量打印', date.date)
  await top.getByRole('dialog', { name: '批量打印' }).getByRole('button', { name: '打印' }).tap()
  await top.getByText('前台小票机').tap()
  await answer(device)
  // One slip is printed for each order of the day.
  await expect.poll(() => device.steer('printed')).toHaveLength(items.length)
})

test('a fee that was charged without a reply closes its dialog, for a day and for one order', async ({ device, another }) => {
  const { top } = device
  await device.setClock('2027-03-10T15:00+08:00')
  const { date } = await (await another('staff')).steer<{ date: string }>('largeSiteOrder', { site: 4, bundles: 20 })
  await device.steer('signIn', 'keeper')
  await device.open('/pages/me/pickupsite/orderlist')
  // A charged order has its amount in the button's name. An uncharged one is just 接货配送费, so the
  // exact name used below finds only those.
  const charged = top.getByRole('article').getByRole('button', { name: /￥.*接货配送费/ })
  await button(device, '批量').tap()
  await chooseDay(device, '批量设置接货配送费', date)
  await top.getByLabel('总费用').fill('100')
  // Set up before saving: the fee is charged, but the page gets no answer. It must show the new
  // fee and close the dialog all the same.
  await loseReply(device, 'pickup/pickupSiteFee')
  await button(device, '保存').tap()
  await expect(charged.first()).toBeVisible()
  await expect(top.getByRole('dialog')).toHaveCount(0)

  // the orders of the day before stand on the next page
  await top.getByRole('article').last().scrollIntoViewIfNeeded()
  await button(device, '接货配送费').first().tap()
  await top.getByLabel('实际费用').fill('20.25')
  await loseReply(device, 'pickup/pickupSiteFee')
  await button(device, '保存').tap()
  await expect(charged.filter({ hasText: '￥20.25' })).toBeVisible()
  await expect(top.getByRole('dialog')).toHaveCount(0)
})

test('a keeper closes his site without choosing its place anew', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'keeper')
  await device.open('/pages/me/pickupsite/list')
  await button(device, '我的拼单点').tap()
  await expect(device.title).toHaveText('编辑拼单点信息')
  await top.getByRole('switch').tap()
  await button(device, '提交').tap()
  // The form is not sent while the rules are unticked.
  await expect(page.getByText('请先同意 拼单规则')).toBeVisible()
  await top.getByRole('checkbox').tap()
  await device.steer('bend', { api: 'user/setPickupsiteInfo', reply: REFUSAL, times: 1 })
  await button(device, '提交').tap()
  await expect(page.getByText('系统繁忙')).toBeVisible()
  await button(device, '提交').tap()
  await expect(device.title).toHaveText('选择拼单点')
  const [{ request }] = (await device.calls('user/setPickupsiteInfo')) as [{ api: string; request: Record<string, unknown> }]
  expect(request).toMatchObject({ tag: 'pickupsite', id: 4, name: '盘龙江自提点', address: '北京路延长线 612 号', status: -10 })
  // The keeper chose no new place, so these keys must be absent from the request and not sent
  // empty.
  expect(Object.keys(request).filter((key) => ['area', 'latitude', 'longitude'].includes(key))).toEqual([])
  await button(device, '搜索').last().tap()
  await expect(top.getByText('拼单点：盘龙江自提点')).toBeHidden()
})

test('a florist applies with a place from the map, and then waits for the review', async ({ device }) => {
  const { top, page } = device
  await page.context().grantPermissions(['geolocation'])
  // Gives the map a position to start from, so that places nearby can be offered.
  await page.context().setGeolocation({ latitude: 30.657, longitude: 104.081 })
  await device.steer('signIn', 'florist')
  // Two answers without data stand for "no application yet". After them the server's own answer
  // counts, which knows of the application made here.
  await device.steer('bend', { api: 'user/getApplyPickupsite', reply: { code: 0 }, times: 2 })
  await device.open('/pages/me/pickupsite/list')
  await button(device, '申请合作').tap()
  await button(device, '同意').tap()
  for (const [title, text] of Object.entries({ 名称: '锦江花点', 负责人: '林秋', 联系电话: '13577120466' }))
    await top.getByLabel(title).fill(text)
  await top.getByText('选择城市').tap()
  await top
    .getByRole('button', { name: /农贸市场|实验小学/ })
    .first()
    .tap()
  await button(device, '确定').tap()
  await top.getByPlaceholder('具体到门牌号').fill('红星路 8 号')
  await button(device, '提交').tap()
  await expect(device.title).toHaveText('选择拼单点')
  // The coordinates depend on the place that was tapped; anything() merely demands that they are
  // neither null nor undefined.
  const place = { address: '红星路 8 号', area: expect.anything(), latitude: expect.anything(), longitude: expect.anything() }
  expect((await device.calls('user/saveApply'))[0]!.request).toMatchObject({ tag: 'pickupsite', id: null, name: '锦江花点', ...place })

  await page.reload()
  await expect(top.getByRole('article').first()).toBeVisible()
  await button(device, '申请合作').tap()
  await expect(page.getByText('你已经申请拼单点了，请耐心等待客服审核')).toBeVisible()
})
