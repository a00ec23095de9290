/*
 * Drives the hall, the brand zone and the chooser of sub-stations in a browser, and checks both
 * what is shown and what was asked of the server. A test acts on the page and then polls:
 * `settled` waits for goods in a list that is no longer busy, `last` reads the newest product
 * request, and `names` reads the titles on show. Replies are bent before the action that triggers
 * the call, because a bend set later would miss it. Several tests count the requests as well, so a
 * needless reload fails them too.
 */
import { button, chooseLogistics, payByWallet } from '../confirm/steps'
import { expect, test, type Device } from '../support/device'

const HALL = '/pages/mall/index'
const API = 'mall/getMallProducts'

const row = ({ top }: Device) => top.getByLabel('筛选与排序')
/**
 * Rejects while no call has been made, because `at(-1)` is then undefined. Callers wait for a
 * first call or catch the error.
 */
const last = async (device: Device) => (await device.calls(API)).at(-1)!.request
const names = (device: Device) => device.top.locator('[data-goods] h2').allTextContents()
/**
 * Needs one visible product inside a part that is marked as not busy, so a list that stays empty
 * never counts as settled.
 */
const settled = (device: Device) => expect(device.top.locator('[aria-busy="false"] [data-goods]').first()).toBeVisible()

test('category, grade, order and filter narrow the list together, and stand in the row', async ({ device }) => {
  const { top, page } = device
  // the grades come when they are looked at
  await device.steer('bend', { api: 'pre/getDataDicSet', status: 502, times: 1 })
  await device.open(HALL)
  await settled(device)
  await expect.poll(() => device.calls(API)).toHaveLength(1)
  // What is not narrowed goes out as an empty string here, not as a missing key.
  await expect.poll(() => last(device)).toMatchObject({ whid: '', keyword: '', orderby: '', uwhids: '' })

  await top.getByLabel('分类', { exact: true }).getByRole('button', { name: '玫瑰' }).click()
  await expect(top.getByLabel('规格').getByRole('button', { name: '20枝' })).toHaveAttribute('aria-pressed', 'true')
  // The 502 on the dictionary call is spent after one use, so one failed load must not leave the
  // buyer without grades to choose from.
  await row(device).getByRole('button', { name: '等级' }).click()
  await page.getByRole('button', { name: 'BC', exact: true }).click()
  // The rounds build on each other and cannot be reordered. Choosing the ascending entry gives
  // 'price', choosing it again turns the order to '-price', and the descending entry then clears
  // it, which brings the word 排序 back.
  for (const [label, key, shown] of [
    ['价格由低到高', 'price', '价格'],
    ['价格由低到高', '-price', '价格'],
    ['价格由高到低', '', '排序'],
  ] as const) {
    // This pattern also has to match while the button reads 价格, so its accessible name must keep
    // the word 排序 whatever order is in force.
    await row(device).getByRole('button', { name: /排序/ }).click()
    await page.getByRole('button', { name: label }).click()
    await expect(row(device)).toContainText(shown)
    // 玫瑰 goes out as category 1, 20枝 as packing 1 and BC as levels 2 and 3. They must stay in the
    // request through each change of order.
    await expect
      .poll(() => last(device))
      .toMatchObject({ orderby: key, q__classify_id__in: '1', attribute__norm_id__in: 1, q__attribute__level_id__in: ['2', '3'] })
  }

  await row(device).getByRole('button', { name: '筛选' }).click()
  await page.getByRole('button', { name: '白色' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await settled(device)
  // `every` is true for an empty list, so the size of the set guards it: without names the
  // expression gives 0, which is not `true`, and the poll goes on.
  await expect
    .poll(async () => new Set(await names(device)).size && (await names(device)).every((name) => name.includes('雪山')))
    .toBe(true)
  await row(device).getByRole('button', { name: '筛选' }).click()
  await expect(page.getByRole('button', { name: '白色' })).toHaveAttribute('aria-pressed', 'true')
  // The panel was opened twice, but its groups may be asked for only once.
  await expect.poll(() => device.calls('mall/getProductsDataDic')).toHaveLength(1)
})

test('a link to a category asks once, and again with its first packing; letting that go keeps it gone', async ({ device }) => {
  await device.open(`${HALL}?classifyid=2&whid=3`)
  const norm = device.top.getByLabel('规格').getByRole('button', { name: '10枝' })
  await expect(norm).toHaveAttribute('aria-pressed', 'true')
  await settled(device)
  // One request for the category of the link, and one more that adds the packing 10枝.
  await expect.poll(() => device.calls(API)).toHaveLength(2)
  await norm.click()
  await expect(norm).toHaveAttribute('aria-pressed', 'false')
  await settled(device)
  await expect.poll(() => device.calls(API)).toHaveLength(3)
  // The key itself has to be missing. An empty value would fail here, and so would a first packing
  // that is filled in again.
  expect(await last(device)).not.toHaveProperty('attribute__norm_id__in')
  // The value is stored as JSON, so the string 3 keeps its quotes.
  await expect.poll(() => device.page.evaluate(() => localStorage.getItem('vandrlockwhid'))).toBe('"3"')
})

test('a variety shows its figures, and weighs what the chosen grade weighs', async ({ device }) => {
  // Without a grade the range runs over all three levels, 0.8~1.5. The grade 其他 leaves the weights
  // of levels 6 and 7, hence 1.2~1.5, and A leaves level 1 alone, which is written as a single
  // figure and not as a range.
  const weight = [
    [1, 0.8],
    [6, 1.2],
    [7, 1.5],
  ].map(([level, kg]) => ({ level, weight: kg }))
  await device.steer('bend', {
    api: 'mall/getMallPProductStats',
    reply: { code: 0, data: { market: { tprice: 10, dprice: -0.5, yprice: 0 }, weight } },
  })
  await device.open(`${HALL}?keyword=PP101`)
  const { top, page } = device
  await expect(top.getByText('估重：0.8~1.5kg/扎')).toBeVisible()
  // The anchors leave room for two figures only, 10 and -0.5 with two decimals. A third one for
  // the `yprice` of 0 would fail.
  await expect(top.getByLabel('行情')).toHaveText(/^10\.00\s*-0\.50$/)
  for (const [grade, text] of [
    ['其他', '估重：1.2~1.5kg/扎'],
    ['A', '估重：0.8kg/扎'],
  ] as const) {
    await row(device).getByRole('button', { name: /等级/ }).click()
    await page.getByRole('button', { name: grade, exact: true }).click()
    await expect(top.getByText(text)).toBeVisible()
  }
})

test('an old list never stands under a new choice that could not be loaded', async ({ device }) => {
  await device.open(HALL)
  await settled(device)
  // Bent only after the first list has settled. Set earlier, the single refusal would be spent on
  // the opening request instead of on the new choice.
  await device.steer('bend', { api: API, reply: { code: 1, msg: '系统繁忙' }, times: 1 })
  await row(device).getByRole('button', { name: '优品' }).click()
  await expect(device.top.getByRole('alert')).toContainText('系统繁忙')
  // The earlier goods must be gone from the page, not merely stand below the alert.
  await expect(device.top.locator('[data-goods]')).toHaveCount(0)
  await device.top.getByRole('button', { name: '重新加载' }).click()
  await settled(device)
})

test('replies that lack everything leave the page usable', async ({ device }) => {
  // An object without fields, one with nulls and wrong types, and no data at all.
  for (const data of [{}, { items: null, classfiy: {}, pproduct: {}, pproducts: 'x', cnorms: null }, null]) {
    await device.steer('bend', { api: API, reply: { code: 0, data }, times: 1 })
    // The `recid` becomes 0, 5 and null in turn, so no round opens the same address as the one
    // before.
    await device.open(`${HALL}?recid=${String(data && Object.keys(data).length)}`)
    await expect(row(device)).toBeVisible()
  }
})

test('the chooser of sub-stations leads to the hall', async ({ device }) => {
  const { top, page } = device
  await device.open('/pages/mall/warehouse')
  await top.getByRole('button', { name: '全部' }).click()
  await page.getByText('成都市').click()
  // This waits until the city has taken effect, so the next click falls on the narrowed list.
  await expect(top.getByRole('button', { name: '武汉分站' })).toHaveCount(0)
  await top.getByRole('button', { name: '成都分站' }).click()
  await expect(page).toHaveURL(/mall\/index\?whid=2/)
})

test('the underline of a tab strip follows a drag towards the next tab', async ({ device }) => {
  await device.open('/pages/utils/test?show=tabbar')
  const { top } = device
  const line = top.locator('.line')
  const width = async () => (await line.boundingBox())!.width
  const before = await width()
  const next = (await top.getByRole('tab', { name: '动态' }).boundingBox())!.width
  await top.getByLabel('拖动').fill('375')
  // At 375 the line has to be wider by the whole width of the next tab. Rounding absorbs fractions
  // of a pixel, and `Math.abs` is needed because `Math.round(-0.3)` is -0, which `toBe(0)` does
  // not accept.
  await expect.poll(async () => Math.abs(Math.round((await width()) - before - next))).toBe(0)
  await top.getByRole('tab', { name: '店铺介绍' }).click()
  await expect(top.getByLabel('当前')).toHaveText('2')
  // A click on 其他 must leave the current tab at 2.
  await top.getByText('其他').click()
  await expect(top.getByLabel('当前')).toHaveText('2')
})

test('a search inside a category is one request, and keeps the packing that the buyer chose', async ({ device }) => {
  await device.open(`${HALL}?classifyid=1`)
  // `last` rejects until the first call is made. The `catch` turns that into null, which does not
  // match, so the poll goes on instead of ending the test.
  await expect.poll(() => last(device).catch(() => null)).toMatchObject({ attribute__norm_id__in: 1 })
  await device.top.getByLabel('规格').getByRole('button', { name: '10枝' }).click()
  await settled(device)
  // Counted after the change of packing has settled, so that whatever is added later comes from
  // the search.
  const before = (await device.calls(API)).length
  await device.top.getByPlaceholder('搜索商品').fill('荔枝')
  await device.page.keyboard.press('Enter')
  // Packing 2 is the 10枝 that was just chosen. A 1 would mean that the search had put the first
  // packing of the category back.
  await expect.poll(() => last(device)).toMatchObject({ keyword: '荔枝', attribute__norm_id__in: 2 })
  await settled(device)
  await expect.poll(() => device.calls(API)).toHaveLength(before + 1)
})

test('a list refused for sign-in comes back whole, and goes on to its second page', async ({ device }) => {
  const { top } = device
  await device.steer('signIn', 'vip')
  // The vip is already signed in, yet one list request is refused. The way to the login page and
  // back has to load the list again.
  await device.steer('bend', { api: API, reply: { code: 2001, msg: '请先登录' }, times: 1 })
  await device.open(HALL)
  await expect(top.getByRole('alert')).toContainText('请先登录')
  await device.page.getByRole('button', { name: '确定' }).click()
  await expect(device.page).toHaveURL(/login/)
  await device.page.goBack()
  await settled(device)
  // The distance is far beyond the end of the list. The browser stops at the bottom, which is
  // where the next page is asked for.
  await top.locator('.page-body').evaluate((body) => body.scrollTo(0, 1e6))
  await expect.poll(() => last(device)).toMatchObject({ page: 2 })
})

test('a locked buyer, known late, gets his sub-station and the hall as his home page', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.steer('user', { lockwhid: { id: 2, name: '成都分站' } })
  // The delay lets the hall open before it is known that the buyer is locked to a sub-station.
  await device.steer('bend', { api: 'user/getUserInfo', delay: 400 })
  await device.open(HALL)
  await settled(device)
  // The whole history of calls is compared: one request, already for sub-station 2. A first list
  // without the lock, replaced later, would fail.
  await expect.poll(async () => (await device.calls(API)).map(({ request }) => request.whid)).toEqual(['2'])
  await expect(device.top.locator('[aria-current="page"]')).toHaveText('首页')
})

test('the chooser offers no city before it knows them', async ({ device }) => {
  await device.steer('bend', { api: 'mall/choicesWarehouse', status: 502 })
  await device.open('/pages/mall/warehouse')
  // This has to come first, because on a page that is not drawn yet the city would be absent in
  // any case.
  await expect(device.top.getByRole('button', { name: '全部' })).toBeVisible()
  await expect(device.top.getByText('北京市')).toHaveCount(0)
})

test('the brand zone narrows by grade, order and panel; another brand drops all that', async ({ device }) => {
  const { top, page } = device
  await device.open('/pages/mall/brands?id=1')
  await expect(top.getByText('走进云花优选')).toBeVisible()
  await row(device).getByText('排序').click()
  await top.getByText('价格由低到高').click()
  await row(device).getByText('等级').click()
  await top.getByRole('button', { name: 'AB' }).click()
  await row(device).getByText('筛选').click()
  await page.getByRole('button', { name: '白色' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  // AB goes out as levels 1 and 2, and 白色 as colour 3.
  await expect
    .poll(() => last(device))
    .toMatchObject({ orderby: 'price', attribute__level_id__in: ['1', '2'], attribute__color_id__in: '3' })
  // The grade and the order in force replace the words 等级 and 排序 on their buttons.
  await expect(row(device).getByRole('button')).toHaveText(['仅看有货', '质检推荐', 'AB', '价格', '筛选'])

  // other goods bring other groups, and what is in force stays in sight
  await device.steer('bend', { api: 'mall/getProductsDataDic', reply: { code: 0, data: { promoteflags: [{ id: 'x', value: '新促销' }] } } })
  // The further narrowing makes the panel ask for its groups again. The bent reply has no colours,
  // so 白色 can be on show only because the choice itself was kept.
  await row(device).getByText('仅看有货').click()
  await row(device).getByText('筛选').click()
  await expect(page.getByRole('button', { name: '新促销' })).toBeVisible()
  await expect(page.getByRole('button', { name: '白色' })).toHaveAttribute('aria-pressed', 'true')
  await page.getByRole('button', { name: '确定' }).click()

  await top.getByLabel('品牌', { exact: true }).getByText('七彩云花').click()
  // The keys are compared as a full list and in order, leaving out those with a leading
  // underscore. Order, grade, colour and the stock filter must be gone, not just blank.
  await expect
    .poll(async () => Object.keys(await last(device)).filter((key) => !key.startsWith('_')))
    .toEqual(['ppbrand', 'pproduct__brand_id__in', 'size', 'page'])
  await top.getByRole('button', { name: '采购', exact: true }).first().click()
  await expect(page.getByRole('heading', { name: '添加到购物车' })).toBeVisible()
})

test('what was bought or taken off the purchase list is no longer counted in the hall', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'buyer')
  await device.open(HALL)
  await settled(device)
  const [buys, list] = [button(device, '采购').first(), top.getByRole('button', { name: /采购单$/ })]
  // Waits for the count before it opens the list, so that the page is not left while the purchase
  // is still under way.
  const chooses = async () => {
    await buys.tap()
    await expect(list).toContainText('1')
    await list.tap()
  }
  // Other pages may lie between this one and the hall, so it steps back until the address is that
  // of the hall. The short timeout keeps a step that lands elsewhere from using up the time for
  // the next. The count and the quantity field must then both be gone.
  const comesBack = async () => {
    await expect(async () => {
      await page.goBack()
      await expect(page).toHaveURL(/mall\/index/, { timeout: 500 })
    }).toPass()
    await expect(list).not.toContainText('1')
    await expect(top.getByLabel('数量')).toHaveCount(0)
  }

  await chooses()
  // A dispatched event skips the checks for visibility and position, so the 删除 button need not be
  // in view.
  await top.getByText('删除', { exact: true }).last().dispatchEvent('click')
  await expect(page.getByText('删除成功')).toBeVisible()
  await comesBack()

  await chooses()
  await button(device, '结算').tap()
  await chooseLogistics(device, '配送到店')
  await button(device, '立即下单').tap()
  await payByWallet(device)
  await comesBack()
})

test('staff who have sent a link for one customer begin with an empty row for the next', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'staff')
  await device.open(HALL)
  await settled(device)
  const goods = top.locator('[data-goods="1024"]')
  const buys = goods.getByRole('button', { name: '采购', exact: true })
  const quantity = goods.getByLabel('数量')
  await buys.tap()
  // The row starts at 5, so one step makes it 6. That differs from a fresh start and shows later
  // whether the old quantity was kept.
  await goods.getByLabel('增加').tap()
  await expect(quantity).toHaveValue('6')
  await top.getByRole('button', { name: /采购单$/ }).tap()
  await button(device, '结算').tap()
  await chooseLogistics(device, '冷链专车次日达')
  await button(device, '代客下单').tap()
  await page.getByText('确定', { exact: true }).tap()
  await button(device, '找人代付').tap()
  await top.getByText('付款金额').waitFor()
  await expect(async () => {
    await page.goBack()
    await expect(page).toHaveURL(/mall\/index/, { timeout: 500 })
  }).toPass()
  await device.steer('confirmPay')
  await expect(quantity).toBeHidden()
  await buys.tap()
  // 5 is the quantity of a new row; 6 would be the one ordered for the previous customer.
  await expect(quantity).toHaveValue('5')
  await expect.poll(async () => (await device.calls('user/addShopCart')).at(-1)?.request.quantity).toBe(5)
  // Looked at once more after the request, since its reply could still put another quantity into
  // the field.
  await expect(quantity).toHaveValue('5')
})

test('the hall follows what is done on other pages: a favourite, a variety that is blocked', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'buyer')
  await device.open(HALL)
  await settled(device)
  // A locator is resolved at each use, so `heart` is first the button on the detail page and,
  // after going back, the one in the hall.
  const heart = top.getByRole('button', { name: '收藏', exact: true }).first()
  await top.locator('[data-goods] h2').first().tap()
  await expect(page).toHaveURL(/mall\/detail/)
  await heart.tap()
  await expect(page.getByText('收藏成功')).toBeVisible()
  await page.goBack()
  await expect(heart).toHaveAttribute('aria-pressed', 'true')

  const [big] = (await device.api('user/getBigorderList', {})).items
  const { orders } = await device.api('user/getBigorderDetail', { bid: big.id })
  await device.open(`/pages/me/order/detail?id=${orders[0].id}`)
  await top.getByText('屏蔽', { exact: true }).first().tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await expect(page.getByText('屏蔽成功')).toBeVisible()
  await page.goBack()
  // Any number will do, but the array must hold exactly one: the blocked variety has to be
  // excluded from the list that is loaded on return.
  await expect.poll(() => last(device)).toMatchObject({ userexcludesuplierpproduct: [expect.any(Number)] })
})
