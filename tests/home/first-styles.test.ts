/*
 * Checks that the styles which come first already give the home page its final look. The start
 * sheet is held back until the elements under #app are collected, then let through. At the end the
 * text of the first sheet replaces the full one, and each element is compared with its look under
 * all styles.
 */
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

test('the home page starts with all the styles that it needs', async ({ device }) => {
  const { page } = device
  await device.steer('signIn', 'buyer')
  const firstStyles = page.waitForResponse(/\/assets\/first-[^/]*\.css$/)
  let arrive = () => {}
  const late = new Promise<void>((resolve) => (arrive = resolve))
  await page.route(/\/assets\/start-[^/]*\.css$/, (route) => late.then(() => route.continue()))
  // the document has not loaded before all styles have come
  await page.goto(device.origin, { waitUntil: 'commit' })
  await expect(device.top.locator('[data-goods]').nth(3)).toBeAttached()
  const elements = await page.evaluateHandle(() => [...document.querySelectorAll('#app *')])
  arrive()
  // The full look may be read only after this link has gone, or it would be taken too early.
  await expect(page.locator('link[data-start]')).toHaveCount(0)

  const changed = await elements.evaluate(
    (all, [names, styles]) => {
      const look = (element: Element) => names.map((name) => getComputedStyle(element)[name]).join(' | ')
      // An element that has left the document has no computed styles to compare.
      const drawn = all.filter((element) => element.isConnected)
      const later = drawn.map(look)
      const allStyles = document.querySelector<HTMLLinkElement>('link[rel=stylesheet]')!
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
