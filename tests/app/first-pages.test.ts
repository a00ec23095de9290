/*
 * Checks that the small first stylesheet already draws each entry page as the full one does. The
 * full stylesheet is held back until the page stands; then it is let through, and the computed
 * styles of the same elements are read under both. Along the way the test counts the requests for
 * the main content, of which there must be one.
 */
import type { Locator } from '@playwright/test'
import { expect, test } from '../support/device'

const LOOKS = [
  'color',
  'backgroundColor',
  'border',
  'borderRadius',
  'display',
  'font',
  'gap',
  'margin',
  'overflow',
  'padding',
  'position',
] as const

const pages = [
  {
    address: '/pages/home/home',
    // The fourth item must be there, so a page with only its frame does not count as standing.
    stands: (top: Locator) => top.locator('[data-goods]').nth(3),
    asksFor: { api: 'mall/getIndexData', key: undefined },
  },
  {
    address: '/pages/mall/index',
    stands: (top: Locator) => top.getByRole('article').nth(3),
    asksFor: { api: 'pre/getADLayout', key: 'mallbanner-1' },
  },
  {
    address: '/pages/mall/detail?pid=1011',
    stands: (top: Locator) => top.getByRole('button', { name: '加入购物车' }),
    asksFor: { api: 'mall/getProductdetail', key: undefined },
  },
]

for (const { address, stands, asksFor } of pages)
  test(`${address} starts with all the styles that it needs, and asks once`, async ({ device }) => {
    const { page } = device
    await device.steer('signIn', 'buyer')
    // what a first visit has asked without a zone is asked again
    await device.store({ zoneinfo: await device.api('main/getUserArea') })
    // Waiting begins before the navigation, or the response could be missed.
    const firstStyles = page.waitForResponse(/\/assets\/first-[^/]*\.css$/)
    let arrive = () => {}
    // The executor runs at once, so arrive is the real resolver before the route can use it.
    const late = new Promise<void>((resolve) => (arrive = resolve))
    await page.route(/\/assets\/start-[^/]*\.css$/, (route) => late.then(() => route.continue()))
    // the document has not loaded before all styles have come
    await page.goto(`${device.origin}#${address}`, { waitUntil: 'commit' })
    await expect(stands(device.top)).toBeAttached()
    const calls = await device.calls(asksFor.api)
    expect(calls.filter(({ request }) => request.key === asksFor.key)).toHaveLength(1)
    // The handle keeps these very elements, so both readings compare like with like.
    const elements = await page.evaluateHandle(() => [...document.querySelectorAll('#app *')])
    arrive()
    await expect(page.locator('link[data-start]')).toHaveCount(0)

    const changed = await elements.evaluate(
      (all, [names, styles]) => {
        const look = (element: Element) => names.map((name) => getComputedStyle(element)[name]).join(' | ')
        // Elements that the page has replaced meanwhile have no computed style to compare.
        const drawn = all.filter((element) => element.isConnected)
        const later = drawn.map(look)
        const allStyles = document.querySelector<HTMLLinkElement>('link[rel=stylesheet]')!
        // The text of the first stylesheet takes the place of the full one, which is then
        // disabled. The later looks must have been read before this.
        allStyles.before(Object.assign(document.createElement('style'), { textContent: styles }))
        allStyles.disabled = true
        return drawn.flatMap((element, index) =>
          look(element) === later[index] ? [] : `${element.className}: ${look(element)}, then ${later[index]}`,
        )
      },
      [LOOKS, await (await firstStyles).text()] as const,
    )
    expect(changed).toEqual([])
  })
