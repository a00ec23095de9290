/*
 * Reloads the document at awkward moments and checks that the page on top, the way back and the
 * app's count of history entries stay right. That count is read from history.state, where position
 * 0 is the first entry. A second group opens links that trigger a call, a message or a move to
 * another page, and checks that a reload does not repeat it. The tests share the reload helper,
 * which returns only when the new document has launched and its requests have ended. The picker
 * tests run with and without the Navigation API.
 */
import { $encodeData } from '../../src/services/format/encode'
import { expect, test, type Device } from '../support/device'

/**
 * With a pattern, exact has no effect, so /^收货地址/ still finds the button once a chosen address has
 * been added to its name.
 */
const button = ({ top }: Device, name: string | RegExp) => top.getByRole('button', { name, exact: true })
const position = ({ page }: Device) => page.evaluate(() => history.state?.position)

/** Loads the document anew, and waits until the app has done what it does at its start. */
async function reload({ page }: Device): Promise<void> {
  // The key is left over from the launch before. Unless it is removed, the wait below would pass
  // at once and say nothing about the new document.
  await page.evaluate(() => localStorage.removeItem('scene'))
  await page.reload()
  await page.waitForFunction(() => localStorage.getItem('scene') !== null)
  await page.waitForLoadState('networkidle')
}

for (const hasNavigation of [true, false]) {
  test.describe(hasNavigation ? 'with the Navigation API' : 'without the Navigation API', () => {
    test.beforeEach(async ({ device }) => {
      // Has to be registered before the first open, so that the app already finds the API missing
      // when it starts.
      if (!hasNavigation) await device.page.addInitScript(() => Object.defineProperty(window, 'navigation', { value: undefined }))
      await device.steer('signIn', 'grower')
      // Builds three entries for each test: the list at position 0, the form at 1 and the address
      // picker at 2.
      await device.open('/pages/transfer/list')
      await button(device, '新建需求单').click()
      await button(device, /^收货地址/).click()
      await expect(device.top.getByText('周小满')).toBeVisible()
    })

    test('a picker gives way to its opener at a reload, and forward does not open it again', async ({ device }) => {
      await reload(device)
      await expect(device.title).toHaveText('录入需求单')
      await expect.poll(() => position(device)).toBe(1)
      // The picker's entry is still ahead in the browser, so this does step onto it; the app has
      // to return to position 1.
      await device.page.goForward()
      await expect.poll(() => position(device)).toBe(1)
      await expect(device.title).toHaveText('录入需求单')

      await button(device, /^收货地址/).click()
      await device.top.getByText('周小满').click()
      await expect(button(device, /^收货地址/)).toContainText('周小满')
      await expect.poll(() => position(device)).toBe(1)
      await device.page.goForward()
      await expect.poll(() => position(device)).toBe(1)
      await expect(device.title).toHaveText('录入需求单')
    })

    test('a reload while a sheet was opening leads to its page, and back to the one below', async ({ device }) => {
      await device.open('/pages/news/list')
      await expect.poll(() => position(device)).toBe(3)
      // the browser has put the sheet's entry in the place of the page's
      await device.page.evaluate(() => history.replaceState({ ...history.state, position: 4 }, ''))
      // The entry now claims position 4 although 0 to 2 are all that lies below it. After the
      // reload the app must count it as 3 again.
      await reload(device)
      await expect(device.title).toHaveText('新闻公告')
      await expect.poll(() => position(device)).toBe(3)
      await device.page.goBack()
      await expect(device.title).toHaveText('录入需求单')
    })

    for (const [way, goBack] of Object.entries({
      'its arrow': (device: Device) => button(device, '返回').click(),
      'the browser': (device: Device) => device.page.goBack(),
    })) {
      test(`a page that was loaded anew leads by ${way} to the pages before it, past a picker`, async ({ device }) => {
        await device.open('/pages/news/list')
        await expect.poll(() => position(device)).toBe(3)
        await reload(device)
        // From 3 this has to land on 1, leaving out the picker at 2, and the second step then
        // leads to 0.
        await goBack(device)
        await expect(device.title).toHaveText('录入需求单')
        await expect.poll(() => position(device)).toBe(1)
        await goBack(device)
        await expect(button(device, '新建需求单')).toBeVisible()
        await expect.poll(() => position(device)).toBe(0)
      })
    }
  })
}

test('after a reload a page still hears the step back: the host closes his room', async ({ device }) => {
  // without camera and microphone the room asks to look at them, and the first step back would close that question
  const reads = async (question: string) => {
    await expect(device.page.getByRole('dialog')).toContainText(question)
    await device.page.getByRole('button', { name: '确定' }).click()
  }
  await device.steer('signIn', 'host')
  await device.open('/pages/live/list')
  await device.open('/pages/live/live?rid=1')
  await expect(device.page.getByRole('dialog')).toContainText('无法打开摄像头')
  // The first question is left unanswered, so the room has to ask both anew after the reload.
  await device.page.reload()
  await reads('无法打开摄像头')
  await reads('无法打开麦克风')
  await expect(device.page.getByRole('dialog')).toHaveCount(0)
  // The list is at 0 and the room at 1. The dialogs must have left no entries behind, or the step
  // back would only use up one of those.
  await expect.poll(() => position(device)).toBe(1)
  await device.page.goBack()
  // The array must match in length too: exactly one call, and one that closes the room.
  await expect.poll(() => device.calls('live/leaveLiveRoom')).toMatchObject([{ request: { close: true } }])
  await expect(device.page).toHaveURL(/live\/list/)
})

test('the page that has shared a web address closes behind the share page, also after a reload', async ({ device }) => {
  await device.open('/pages/news/list')
  await device.open(`/pages/utils/tool?action=share&data=${btoa(encodeURIComponent('{"url":"/h5/market"}'))}`)
  await expect(device.page).toHaveURL(/other\/share/)
  await device.page.reload()
  // A single step must reach the news list, so the tool page may not remain between it and the
  // share page.
  await button(device, '返回').click()
  await expect(device.page).toHaveURL(/news\/list/)
})

test("a step back that falls together with the app's own leaves the entries counted right", async ({ device }) => {
  const { page } = device
  await page.addInitScript(() => Object.defineProperty(window, 'navigation', { value: undefined }))
  for (const name of ['news/list', 'other/updatelist', 'other/about']) await device.open(`/pages/${name}`)
  await expect.poll(() => position(device)).toBe(2)
  // Lets the next history.go move one step further than asked, then restores the real one: go(-1)
  // becomes go(-2), as if the user had stepped back at the same moment. From position 2 the
  // browser lands on 0, yet the app must show the page at 1 with the news list one step behind it.
  await page.evaluate(() => {
    const go = history.go.bind(history)
    history.go = (steps = 0) => ((history.go = go), go(steps - 1))
  })
  await button(device, '返回').click()
  await expect(page).toHaveURL(/updatelist/)
  await page.goBack()
  await expect(page).toHaveURL(/news\/list/)
})

/**
 * A link that acts by being opened. Without an account in "as", the test signs nobody in.
 */
interface ActingLink {
  link: string
  as?: string
  /** the call that its act makes */
  api: string
}

const PAGE_LINK = '/pages/news/detail?id=3'
const ACTING: ActingLink[] = [
  { link: `/pages/tauth/index?ready=${$encodeData({ target: 'deliveryorder', data: {} })}`, as: 'keeper', api: 'user/readyTAuthShare' },
  { link: '/pages/home/home?scene=none', api: 'main/getWXAScenePage' },
  { link: '/pages/home/home?scene=news', api: 'main/getWXAScenePage' },
  { link: '/pages/home/placeorder?scene=news', api: 'main/getWXAScenePage' },
  { link: '/pages/news/list?_ruid=77', api: 'user/setPromoteUser' },
  { link: '/pages/mall/scanPurchase?pid=1', as: 'staff', api: 'mall/getProductByScan' },
  { link: `/pages/index/index?url=${btoa(PAGE_LINK)}`, api: 'main/getNewsdetail' },
  { link: `/pages/utils/tool?action=goto&data=${$encodeData({ url: PAGE_LINK })}`, api: 'main/getNewsdetail' },
  { link: '/pages/me/order/aggregation?num=1', as: 'buyer', api: 'main/decodeOrderNum' },
]

for (const { link, as, api } of ACTING) {
  // Encoded data would make the titles very long. Cut to 44 characters they must still differ,
  // because Playwright rejects equal titles in one file.
  test(`${link.slice(0, 44)} acts once, not again at a reload`, async ({ device }) => {
    const { page } = device
    if (as) await device.steer('signIn', as)
    await device.open(link)
    await expect.poll(() => device.calls(api)).toHaveLength(1)
    await page.waitForLoadState('networkidle')
    // Some links lead on to a page above their own. The step back returns to the link's page,
    // whose act could repeat; at position 0 there is nothing to go back from.
    if (await position(device)) await page.goBack()
    await reload(device)
    // The count is already 1, so the check would pass immediately; the pause gives a wrongly
    // repeated call time to arrive.
    await page.waitForTimeout(500)
    await expect.poll(() => device.calls(api)).toHaveLength(1)
  })
}

test('the assistant is asked a link’s question once', async ({ device }) => {
  const asked: string[] = []
  // The listener belongs to the page and not to the document, so it goes on counting after the
  // reload.
  device.page.on('request', (request) => request.url().endsWith('/sendMessage') && asked.push(request.url()))
  await device.steer('signIn', 'buyer')
  await device.open(`/pages/zai/index?tip=${$encodeData({ type: 'text', title: '帮我推荐' })}`)
  await expect(button(device, '玫瑰')).toBeVisible()
  await reload(device)
  await expect.poll(() => device.steer('assistantLines')).toBe(1)
  await device.page.waitForTimeout(500)
  expect(asked).toHaveLength(1)
})

test('a link’s card that has been sent is not offered again', async ({ device }) => {
  const { top } = device
  await device.steer('signIn', 'buyer')
  const send = { type: 'link', content: { title: '卡罗拉 A级', link: '/pages/mall/index' } }
  await device.open(`/pages/chat/chat?target=3&send=${encodeURIComponent(JSON.stringify(send))}`)
  await top.getByLabel('待发送的卡片').getByText('发送').click()
  await expect(top.getByRole('log')).toContainText('卡罗拉 A级')
  // The reload starts from the address, so a card that was still in it would be offered again.
  await expect(device.page).not.toHaveURL(/send=/)
  await reload(device)
  await expect(top.getByRole('log')).toContainText('卡罗拉 A级')
  await expect(top.getByLabel('待发送的卡片')).toHaveCount(0)
})

test('a grant’s link leads into the granted page once', async ({ device }) => {
  await device.steer('bend', { api: 'user/readyTAuthJoin', reply: { code: 0, data: { path: PAGE_LINK } } })
  await device.open('/pages/tauth/join?key=k')
  await expect(device.title).toHaveText('新闻资讯')
  await reload(device)
  await button(device, '返回').click()
  // The join page is built anew and asks again, hence two calls. What must not happen again is
  // being led on to the news page, and the pause gives that time to show.
  await expect.poll(() => device.calls('user/readyTAuthJoin')).toHaveLength(2)
  await device.page.waitForTimeout(500)
  await expect(device.page).toHaveURL(/tauth\/join/)
})
