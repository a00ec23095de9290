import { randomUUID } from 'node:crypto'
import { test as base, expect, type BrowserContext, type Disposable, type Page } from '@playwright/test'

/** One phone in a market of the stand-in server. */
export class Device {
  readonly token = `test-${randomUUID()}`
  readonly #stored: Disposable[] = []

  constructor(
    readonly page: Page,
    readonly origin: string,
  ) {}

  /** Changes this phone or its market: "signIn", "bend" … */
  async steer<T = unknown>(name: string, value?: unknown): Promise<T> {
    const reply = await this.page.request.post(`${this.origin}stand-in/${name}`, { data: { token: this.token, value } })
    return ((await reply.json()) as { data: T }).data
  }

  /** Calls the server as this phone, past its pages: to prepare a case, or to see what the server holds. */
  async api<T = any>(name: string, fields: object = {}): Promise<T> {
    const response = await this.page.request.post(`${this.origin}api/new/${name}`, { data: { ...fields, _token: this.token } })
    const reply = (await response.json()) as { code: number; msg: string; data: T }
    expect(reply.code, `${name}: ${reply.msg}`).toBe(0)
    return reply.data
  }

  /** The requests that this phone has sent to an API name. */
  calls<T = Record<string, any>>(api: string): Promise<{ api: string; request: T }[]> {
    return this.steer('calls', api)
  }

  /** Sets the page's clock and the market's; both go on from there. `page.clock.fastForward` then skips waiting. */
  async setClock(time: string | number): Promise<void> {
    await this.page.clock.install({ time: new Date(time) })
    await this.steer('clock', new Date(time).getTime())
  }

  /** What the phone's storage holds when the app starts, unless it holds something else by then. */
  async store(entries: Record<string, unknown>): Promise<void> {
    const script = await this.page.addInitScript((values) => {
      if (window !== top || location.protocol === 'about:') return
      for (const [key, value] of Object.entries(values)) if (!localStorage.getItem(key)) localStorage.setItem(key, JSON.stringify(value))
    }, entries)
    this.#stored.push(script)
  }

  async storeNoMore(): Promise<void> {
    await Promise.all(this.#stored.map((script) => script.dispose()))
  }

  async open(address: string): Promise<void> {
    await this.page.goto(`${this.origin}#${address}`)
    // the app starts after the document has loaded
    await this.page.locator('.page[data-shown]').first().waitFor()
  }

  /** The page on top, where looks and taps should go while others lie below it. */
  get top() {
    return this.page.locator('.page[data-shown]')
  }

  get title() {
    return this.top.locator('header h1').first()
  }
}

/** Another document, in place of the one that stands. Chromium gives it up for an entry that the app adds meanwhile. */
export const openDocument = (page: Page, address: string, waitUntil?: 'networkidle'): Promise<void> =>
  expect(async () => void (await page.goto(address, { waitUntil }))).toPass()

async function switchOn(page: Page, origin: string, errors: Error[], beside?: Device): Promise<Device> {
  const device = new Device(page, origin)
  await device.store({ _token: device.token })
  page.on('pageerror', (error) => errors.push(error))
  await device.steer('market', beside?.token)
  return device
}

interface Fixtures {
  /** a phone in a fresh market */
  device: Device
  /** one more phone in the same market, signed in as that account */
  another: (account?: string) => Promise<Device>
}

export const test = base.extend<Fixtures>({
  device: async ({ page, baseURL }, use) => {
    const errors: Error[] = []
    await use(await switchOn(page, baseURL!, errors))
    expect(errors, 'no page may throw').toEqual([])
  },
  another: async ({ browser, baseURL, device }, use) => {
    const errors: Error[] = []
    const contexts: BrowserContext[] = []
    await use(async (account) => {
      const context = await browser.newContext()
      contexts.push(context)
      const other = await switchOn(await context.newPage(), baseURL!, errors, device)
      await other.steer('signIn', account)
      return other
    })
    await Promise.all(contexts.map((context) => context.close()))
    expect(errors, 'no page may throw').toEqual([])
  },
})

/** For `test.use`, in a file whose tests need the whole browser (Bluetooth, push, a camera), with switches of its own. */
export const fullBrowser = (...args: string[]) => ({
  launchOptions: { executablePath: process.env.FULL_CHROMIUM || undefined, args: ['--disable-gpu', ...args] },
})

export { expect }
