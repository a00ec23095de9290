/*
 * Runs the app in a current browser from which newer features have been taken away, and checks
 * that pages still look and work right. Before each test the browser is aged and a buyer signed
 * in; the test then opens its page, since routes and init scripts reach only what loads after
 * them.
 */
import type { Page } from '@playwright/test'
import { expect, test } from '../support/device'

/** Makes the browser understand as little as the oldest that the app runs in. */
async function age(page: Page): Promise<void> {
  await page.route(/\.css$/, async (route) => {
    const css = await (await route.fetch()).text()
    // An unknown unit or colour space makes the browser drop the declaration, as an old one would:
    // height:100dvh turns into height:100unknown, and an earlier fallback applies.
    const body = css.replace(/in oklch/g, 'in unknown').replace(/([:(]\d+)dvh/g, '$1unknown')
    await route.fulfill({ contentType: 'text/css', body })
  })
  await page.addInitScript(() => {
    const { supports } = CSS
    CSS.supports = (name: string, value: string = '') => !/dvh|field-sizing/.test(name + value) && supports(name, value)
    Reflect.deleteProperty(AbortSignal, 'timeout')
  })
}

test.beforeEach(async ({ device }) => {
  await age(device.page)
  await device.steer('signIn', 'buyer')
})

// a style sheet may still be on its way
test.afterEach(({ device }) => device.page.unrouteAll({ behavior: 'ignoreErrors' }))

test('the balance stands on its colour', async ({ device }) => {
  await device.open('/pages/me/wallet')
  await expect(device.top.locator('[class*=bg-gradient]').first()).toHaveCSS('background-image', /^linear-gradient/)
})

test('a short page fills the screen, also after that has changed', async ({ device }) => {
  const { page, top } = device
  const end = () => top.locator('.page-fill').evaluate((root) => Math.round(root.getBoundingClientRect().bottom))
  await device.open('/pages/me/workorder/create')
  // Polled because the layout may settle a moment after the page opens or the viewport changes.
  await expect.poll(end).toBe(844)
  await page.setViewportSize({ width: 390, height: 900 })
  await expect.poll(end).toBe(900)
})

test("a camera's picture comes", async ({ device }) => {
  await device.open('/pages/tools/nvrlive')
  await expect(device.top.locator('img[src^="data:image/png"]').first()).toBeVisible()
})

test('below the floor the start screen says so, and stays', async ({ device }) => {
  const { page } = device
  await page.addInitScript(() => {
    // missing for the start screen alone: an app that starts all the same must not cover its word
    const { hasOwn } = Object
    Reflect.deleteProperty(Object, 'hasOwn')
    // This event first fires when parsing is done, before deferred and module scripts run, so the
    // app itself finds hasOwn again.
    document.addEventListener('readystatechange', () => (Object.hasOwn = hasOwn))
  })
  await device.open('/pages/news/list')
  await expect(page.locator('#start-screen')).toContainText('浏览器版本过低')
  // A trial makes the checks of a click without clicking, so it fails if something covers the
  // button.
  await page.getByRole('button', { name: '重新加载' }).click({ trial: true })
})
