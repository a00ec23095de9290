import type { Page } from '@playwright/test'
import { openDocument, test as base } from './device'

let kept: Page | undefined

/** Leaves nothing of the test before: neither its storage nor its app, which writes there until it has gone. */
async function empty(page: Page, origin: string): Promise<void> {
  await openDocument(page, `${origin}manifest.webmanifest`)
  await page.evaluate(() => sessionStorage.clear())
  const session = await page.context().newCDPSession(page)
  await session.send('Storage.clearDataForOrigin', { origin: new URL(origin).origin, storageTypes: 'all' })
  await session.detach()
}

/**
 * For tests that only open pages: the tests of a worker share one browser page. Most of what a test costs is the start
 * of the browser's processes and their first reading of the app.
 */
export const test = base.extend({
  page: async ({ browser, baseURL }, use) => {
    kept ??= await (await browser.newContext()).newPage()
    await use(kept)
    kept.removeAllListeners()
    await empty(kept, baseURL!)
  },
  device: async ({ device }, use) => {
    await use(device)
    await device.storeNoMore()
  },
})
