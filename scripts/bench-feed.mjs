/**
 * Opens the feed in a phone-sized context under a token made for this run, scrolls through it post
 * by post, and reports heap and node counts at two places. Both measurements run on one page, one
 * after the other, so the second includes whatever the first stretch left behind.
 */
const POST = (place) => `.page[data-shown] article[aria-posinset="${place}"]:not([inert])`

/** The feed after 200 posts against the feed after 20: what it holds in memory, and how many elements live. */
export async function feedMemory({ browser, url, report }) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true })
  const page = await context.newPage()
  const cdp = await context.newCDPSession(page)
  const token = `bench-feed-${Date.now()}`
  await page.request.post(`${url}stand-in/market`, { data: { token } })
  await page.request.post(`${url}stand-in/morePosts`, { data: { token, value: 200 } })
  // Has to be registered before `goto`: it then runs ahead of the page's own scripts, which find
  // the token already stored.
  await page.addInitScript((text) => localStorage.setItem('_token', JSON.stringify(text)), token)
  await page.goto(`${url}#/pages/social/index`)

  // Kept between the calls of `measureAt`: the second goes on from post 20 to 21, so the places
  // must be asked for in rising order.
  let place = 1
  async function measureAt(last) {
    while (place < last) {
      const next = await page.waitForSelector(`article[aria-posinset="${++place}"]`, { state: 'attached' })
      await next.evaluate((post) => post.scrollIntoView())
      // A handle that is still held keeps its element alive, and would add to the very counts
      // taken below.
      await next.dispose()
      await (await page.waitForSelector(POST(place))).dispose()
    }
    await page.waitForTimeout(1500)
    for (let pass = 0; pass < 2; pass++) await cdp.send('HeapProfiler.collectGarbage')
    return { heap: (await cdp.send('Runtime.getHeapUsage')).usedSize, nodes: (await cdp.send('Memory.getDOMCounters')).nodes }
  }

  // the sample posts come round every twelve: the same ones are drawn at both places
  const [before, after] = [await measureAt(20), await measureAt(200)]
  const megabytes = [before, after].map(({ heap }) => (heap / 1e6).toFixed(1)).join(', ')
  report('Feed: MB of memory after 20 and after 200 posts', megabytes, "compiled code, and 3 KB for each post's record")
  report('Feed: live nodes after 20 and after 200 posts', `${before.nodes}, ${after.nodes}`, 'the same')
  await context.close()
}
