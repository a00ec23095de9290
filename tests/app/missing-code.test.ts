/*
 * Breaks the loading of the app's scripts, styles and parts in several ways, and checks what the
 * user is told and how the app comes back. Files fail through routes on the page, or through an
 * offline browser context. Tests of a running app launch it with openAsBuyer first and break the
 * files only then, whereas tests of the loading itself set their routes before the document opens.
 * Recovery is then tried by a button, by the network's return or by waiting.
 */
import type { Page, Route } from '@playwright/test'
import { expect, test, type Device } from '../support/device'

const FILES = /\/assets\//
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

/** From now on the files of this document are gone; the next document finds its own. */
async function deploy(page: Page, answer: (route: Route) => Promise<void>): Promise<void> {
  // True for the document that is open at the call, so call this only after the page has opened.
  // The first navigation request turns it false for good. Moving between the app's pages changes
  // only the hash, which sends no such request.
  let isOld = true
  page.on('request', (request) => void (request.isNavigationRequest() && (isOld = false)))
  await page.route(FILES, (route) => (isOld ? answer(route) : route.continue()))
}

const notFound = (route: Route) => route.fulfill({ status: 404 })
/**
 * Status 200 is the default here, so the request itself succeeds; a module import fails over the
 * HTML content type instead.
 */
const entryInstead = (route: Route) => route.fulfill({ contentType: 'text/html', body: '<!doctype html>' })

/** Opens a page, and waits until the app has launched. */
async function openAsBuyer(device: Device, address: string): Promise<void> {
  await device.steer('signIn', 'buyer')
  await device.open(address)
  // Without this wait, files that a test takes away next could be ones that the launch still
  // needs.
  await device.page.waitForFunction(() => 'scene' in localStorage)
}

for (const answer of [notFound, entryInstead]) {
  test(`after a new version, trying a page again loads the document anew at its address (${answer.name})`, async ({ device }) => {
    const { page, top } = device
    await openAsBuyer(device, '/pages/news/list')
    await deploy(page, answer)
    await top.getByText('冷链车次调整').first().click()
    await expect(top.getByText('页面打开失败')).toBeVisible()
    // The reload is a navigation request, which ends the refusals in deploy, so the new document
    // gets its files.
    await button(page, '重新加载').click()
    await expect(device.title).toHaveText('新闻资讯')
    await expect(page).toHaveURL(/news\/detail\?id=\d+/)
  })
}

test('without a network a page is not reloaded into nothing, and stands when the network is back', async ({ device }) => {
  const { page, top } = device
  await openAsBuyer(device, '/pages/news/list')
  await top.getByText('冷链车次调整').first().waitFor()
  await page.context().setOffline(true)
  await top.getByText('冷链车次调整').first().click()
  // Listening starts before the click so that the failure cannot be missed. After it the message
  // must still stand, which it would not if the browser had gone to its own error page.
  const asked = page.waitForEvent('requestfailed', (request) => request.url() === device.origin)
  await button(page, '重新加载').click()
  await asked
  await expect(top.getByText('页面打开失败')).toBeVisible()
  await page.context().setOffline(false)
  await button(page, '重新加载').click()
  await expect(device.title).toHaveText('新闻资讯')
})

test('a picture can be added without a network', async ({ device }) => {
  const { page, top } = device
  await openAsBuyer(device, '/pages/me/workorder/create')
  await page.context().setOffline(true)
  await top.getByRole('button', { name: '添加' }).tap()
  const picker = page.waitForEvent('filechooser')
  await page.getByText('从相册选择').click()
  await picker
})

for (const [what, address, name] of [
  ['picture viewer', '/pages/utils/test?show=contact', '海报'],
  ['scanner', '/pages/utils/test', '扫码'],
] as const) {
  test(`the ${what} says that its code is missing, and after a new version offers the reload`, async ({ device }) => {
    const { page } = device
    await page.context().grantPermissions(['camera'])
    await openAsBuyer(device, address)
    await button(page, name).waitFor()
    await page.context().setOffline(true)
    await button(page, name).click()
    await expect(page.getByText('加载失败，请检查网络后重试')).toBeVisible()

    // The old files must be gone before the network is back, or the next click would simply load
    // the code and offer no reload.
    await deploy(page, notFound)
    await page.context().setOffline(false)
    await button(page, name).click()
    await expect(page.getByText('应用可能已更新')).toBeVisible()
    // The old document has this button too, so the last check would pass without a reload if the
    // load event were not awaited.
    await Promise.all([page.waitForEvent('load'), button(page, '重新加载').click()])
    await expect(button(page, name)).toBeVisible()
  })
}

test('a part of a page that failed to come says so, until it comes by itself', async ({ device }) => {
  const { page, top } = device
  await page.route(/assets\/demo-contact-/, (route) => route.abort())
  await device.open('/pages/utils/test?show=contact')
  await expect(page.getByText('应用可能已更新')).toBeVisible()
  // Nothing is clicked from here on: the part has to ask again on its own.
  await page.unrouteAll()
  await expect(page.getByText('应用可能已更新')).toBeHidden()
  await expect(top.getByText('分享网页')).toBeVisible()
})

test('styles that are lost once are asked for again; no page stands without them, and nobody hears of it', async ({ device }) => {
  const { page, top } = device
  const lost = new Set<string>()
  await page.route(/assets\/.*\.css/, async (route) => {
    // Lowercase letters only, so a name such as assets/first-x1.css is kept as assets/first.
    const file = /assets\/[a-z]+/.exec(route.request().url())![0]
    // Set.add returns the set, which is truthy, so the abort follows. Each name is refused once
    // and served from its second request on.
    if (!lost.has(file)) return lost.add(file) && route.abort()
    await page.waitForTimeout(300)
    await route.continue()
  })
  // Runs ahead of the document's scripts and notes the position of the first .page as soon as it
  // is in the tree. Without styles that would be static, not absolute.
  await page.addInitScript(() => {
    const watcher = new MutationObserver(() => {
      const first = document.querySelector('.page')
      if (!first) return
      document.documentElement.dataset.drawn = getComputedStyle(first).position
      watcher.disconnect()
    })
    watcher.observe(document, { childList: true, subtree: true })
  })
  await openAsBuyer(device, '')
  await expect(page.locator('html')).toHaveAttribute('data-drawn', 'absolute')
  await button(page, '我的').click()
  await expect(top.getByText('春天里花艺')).toBeVisible()
  expect([...lost]).toEqual(expect.arrayContaining(['assets/first', 'assets/start', 'assets/me']))
  await expect(page.getByRole('dialog')).toHaveCount(0)
  // styles of other pages may still be on their way
  await page.unrouteAll({ behavior: 'wait' })
})

for (const file of [/assets\/first-.*\.js/, /assets\/start-.*\.js/, /assets\/start-.*\.css/]) {
  test(`the start screen says that ${file} failed to come, and offers a reload`, async ({ device }) => {
    const { page, top } = device
    await page.route(file, (route) => route.abort())
    await page.goto(`${device.origin}#/pages/news/list`)
    await expect(page.locator('#start-screen')).toContainText('加载失败')
    // The refusal has to end before the click, since the reload asks for the same file.
    await page.unrouteAll()
    await page.locator('#start-screen').getByText('重新加载').click()
    await expect(top.getByText('斗南今日到货').first()).toBeVisible()
    await expect(page.locator('#start-screen')).toHaveCount(0)
  })
}
