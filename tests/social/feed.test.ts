/*
 * Tests the feed of posts and the pages around it with real touch, playback and payment. The
 * helpers find the one post that is not inert, count running videos and send flings. Many tests
 * bend or delay a reply to bring about an order of events that is rare by hand: a detail that
 * comes after a payment, a list that arrives under another page, a refusal that carries data.
 * Recorded calls then show what was asked, and how often.
 */
import { chooseLogistics } from '../confirm/steps'
import { answered } from '../support/answers'
import { expect, test, type Device } from '../support/device'
import { hold } from '../support/taps'

/**
 * Posts that are drawn but not in view are inert, so this finds the current one.
 */
const onScreen = (device: Device) => device.top.locator('[role=feed] > article:not([inert])')
const button = (device: Device, name: string | RegExp) => device.top.getByRole('button', { name, exact: true })
/**
 * Muted videos count as playing too; just the paused ones are left out.
 */
const playing = (device: Device) =>
  device.top.locator('video').evaluateAll((videos: HTMLVideoElement[]) => videos.filter((each) => !each.paused).length)

/** A quick finger, by so many px; one step in each picture, as a hand's: a quicker one would go past the next post. */
async function fling(device: Device, { x = 0, y = 0 }): Promise<void> {
  // Touch events are sent over the DevTools protocol, because moving Playwright's mouse would not
  // produce them.
  const cdp = await device.page.context().newCDPSession(device.page)
  for (const step of [0, 1, 2, 3, 4, 5, 6]) {
    // Runs from -0.5 to 0.5, so the path is centred on 180, 330 and as long as asked: y of -500
    // goes from 580 up to 80.
    const way = step / 6 - 0.5
    await cdp.send('Input.dispatchTouchEvent', {
      type: step ? 'touchMove' : 'touchStart',
      touchPoints: [{ x: 180 + x * way, y: 330 + y * way }],
    })
    // Waits for the next animation frame, so that the page sees the steps one by one.
    await device.page.evaluate(() => new Promise(requestAnimationFrame))
  }
  await cdp.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

/** Waits until nothing lies over a button of a post: a click that is tried again would scroll the feed. */
async function tapOnPost(device: Device, name: string): Promise<void> {
  const target = onScreen(device).getByRole('button', { name: new RegExp(`^${name}`) })
  const isFree = (element: Element) => {
    const { x, y, width, height } = element.getBoundingClientRect()
    // contains also accepts an icon inside the button. Outside the window elementFromPoint gives
    // null, which counts as not free.
    return element.contains(document.elementFromPoint(x + width / 2, y + height / 2))
  }
  await expect.poll(() => target.evaluate(isFree)).toBe(true)
  await target.click()
}

test('a fling moves by one post; five are drawn, one video plays, and the list pages itself in', async ({ device }) => {
  await device.open('/pages/social/index')
  await expect.poll(() => playing(device)).toBe(1)
  // Pulling down on the first post cannot go further back; it brings the message instead.
  await fling(device, { y: 320 })
  await expect(device.page.getByText('已经到顶啦！')).toBeVisible()
  // by more than half of the way: on a busy machine the finger may come to rest before it is lifted
  await fling(device, { y: -500 })
  await expect(onScreen(device)).toContainText('洋桔梗')
  // One full height of scrolling is exactly one post; a fling that ran on would give 2.
  await expect.poll(() => device.top.getByRole('feed').evaluate((feed) => feed.scrollTop / feed.clientHeight)).toBe(1)
  expect(await playing(device)).toBe(0)
  await fling(device, { x: -280 })
  await expect(onScreen(device).getByLabel('第2张图片')).toHaveAttribute('aria-current', 'true', { timeout: 4500 })

  // Goes one place at a time and waits until the feed has made each post the current one, since
  // the article for the next place may not be drawn before that.
  for (let place = 3; place <= 12; place++) {
    await device.top.locator(`[aria-posinset="${place}"]`).evaluate((post) => post.scrollIntoView())
    await expect(onScreen(device)).toHaveAttribute('aria-posinset', String(place))
  }
  await expect(device.top.locator('[role=feed] > article')).toHaveCount(5)
  // Twelve posts take two pages, each of them asked for once.
  await expect.poll(async () => (await device.calls('social/getInfoList')).map(({ request }) => request.page)).toEqual([1, 2])

  await device.top.getByRole('tab', { name: '关注' }).click()
  await expect(device.top.getByText('暂无视频')).toBeVisible()
})

test('without leave for sound a video starts muted and says so; a pause outlasts another page', async ({ device }) => {
  // Stands in for a browser that refuses sound before the first click. The listener works in the
  // capture phase, so a play() called from the page's own click handler is already allowed.
  await device.page.addInitScript(() => {
    const { play } = HTMLMediaElement.prototype
    let tapped = false
    addEventListener('click', () => (tapped = true), true)
    HTMLMediaElement.prototype.play = function () {
      return this.muted || tapped ? play.call(this) : Promise.reject(new DOMException('', 'NotAllowedError'))
    }
  })
  await device.open('/pages/social/index')
  await expect.poll(() => playing(device)).toBe(1)
  // A video can be unpaused and still stand at its first frame; a time above zero shows that it
  // really runs.
  await expect
    .poll(
      () =>
        onScreen(device)
          .locator('video')
          .evaluate((video: HTMLVideoElement) => video.currentTime),
      { timeout: 15_000 },
    )
    .toBeGreaterThan(0)
  await button(device, '点击开启声音').click()
  await expect(onScreen(device).locator('video')).toHaveJSProperty('muted', false)
  await onScreen(device)
    .getByLabel('暂停')
    .click({ position: { x: 150, y: 250 } })
  await device.top.getByRole('tab', { name: '更多' }).click()
  await expect(device.page).toHaveURL(/social\/list/)
  await device.page.goBack()
  // Coming back must not start the video that the user had paused.
  await expect(onScreen(device).getByLabel('播放')).toBeVisible()
  expect(await playing(device)).toBe(0)
})

test('a post is published, unlocked, liked, commented on and bought from; its author learns of it', async ({ device, another }) => {
  test.setTimeout(60_000)
  await device.steer('signIn', 'keeper')
  // Borrows a product of an existing post, so that the editor is opened with an id the server
  // knows.
  const [product] = (await device.api('social/getInfoDetail', { info_id: 28 })).products
  await device.open(`/pages/social/edit?pids=[${product.id}]&release=picture`)
  await device.page.getByRole('button', { name: '取消', exact: true }).click()
  await button(device, '发布').click()
  await expect(device.page.getByText('请上传图片或视频')).toBeVisible()
  // Leaves the app first, so that the editor starts from a fresh document and not from the attempt
  // above.
  await device.page.goto('about:blank')
  await device.open('/pages/social/edit?infoid=[28]')
  await device.top.getByLabel('作品描述').fill('自提点到货啦')
  await button(device, '#花店日常').click()
  await button(device, '所有人可见').click()
  await device.top.getByText('付费解锁').click()
  await device.top.getByLabel('查看权限的价格').fill('19.99')
  await button(device, '发布').click()
  await expect(onScreen(device)).toContainText('自提点到货啦 #花店日常')

  const buyer = await another('buyer')
  await buyer.open('/pages/social/index')
  // Before the payment the post holds no video element at all, and afterwards it has one.
  await expect(onScreen(buyer).locator('video')).toHaveCount(0)
  await button(buyer, '支付解锁￥19.99').click()
  await buyer.top.getByText('余额支付').click()
  await expect(onScreen(buyer).locator('video')).toHaveCount(1)
  await tapOnPost(buyer, '点赞')
  await expect(onScreen(buyer).getByLabel('点赞')).toHaveText('1')
  await tapOnPost(buyer, '购买')
  await button(buyer, '确定').click()
  await expect(buyer.page.getByText('添加成功')).toBeVisible()
  await tapOnPost(buyer, '评论')
  await buyer.top.getByLabel('留言评论').fill('花很新鲜🌹')
  await button(buyer, '发送').click()
  await expect(buyer.top.getByText('共1条评论')).toBeVisible()

  await button(device, '我').click()
  await button(device, /^消息/).click()
  // The comment was sent with a rose at its end; the exact match shows the words standing without
  // it.
  await expect(device.top.getByText('花很新鲜', { exact: true })).toBeVisible()
  await button(device, '回复评论').click()
  // The placeholder names the commenter, so it also proves that the reply is aimed at the right
  // person.
  await device.top.getByPlaceholder('回复 春天里花艺:').fill('谢谢')
  await button(device, '发送').click()
  await expect(device.page.getByText('评论成功')).toBeVisible()
  await device.top.getByRole('tab', { name: '赞和转发' }).click()
  await expect(device.top.getByText('点赞了你的作品')).toBeVisible()
  // The buyer has put a product into the cart but has not paid, so there is one addition and no
  // reward yet. The purchase below brings it.
  expect(await device.api('social/getReward')).toMatchObject({ addCart: 1, rewarding: 0 })

  await buyer.open('/pages/mall/confirmcart?whid=1&cids=1')
  await chooseLogistics(buyer, '冷链专车次日达')
  await button(buyer, '立即下单').click()
  await button(buyer, '余额支付').click()
  await expect(buyer.page.getByText('购买成功')).toBeVisible()
  await device.open('/pages/social/me/detailed?tag=rewarding')
  await expect(device.top.getByText('春天里花艺')).toBeVisible()
})

test('an author prices a post, pins a comment and deletes the post', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  // the right to pin does not wait for the post's detail
  await device.steer('bend', { api: 'social/getInfoDetail', delay: 20_000 })
  await device.open('/pages/social/index?id=23&userId=1&type=detail')
  await onScreen(device).getByLabel('评论').click()
  // A right click raises the context menu event, which opens the comment's menu here.
  await device.top.getByText('这批花头真大').click({ button: 'right' })
  await device.top.getByText('让此评论置顶').click()
  await expect(
    device.top
      .getByRole('dialog', { name: /条评论/ })
      .locator('article')
      .first(),
  ).toContainText('这批花头真大')
  await button(device, '关闭').click()

  await button(device, '更多操作').click()
  await button(device, '权限').click()
  await device.top.getByText('付费解锁').click()
  await button(device, '确认').click()
  await expect(device.page.getByText('请填写解锁价格')).toBeVisible()
  // The third decimal is cut off, not rounded, which would have given 20.00.
  await device.top.getByLabel('解锁价格').fill('19.999')
  await button(device, '确认').click()
  await button(device, '权限').click()
  await expect(device.top.getByLabel('解锁价格')).toHaveValue('19.99')
  await expect(device.top.getByRole('radio', { name: '付费解锁' })).toBeChecked()
  await device.top.getByRole('dialog', { name: '查看权限' }).getByText('取消').click()
  await button(device, '删除').click()
  // The next post takes the place of the deleted one.
  await expect(onScreen(device)).toContainText('满天星')
})

test('supplies and flash sales are bought from the feed', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open('/pages/social/index?id=25')
  await onScreen(device).getByRole('button', { name: /^商品/ }).click()
  await device.top.getByRole('dialog').getByRole('button', { name: '购买' }).first().click()
  await expect(button(device, '满10减￥0.5')).toBeVisible()
  await button(device, '奶油白').click()
  await button(device, '加入购物车').click()
  await expect(device.page.getByText('添加成功')).toBeVisible()

  await device.top.getByRole('tab', { name: '更多' }).click()
  await button(device, '秒杀').click()
  await expect(device.top.getByText(/\d+扎秒杀中/).first()).toBeVisible()
  await button(device, '搜索').click()
  await device.top.getByPlaceholder('搜索').fill('#今日特价')
  await device.top.getByPlaceholder('搜索').press('Enter')
  await device.top.getByText('向日葵限时秒杀').first().click()
  await expect(onScreen(device)).toContainText(/秒杀价.*\d\d:\d\d:\d\d后结束/)
})

test('a refused privacy choice goes back; a taken one locks the likes for others', async ({ device, another }) => {
  await device.steer('signIn', 'buyer')
  await device.steer('bend', { api: 'social/setUserPermission', reply: { code: 1, msg: '稍后再试' }, times: 1 })
  await device.open('/pages/social/me/psetting')
  // Each number is how many 所有人 buttons must remain. The first request is refused, so both stay;
  // the second is taken, so one is left. The calls counted are 3 - 2 = 1, then 3 - 1 = 2.
  for (const everybody of [2, 1]) {
    await button(device, '所有人').first().click()
    await device.top.getByRole('dialog').getByText('仅自己').click()
    await expect.poll(async () => (await device.calls('social/setUserPermission')).length).toBe(3 - everybody)
    await expect(device.top.getByRole('dialog')).toHaveCount(0)
    await expect(button(device, '所有人')).toHaveCount(everybody)
  }

  const other = await another('keeper')
  await other.open('/pages/social/me/index?id=1')
  await button(other, '+ 关注').click()
  await expect(button(other, '已关注')).toBeVisible()
  await other.top.getByRole('tab', { name: '赞过' }).click()
  await expect(other.top.getByText('权限不足')).toBeVisible()
  // The page must stop at the missing right and not even ask for the likes.
  expect(await other.calls('social/getVotedupInfo')).toEqual([])
})

test('a terse server: a post that is listed twice shows once, and a paid lock goes though the detail does not name it', async ({
  device,
}) => {
  await device.steer('signIn', 'buyer')
  const post = { id: 22, content: '配方', showneedpay: true, price: 9.9 }
  // The same post twice with a total of 2: the feed has to tell them apart by id and not by their
  // number.
  await device.steer('bend', { api: 'social/getInfoList', reply: { code: 0, data: { items: [post, post], total: 2 } } })
  // The detail carries nothing but the id, so the lock and its price have to come from the list.
  await device.steer('bend', { api: 'social/getInfoDetail', reply: { code: 0, data: { id: 22 } } })
  await device.open('/pages/social/index?id=22')
  await expect(device.top.locator('[role=feed] > article')).toHaveCount(1)
  await button(device, '支付解锁￥9.9').click()
  await device.top.getByText('余额支付').click()
  await expect(button(device, '支付解锁￥9.9')).toHaveCount(0)
})

test('a collective product is ordered from its card in the typed quantity', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  const first_product = {
    type: 'collectionproduct',
    id: 5,
    name: '绣球',
    stock: 20,
    minquantity: 5,
    sellprice: 10,
    starttime: '00:00',
    endtime: '00:00',
    bulkset: [{ quantity: 10, price: 8 }],
  }
  await device.steer('bend', { api: 'social/getInfoList', reply: { code: 0, data: { items: [{ id: 900, first_product }], total: 1 } } })
  await device.steer('bend', { api: 'social/getInfoDetail', reply: { code: 0, data: {} } })
  await device.open('/pages/social/index')
  await tapOnPost(device, '集采')
  // 25 reaches the bulk step at 10, so the price is 8.00 and not the usual 10.
  await device.top.getByLabel('数量', { exact: true }).fill('25')
  await button(device, '确定').click()
  // The order travels as JSON in the address and is readable only after decoding.
  await expect.poll(() => decodeURIComponent(device.page.url())).toContain('[{"cid":5,"quantity":25,"price":"8.00"}]')
})

const VISITOR = { code: 2001, msg: '请登录' }
const detailsAsked = async (device: Device) => (await device.calls('social/getInfoDetail')).length
const pickSheet = (device: Device) => device.top.getByRole('dialog').getByRole('button', { name: '确定' })

test('a list that arrives under another page plays when its page is back', async ({ device }) => {
  // Holds the list for 1.5 seconds, long enough for the search page to lie over the feed when it
  // arrives.
  await device.steer('bend', { api: 'social/getInfoList', delay: 1500, times: 1 })
  await device.open('/pages/social/index')
  await device.top.getByRole('feed').waitFor()
  await device.open('/pages/social/search')
  await expect.poll(() => detailsAsked(device)).toBe(1)
  // Searched in the whole document, because the feed is no longer the top page.
  await expect(device.page.locator('[role=feed] > article:not([inert]) video')).toHaveJSProperty('paused', true)
  await device.page.goBack()
  await expect.poll(() => playing(device)).toBe(1)
})

test("the list that comes after a sign-in asks for its first post's detail", async ({ device }) => {
  await device.steer('signIn', 'buyer')
  // The server answers the first request as if nobody were signed in, which leads to the login
  // page. Refusing there returns to the feed, and its list is then asked for again.
  await device.steer('bend', { api: 'social/getInfoList', reply: VISITOR, times: 1 })
  await device.open('/pages/social/index')
  await device.page.getByRole('button', { name: '确定' }).click()
  await expect(device.page).toHaveURL(/other\/login/)
  await device.page.getByText(VISITOR.msg, { exact: true }).waitFor({ state: 'attached' })
  await device.top.getByRole('button', { name: '拒绝' }).click()
  // The refused list had no post to ask about, so the one detail belongs to the list that came
  // afterwards.
  await expect.poll(() => detailsAsked(device)).toBe(1)
})

test('"购买" asks again for a detail that failed, and opens no sheet over another post', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.steer('bend', { api: 'social/getInfoDetail', body: '', times: 1 })
  await device.open('/pages/social/index?id=28')
  // The failed request must be over before the tap, which then has to ask anew.
  await expect.poll(() => detailsAsked(device)).toBe(1)
  await tapOnPost(device, '购买')
  await expect(pickSheet(device)).toBeVisible()

  await device.page.goto('about:blank')
  await device.steer('bend', { api: 'social/getInfoDetail', delay: 2500, times: 1 })
  await device.open('/pages/social/index?id=28')
  const answered = device.page.waitForResponse(
    (reply) => reply.url().includes('getInfoDetail') && reply.request().postDataJSON().info_id === 28,
  )
  await tapOnPost(device, '购买')
  // The failed request, the one from the first tap and the one after reopening make three.
  await expect.poll(() => detailsAsked(device)).toBe(3)
  await device.top.locator('[aria-posinset="2"]').evaluate((post) => post.scrollIntoView())
  await answered
  // The products appear once the late detail has been taken in. Without this wait the check for no
  // sheet could pass before there was a reason to open one.
  await expect(device.top.locator('[aria-posinset="1"] [aria-label^="商品"]')).toBeAttached()
  await expect(pickSheet(device)).toHaveCount(0)
})

test('a paid post stays unlocked when a detail from before the payment comes late', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  // Keeps the detail as it was before the payment, to be delivered later as the late answer.
  const locked = await device.api('social/getInfoDetail', { info_id: 22 })
  // The promise's function runs at once, so release is set before it is used; the compiler cannot
  // see that, hence the exclamation mark.
  let release!: () => void
  const held = new Promise<void>((resolve) => (release = resolve))
  const asked = device.page.waitForRequest('**/social/getInfoDetail*')
  // The first detail request is held until release() and then answered with the old data; later
  // requests pass to the server.
  await device.page.route('**/social/getInfoDetail*', (route) => held.then(() => route.fulfill({ json: { code: 0, data: locked } })), {
    times: 1,
  })
  await device.open('/pages/social/index?id=22')
  const late = await asked
  const unlock = onScreen(device).getByRole('button', { name: '支付解锁' })
  await unlock.click()
  await device.top.getByText('余额支付').click()
  // Lets the state after the payment settle before the old answer is let go, so the old one is
  // truly the last to arrive.
  await expect(onScreen(device).getByText('已关注')).toBeVisible()
  release()
  await (await late.response())!.finished()
  await tapOnPost(device, '点赞')
  // One like more than before, while the lock stays away: neither may be reset by the old detail.
  await expect(onScreen(device).getByLabel('点赞')).toHaveText(String(locked.voteup + 1))
  await expect(unlock).toHaveCount(0)
})

test('a refusal that carries data publishes, likes and deletes nothing', async ({ device }) => {
  test.slow()
  await device.steer('signIn', 'buyer')
  // Makes one call fail with an answer that looks like a success in its data, then runs the tap.
  // It waits until the message has come and gone, so that it cannot cover the next button.
  async function refused(api: string, tap: () => Promise<void>): Promise<void> {
    const data = { status: 10, is_voteup: true, voteup: 777, topdate: { timestamp: 1 } }
    await device.steer('bend', { api, reply: { code: 1, msg: `${api}不行`, data } })
    await tap()
    await device.page.getByText(`${api}不行`).waitFor()
    await device.page.getByText(`${api}不行`).waitFor({ state: 'hidden' })
  }

  await device.open('/pages/social/edit?infoid=[28]')
  await device.top.getByLabel('作品描述').fill('还没发出去')
  await device.top.getByText('￥').first().waitFor()
  await refused('social/saveInfo', () => button(device, '发布').click())
  await expect(device.top.getByLabel('作品描述')).toHaveValue('还没发出去')

  await answered(device, 'social/getInfoDetail*', () => device.open('/pages/social/index?id=23&userId=1&type=detail'))
  await refused('social/voteup', () => tapOnPost(device, '点赞'))
  // 777 is the number in the refused answer; showing it would mean that the data was used in spite
  // of the code.
  await expect(onScreen(device).getByLabel('点赞')).not.toHaveText('777')
  await button(device, '更多操作').click()
  await refused('social/setInfoTop', () => button(device, '置顶').click())
  await refused('social/deleteInfo', () => button(device, '删除').click())
  await expect(button(device, '置顶')).toBeVisible()
  // A single list request means that the refused deletion did not make the feed load again.
  await expect.poll(() => device.calls('social/getInfoList')).toHaveLength(1)
})

test('a post that is deleted after its sheet was closed leaves the feed', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  // The delay leaves time to close the sheet with goBack while the deletion is still under way.
  await device.steer('bend', { api: 'social/deleteInfo', delay: 1500 })
  await device.open('/pages/social/index?id=23&userId=1&type=detail')
  await button(device, '更多操作').click()
  await button(device, '删除').click()
  await device.page.goBack()
  await expect(onScreen(device)).toContainText('满天星')
})

test("a flash sale's video stops when its page is covered", async ({ device }) => {
  await device.open('/pages/social/list')
  await button(device, '秒杀').click()
  await device.top
    .getByText(/\d+扎秒杀中/)
    .first()
    .click()
  const video = device.page.locator('video')
  // A video that reaches its end is paused by itself. Looping rules that out, so the pause below
  // must come from the covered page.
  await video.evaluate((player: HTMLVideoElement) => Object.assign(player, { loop: true }).play())
  await device.open('/pages/social/search')
  await expect(video).toHaveJSProperty('paused', true)
})

test('the finger that comes up from a long press deletes nothing, though the sheet has slid under it', async ({ device }) => {
  const { page, top } = device
  await device.steer('signIn', 'vlogger')
  await device.open('/pages/social/me/index')
  const line = page.getByRole('button', { name: '删除', exact: true })
  await top.locator('article, .select-none').first().click({ button: 'right' })
  // A trial click waits until the line has come to rest but does not press it, so the position
  // measured next is the final one.
  await line.click({ trial: true })
  const { x, y, height } = (await line.boundingBox())!
  await page.goBack()
  await expect(line).toBeHidden()
  // Presses where the delete line will be once the sheet has slid up, so the finger is lifted
  // right over it.
  await hold(device, { x: x + 60, y: y + height / 2 }, line)
  expect(await device.calls('social/deleteInfo')).toEqual([])
  // A tap of its own still deletes, so the line was not simply dead during the check above.
  await line.tap()
  await expect.poll(() => device.calls('social/deleteInfo')).toHaveLength(1)
})
