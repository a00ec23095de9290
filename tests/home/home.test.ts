/*
 * Runs the home page in a browser against a test server whose replies each test can bend: the
 * order of its calls, odd or failing answers, the launch picture and animation, the red packet,
 * the version note, the certification prompt and the way to the list and back. Replies have to be
 * bent before the page is opened, as it starts loading at once. Many tests wait for a call to
 * getIndexPProductMarket, the last step of loading, before they look at what is there or absent.
 */
import { answered } from '../support/answers'
import { expect, test } from '../support/device'

const HOME = '/pages/home/home'

test('the page fills in its order, and the goods go on by scrolling', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  // as after any earlier visit
  await device.store({ zoneinfo: await device.api('main/getUserArea') })
  await device.open(HOME)
  const { top, page } = device
  await expect(top.getByText('休市倒计时')).toBeVisible()
  await expect(top.locator('[data-goods]').first()).toBeAttached()
  await expect(top.getByLabel('消息，3条未读')).toBeVisible()
  await expect.poll(() => device.calls('mall/getIndexPProductMarket')).toHaveLength(1)
  const order = (await device.steer<{ api: string }[]>('calls')).map(({ api }) => api)
  // Sorting puts getIndexAdProducts before getIndexData, whichever left first. The later two are
  // compared as they came, and a repeated call would lengthen the list and fail the check.
  const steps = order.filter((api) => /IndexData|IndexAdProducts|HourSupIndex|IndexPProductMarket/.test(api))
  // the first two leave at once
  expect([...steps.slice(0, 2).sort(), ...steps.slice(2)]).toEqual([
    'mall/getIndexAdProducts',
    'mall/getIndexData',
    'mall/getHourSupIndex',
    'mall/getIndexPProductMarket',
  ])

  await page.mouse.move(200, 500)
  // One turn of the wheel may not reach the end of the goods, so scrolling is repeated until the
  // third call asks for page 3. Two pages of 12 make 24 goods, so more than 24 below means that
  // blocks of the third page have been added.
  await expect(async () => {
    await page.mouse.wheel(0, 3000)
    await expect.poll(async () => (await device.calls('mall/getIndexAdProducts'))[2]?.request).toMatchObject({ page: 3, size: 12 })
  }).toPass()
  // rows far from the screen are not drawn, but their blocks of three stand
  await expect.poll(async () => (await top.locator('[data-block]').count()) * 3).toBeGreaterThan(24)
})

test('whatever the server answers, the page stands and takes taps', async ({ device }) => {
  // The values are null, empty or of unlikely kinds, which the page has to survive. The entry with
  // a title but no link is tapped at the end and must lead to the mall.
  const odd = {
    trade: { startstamp: 'x' },
    web_index_nav: [null, { title: '无链接' }],
    newsandnotice: { news: 5 },
    secres: {},
    launch: {},
    sectext: null,
    liveimage: 7,
  }
  await device.steer('bend', { api: 'mall/getIndexData', reply: { code: 0, data: odd } })
  for (const [api, data] of Object.entries({
    getIndexOrderStatis: { items: [{}, null], redpacket: { items: [{}] } },
    getHourSupIndex: { hours: [{ products: [{}] }] },
    getIndexPProductMarket: { upitems: [{}], downitem: [] },
  })) {
    await device.steer('bend', { api: `mall/${api}`, reply: { code: 0, data } })
  }
  await device.open(HOME)
  // This call comes last in the order of loading, so it shows that the odd answers before it did
  // not stop the page.
  await expect.poll(() => device.calls('mall/getIndexPProductMarket')).toHaveLength(1)
  await expect(device.top.getByText('今日行情')).toBeAttached()
  await device.top.getByText('无链接').click()
  await expect(device.page).toHaveURL(/#\/pages\/mall\/index$/)
})

test('a launch picture shows once a day, over everything, and its end brings the tabs back', async ({ device }) => {
  const launch = { key: 'spring', type: 1, image: '/pictures/rose-red.webp?w=750&h=1624', timeout: 60, url: '/pages/news/list' }
  await device.steer('bend', { api: 'mall/getIndexData', reply: { code: 0, data: { launch } } })
  await device.open(HOME)
  const { page, top } = device
  await expect(page.getByText(/跳过 \d+s/)).toBeVisible()
  // The tabs are taken away while the picture is up, not merely covered by it.
  await expect(top.getByLabel('主导航')).toHaveCount(0)
  await page.getByText('跳过').click()
  await expect(top.getByLabel('主导航')).toBeVisible()
  await page.reload()
  // Calls are counted across the reload, so the second one belongs to the reloaded page. Without
  // this wait the count of 0 below would also hold before the page had any answer.
  await expect.poll(() => device.calls('mall/getIndexPProductMarket')).toHaveLength(2)
  await expect(page.getByText('跳过')).toHaveCount(0)
})

test('a greeting that comes late leaves the tabs to the page that the user has gone on to', async ({ device }) => {
  const launch = { key: 'late', type: 1, image: '/pictures/rose-red.webp?w=750&h=1624' }
  const { page, top } = device
  // The promise hands its resolver to release, so the reply stays back until the user has gone to
  // another tab.
  let release = () => {}
  const held = new Promise<void>((resolve) => (release = resolve))
  await page.route('**/mall/getIndexData', (route) => held.then(() => route.fulfill({ json: { code: 0, data: { launch } } })))
  // The clock must be installed before the page opens, so that the page's timers belong to it.
  // They can then be run 1600 ms ahead without a real wait.
  await page.clock.install()
  await device.open(HOME)
  await top.getByRole('button', { name: '我的' }).click()
  await answered(device, 'mall/getIndexData', release)
  // a picture is waited for, but no longer than this
  await page.clock.runFor(1600)
  await expect(top.getByLabel('主导航')).toBeVisible()
})

test('after a start without a network one tap brings the whole page', async ({ device }) => {
  await device.steer('bend', { api: '*', status: 502 })
  await device.open(HOME)
  const { top } = device
  await expect(top.getByText('重新加载')).toBeVisible()
  // Even when each call fails, loading goes through to its last step, so the failure has reached
  // all parts before the server is set right again.
  await expect.poll(() => device.calls('mall/getIndexPProductMarket')).toHaveLength(1)
  await device.steer('straighten')
  await top.getByText('重新加载').click()
  for (const text of ['休市倒计时', '实时成交', '限时秒杀']) await expect(top.getByText(text).first()).toBeVisible()
  await expect(top.getByText('今日行情')).toBeAttached()
  await expect.poll(async () => (await device.calls('pre/getADLayout')).length).toBeGreaterThan(3)
})

test('an animation that was tapped opens its link once and is not shown again', async ({ device }) => {
  const launch = { key: 'petals', type: 2, imgtype: 'lottie', image: '/animations/petals', url: '/pages/news/list' }
  // A red circle, 300 across. The layer puts it at 375, 600, the middle of the 750 by 1200 canvas,
  // where a click on the centre of the label meets it. Sixty frames at 30 a second make two
  // seconds.
  const circle = {
    ty: 'gr',
    it: [
      { ty: 'el', p: { a: 0, k: [0, 0] }, s: { a: 0, k: [300, 300] } },
      { ty: 'fl', c: { a: 0, k: [1, 0, 0, 1] }, o: { a: 0, k: 100 } },
      { ty: 'tr', p: { a: 0, k: [0, 0] }, a: { a: 0, k: [0, 0] }, s: { a: 0, k: [100, 100] }, r: { a: 0, k: 0 }, o: { a: 0, k: 100 } },
    ],
  }
  const place = {
    o: { a: 0, k: 100 },
    r: { a: 0, k: 0 },
    p: { a: 0, k: [375, 600, 0] },
    a: { a: 0, k: [0, 0, 0] },
    s: { a: 0, k: [100, 100, 100] },
  }
  const animation = {
    v: '5.7.0',
    fr: 30,
    ip: 0,
    op: 60,
    w: 750,
    h: 1200,
    assets: [],
    layers: [{ ty: 4, ip: 0, op: 60, st: 0, ks: place, shapes: [circle] }],
  }
  // The launch entry names only a folder; the animation itself is asked for as data.json inside
  // it.
  await device.page.route('**/animations/petals/data.json', (route) => route.fulfill({ json: animation }))
  await device.steer('bend', { api: 'mall/getIndexData', reply: { code: 0, data: { launch } } })
  await device.open(HOME)
  const { page } = device
  // The path exists only once the animation has been drawn, so the tap does not come too early.
  await expect(page.getByLabel('打开活动').locator('svg path').first()).toBeVisible()
  await page.getByLabel('打开活动').click()
  await expect(page).toHaveURL(/news\/list/)
  await page.goBack()
  // Coming back must show the page with its tabs, not the animation again.
  await expect(device.top.getByLabel('主导航')).toBeVisible()
  await page.reload()
  await expect.poll(() => device.calls('mall/getIndexPProductMarket')).toHaveLength(2)
  await expect(page.getByLabel('打开活动')).toHaveCount(0)
})

test('a red packet shows an amount only when the server gave it', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  // The stock shown is the difference of the two counts: 100 - 37 leaves the 63 expected below.
  const packet = { id: 8, name: '平台天天红包', promotionvalue: 3.8, couponcount: 37, maxcoupons: 100, is_redpacket: true }
  await device.steer('bend', { api: 'mall/getIndexOrderStatis', reply: { code: 0, data: { items: [], redpacket: { items: [packet] } } } })
  // The refusal is good for one call, so the first try fails and the second gets the success bent
  // after it.
  await device.steer('bend', { api: 'user/pickCouponPromotion', reply: { code: 5, msg: '活动太火爆了请您稍后再来试试' }, times: 1 })
  await device.steer('bend', { api: 'user/pickCouponPromotion', reply: { code: 0, data: { id: 1 } } })
  await device.open(HOME)
  const { page, top } = device
  await expect(top.getByText('剩余:63')).toBeVisible()
  await top.getByRole('button', { name: '抢', exact: true }).click()
  await page.getByLabel('打开红包').click()
  // The message is cut after twelve of its fourteen characters.
  await expect(page.getByText('活动太火爆了请您稍后再来...')).toBeVisible()
  // The page knows the value 3.8 from the list already, but must not show it as won after a
  // refusal.
  await expect(page.getByText('3.80')).toHaveCount(0)
  await page.getByLabel('关闭').click()

  await top.getByRole('button', { name: '抢', exact: true }).click()
  await page.getByLabel('打开红包').click()
  await expect(page.getByText('3.80元')).toBeVisible()
  await page.getByText('去使用').click()
  await expect(page).toHaveURL(/#\/pages\/mall\/index$/)
})

test('the note of a new version comes to those who had an older one', async ({ device }) => {
  await device.steer('signIn', 'supplier')
  await device.open(HOME)
  const { page } = device
  await expect.poll(() => device.calls('mall/getIndexPProductMarket')).toHaveLength(1)
  // With no version stored there is nothing older to compare with: the note is not asked for, and
  // the current version is stored as read.
  expect(await device.calls('main/getNewsdetail')).toEqual([])
  await expect.poll(() => page.evaluate(() => localStorage.getItem('version'))).toBe('{"version":"6.0.1","isread":true}')

  // The older version was read too, but that mark does not count for the new one.
  await page.evaluate(() => localStorage.setItem('version', '{"version":"5.9.0","isread":true}'))
  // the history's entry is written anew for the user who has become known, which would end a reload
  await page.waitForFunction(() => history.state.owner)
  await page.reload()
  await expect(page.getByText('6.0.1 新版本上线')).toBeVisible()
  await expect
    .poll(async () => (await device.calls('main/getNewsdetail'))[0]?.request)
    .toMatchObject({
      tag: 'update',
      source: '6.0.1',
      identity: 'identity_supplier',
    })
  await page.getByRole('button', { name: '取消' }).click()
  // Closing the note stores the new version as read, just as a first visit does.
  await expect.poll(() => page.evaluate(() => localStorage.getItem('version'))).toBe('{"version":"6.0.1","isread":true}')
})

test('the certification prompt leaves the user alone for a while after it was closed', async ({ device }) => {
  await device.steer('bend', { api: 'mall/getIndexData', reply: { code: 0, data: { needrealname: true } } })
  await device.open(HOME)
  const { page } = device
  await page.getByText('再想想').click()
  await expect(page.getByText('再想想')).toBeHidden()
  // The prompt stays away at 287 minutes after closing and is back at 289, so the limit lies
  // between them, a little under five hours.
  for (const [minutes, shown] of [
    [287, 0],
    [289, 1],
  ] as const) {
    await page.evaluate((ago) => localStorage.setItem('vandr_close_real_name', String(Date.now() - ago * 60_000)), minutes)
    // Calls add up over both rounds, so each reload is recognised by one call more than before it.
    const before = (await device.calls('mall/getIndexPProductMarket')).length
    await page.reload()
    await expect.poll(async () => (await device.calls('mall/getIndexPProductMarket')).length).toBe(before + 1)
    await expect(page.getByText('再想想')).toHaveCount(shown)
  }
})

test('a tap on 采购单 always opens the list, and the way back ends on the home tab', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open(HOME)
  const { page, top } = device
  // The first round leaves by a new address, the second by the way back. The second tap also shows
  // that the list opens again after it has been left.
  for (let round = 0; round < 2; round++) {
    await top.getByRole('button', { name: '采购单' }).click()
    await expect(page).toHaveURL(/mall\/shopcart$/)
    // left for another tab, and by the way back
    if (round) await page.goBack()
    else await page.evaluate(() => (location.hash = '#/pages/home/home'))
    await expect(page).toHaveURL(/home\/home$/)
  }
})
