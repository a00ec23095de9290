/*
 * Exercises the category page, whose tabs hold varieties, promotions, auction rooms, the trader's
 * goods, supplies and goods that buyers take together. `tab` finds a button in the strip of tabs,
 * and `items` builds a list reply for the tests that replace the server's answer. Most checks
 * follow a tap to the request that it makes or to the page that it opens. Replies are bent before
 * the page is opened, so that even the first load gets the altered answer.
 */
import { expect, test, type Device } from '../support/device'

const TAB = '/pages/home/placeorder'
/**
 * `more` is spread last, so it can add fields such as `notice` or replace the defaults.
 */
const items = (list: unknown[], more = {}) => ({ code: 0, data: { items: list, start: 0, total: list.length, ...more } })
/**
 * Limited to the strip, because a word such as 分类 also names a button of the main navigation.
 */
const tab = ({ top }: Device, title: string) => top.getByLabel('商品分区').getByRole('button', { name: title })

test('categories beside their varieties, sorted and by colour; a tap leads to the hall', async ({ device }) => {
  await device.open(TAB)
  const { top, page } = device
  await expect(top.getByRole('button', { name: '单头玫瑰' })).toBeVisible()
  await top.getByRole('button', { name: '洋桔梗', exact: true }).click()
  await expect(top.getByText('宫廷粉')).toBeVisible()
  // Means something only after the line above: once the new category is drawn, the varieties of
  // the earlier one must be gone.
  await expect(top.getByText('雪山', { exact: true })).toHaveCount(0)

  await top.getByRole('button', { name: '销量' }).click()
  await expect
    .poll(async () => (await device.calls('mall/getMallClassify')).at(-1)!.request)
    .toMatchObject({ q__classify_id: '2', size: -1, whid: null })
  await top.getByRole('button', { name: '颜色' }).click()
  await page.getByRole('button', { name: '粉色' }).click()
  await expect(top.getByText('罗莎红')).toHaveCount(0)
  await top.getByText('宫廷粉').click()
  // The keyword is PP202 and a second part that begins with C. The comma between them may arrive
  // encoded or plain.
  await expect(page).toHaveURL(/keyword=PP202(,|%2C)C\d/)
})

test('a link opens the promotions; goods go on by scrolling, and a bought one counts on the list', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open('/pages/home/home')
  const { top, page } = device
  // Stored as JSON, hence the inner quotes. It has to be there before 分类 is clicked; that visit
  // uses it up, so a later one is not led to the promotions again.
  await page.evaluate(() => localStorage.setItem('placeorder_tag', '"promote"'))
  await top.getByLabel('主导航').getByRole('button', { name: '分类' }).click()
  await expect(tab(device, '特惠')).toHaveAttribute('aria-pressed', 'true')
  await expect(tab(device, '秒杀')).toHaveCount(0)
  expect(await page.evaluate(() => localStorage.getItem('placeorder_tag'))).toBeNull()
  await top.getByRole('button', { name: '采购', exact: true }).first().click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(top.getByLabel('主导航').getByRole('button', { name: '采购单' })).toContainText('1')

  await page.mouse.move(200, 500)
  // Reaching page 3 takes more than one load by scrolling, so the list must go on after its second
  // page, too.
  await expect(async () => {
    await page.mouse.wheel(0, 3000)
    await expect.poll(async () => (await device.calls('mall/getPromoteProducts')).map(({ request }) => request.page)).toContain(3)
  }).toPass()
})

test('an auction room leads to the goods that it sells', async ({ device }) => {
  await device.open(TAB)
  await tab(device, '竞拍').click()
  // The rooms are read from the server, so that the second button can be compared with `rooms[1]`.
  // The suffix 专场 is cut off because only the rest of the name is looked for in the hall.
  const { items: rooms } = await device.api('mall/getRoomList')
  await device.top.getByRole('button', { name: '参与竞拍' }).nth(1).click()
  await expect(device.title).toHaveText('交易大厅')
  await expect(device.top.getByText(rooms[1].name.replace('专场', '')).first()).toBeVisible()
})

test('an odd number of promotions is filled up with an ad', async ({ device }) => {
  // The sales of 12,345 are shown in units of ten thousand: 1.2345 becomes 1.23万.
  const product = (id: number) => ({ id, name: `玫瑰${id}`, price: 5, nprice: 6, stock: 9, totalsales: 12_345 })
  await device.steer('bend', { api: 'mall/getPromoteProducts', reply: items([1, 2, 3].map(product)) })
  await device.open(TAB)
  await tab(device, '特惠').click()
  // The ad that fills the fourth place must not count as a product.
  await expect(device.top.locator('[data-goods]')).toHaveCount(3)
  await expect(device.top.getByText('已售1.23万扎').first()).toBeVisible()
  await expect.poll(async () => (await device.calls('pre/getADLayout')).map(({ request }) => request.key)).toContain('index-fillpromote')
})

test('without tabs of the server the first ones stay, and share one list', async ({ device }) => {
  await device.steer('bend', { api: 'mall/getIndexData', reply: { code: 0, data: {} } })
  await device.open(TAB)
  await tab(device, '推荐').click()
  await expect(device.top.locator('[data-goods]').first()).toBeVisible()
  await tab(device, '秒杀').click()
  await expect(tab(device, '秒杀')).toHaveAttribute('aria-pressed', 'true')
  const calls = await device.calls('mall/getRecProducts')
  // Both 推荐 and 秒杀 have been opened by now, yet only one call is allowed, without a tag and for 5
  // products.
  expect(calls.map(({ request }) => [request.tag, request.size])).toEqual([[undefined, 5]])
})

test("the trader's goods are narrowed down by category, word and quality", async ({ device }) => {
  await device.open(TAB)
  await tab(device, '推荐').click()
  const { top, page } = device
  const last = async () => (await device.calls('mall/getRecColumnProducts')).at(-1)!.request
  await top.getByRole('button', { name: '百合', exact: true }).click()
  await expect(top.getByText('西伯利亚').first()).toBeVisible()
  await expect.poll(last).toMatchObject({ cid: 4, recId: 5, page: 1 })
  // A second click on the chosen category lets it go, so `cid` falls from 4 back to 0.
  await top.getByRole('button', { name: '百合', exact: true }).click()
  await expect.poll(last).toMatchObject({ cid: 0 })
  await top.getByPlaceholder('请输入关键字').fill('雪山')
  await top.getByPlaceholder('请输入关键字').press('Enter')
  // The word is sent under two keys, and both must carry it.
  await expect.poll(last).toMatchObject({ searchValue: '雪山', q__product__name__icontains: '雪山' })
  await top.getByRole('button', { name: '筛选' }).click()
  await page.getByRole('button', { name: '60cm' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  // The length goes out as the id 3, not as the text 60cm.
  await expect.poll(last).toMatchObject({ q__product__attribute__length__in: '3' })
})

test('whatever the server answers, every tab stands', async ({ device }) => {
  // One entry is null, one has nothing but an id, and one has nulls and wrong types in its fields.
  const odd = items([
    null,
    { id: 1 },
    { id: 2, attribute: null, supplier: null, products: [null, {}], hotsaleinfo: { count: 9, icon: 5 }, images: null, priceranges: {} },
  ])
  const tabs = ['promote', 'room', 'other', 'rec'].map((tag) => ({ tag, title: tag, subTitle: tag }))
  await device.steer('bend', { api: 'mall/getIndexData', reply: { code: 0, data: { toptabbar: [null, ...tabs], launch: null } } })
  for (const name of ['getPromoteProducts', 'getRoomList', 'getRecProducts', 'getRecColumnProducts', 'getMallClassify'])
    await device.steer('bend', { api: `mall/${name}`, reply: odd })
  await device.open(TAB)
  await expect(tab(device, 'rec')).toBeVisible()
  for (const { tag } of tabs) {
    await tab(device, tag).click()
    // Of the three entries the null is left out. The other two must be drawn in each tab in spite
    // of their gaps.
    await expect(device.top.locator('article')).toHaveCount(2)
  }
})

test('who may buy at one sub-station only sees its goods, and the tabs of his own', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  const user = { id: 1, name: '春天里花艺', whids: [1, 2, 3], lockwhid: { id: 3, name: '重庆分站' } }
  // The user is locked to sub-station 3 although his `whids` hold 1, 2 and 3.
  await device.steer('bend', { api: 'user/getUserInfo', reply: { code: 0, data: user } })
  await device.open('/pages/home/home')
  const { page, top } = device
  await expect(page).toHaveURL(/mall\/index/)
  // Changing the hash moves within the running app instead of loading it again.
  await page.evaluate(() => (location.hash = '#/pages/home/classify'))
  await expect(top.getByRole('heading', { name: '重庆分站分类' })).toBeVisible()
  await expect(top.getByLabel('页面导航')).toBeVisible()
  // `Number` makes the comparison hold whether the id is sent as a number or as a string.
  const asked = async () => (await device.calls('mall/getMallClassify')).map(({ request }) => [Number(request.whid), request.uwhids]).at(-1)
  await expect.poll(asked).toEqual([3, [3, 1]])
})

test('a supplies product is put on its cart in the variant that was picked', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open(TAB)
  await tab(device, '资材').click()
  const { top, page } = device
  // Trying to add without a variant must only bring the message. The single call read at the end
  // is the one made after the picking.
  await top.getByLabel('选购').first().click()
  await page.getByRole('button', { name: '加入购物车' }).click()
  await expect(page.getByText('您还未选择商品属性')).toBeVisible()
  await expect(page.getByText('您还未选择商品属性')).toBeHidden()
  await page.getByRole('button', { name: '雾霾蓝' }).click()
  await page.getByRole('button', { name: '满10单价￥12.80' }).click()
  await expect(page.getByText('12.80', { exact: true })).toBeVisible()
  await page.getByRole('button', { name: '加入购物车' }).click()
  await expect(page.getByText('添加成功')).toBeVisible()
  const [call] = await device.calls('shop/addShopCart')
  expect(call!.request).toMatchObject({ product_id: 1, price: 13.3, quantity: 10, autoadd: true })
  // `sku` travels as JSON text, so it is parsed before the colour is compared.
  expect(JSON.parse(call!.request.sku)).toMatchObject({ color: '雾霾蓝' })
})

test('goods that buyers take together: the quantity sets the price that goes to the confirmation', async ({ device }) => {
  const offer = {
    id: 7,
    name: '卡罗拉',
    stock: 60,
    rawstock: 100,
    minquantity: 10,
    sellprice: 10,
    bulkset: [{ quantity: 30, price: 8.5 }],
    endtime: '坏',
  }
  // Neither the null entry nor an end time that is no date may keep the offer from being shown.
  await device.steer('bend', { api: 'mall/getCollectProducts', reply: items([null, offer], { notice: '次日发车' }) })
  await device.open(TAB)
  await tab(device, '裸价').click()
  const { top, page } = device
  await top.getByLabel('关闭通知').click()
  await top.getByRole('button', { name: '立即下单' }).click()
  await page.getByLabel('数量').fill('99')
  // Leaving the field completes the entry. The 99 is cut to the stock of 60, not to `rawstock`; 60
  // reaches the step of 30 pieces, so the price is 8.5 instead of 10, and the sum is 60 × 8.5 =
  // 510.
  await page.getByLabel('数量').press('Tab')
  await expect(page.getByText('￥510.00')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page).toHaveURL(/collectconfirmcart/)
  // The query stands behind the hash, where `searchParams` of the URL does not see it, so it is
  // cut out and parsed by hand.
  const citems = new URLSearchParams(new URL(page.url()).hash.split('?')[1]).get('citems')
  expect(JSON.parse(citems!)).toEqual([{ cid: 7, quantity: 60, price: '8.50' }])
  await page.goBack()
  await tab(device, '分类').click()
  await tab(device, '裸价').click()
  // Waiting for the offer shows that the tab is drawn again; only then does the absence of the
  // notice prove that it stays closed.
  await expect(top.getByRole('button', { name: '立即下单' })).toBeVisible()
  await expect(top.getByText('次日发车')).toHaveCount(0)
})

test('another category starts at the top, with one request', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  // The low window leaves the body something to scroll. Otherwise its position would be 0 from the
  // start and the check below would prove nothing.
  await device.page.setViewportSize({ width: 390, height: 500 })
  await device.open('/pages/home/classify')
  const body = device.top.locator('.page-body')
  await expect(device.top.getByText('卡罗拉').first()).toBeVisible()
  await body.evaluate((element) => element.scrollTo(0, 150))
  await device.top.getByText('康乃馨', { exact: true }).first().tap()
  await expect(device.top.getByText(/比选\s*康乃馨/)).toBeVisible()
  await expect.poll(() => body.evaluate((element) => element.scrollTop)).toBe(0)
  // Only first pages count, one for each category, so further pages loaded by scrolling do not
  // disturb the result.
  const firstPages = async () => (await device.calls('mall/getMallClassify')).filter(({ request }) => request.page === 1)
  await expect.poll(firstPages).toHaveLength(2)
})
