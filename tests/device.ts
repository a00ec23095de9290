import { test as base, expect, type Page } from '@playwright/test'

/** One phone with a world of its own on the stand-in server. */
export class Device {
  constructor(
    readonly page: Page,
    readonly token: string,
    private readonly origin: string,
  ) {}

  /** Changes this phone's world: "signIn", "bend" … */
  async steer<T = unknown>(name: string, value?: unknown): Promise<T> {
    const reply = await this.page.request.post(`${this.origin}stand-in/${name}`, { data: { token: this.token, value } })
    return ((await reply.json()) as { data: T }).data
  }

  /** The requests that this phone has sent to an API name. */
  calls<T = Record<string, any>>(api: string): Promise<{ api: string; request: T }[]> {
    return this.steer('calls', api)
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

let devices = 0

export const test = base.extend<{ device: Device }>({
  device: async ({ page, baseURL }, use, info) => {
    const token = `test-${info.workerIndex}-${Date.now()}-${++devices}`
    await page.addInitScript((text) => {
      if (!localStorage.getItem('_token')) localStorage.setItem('_token', JSON.stringify(text))
    }, token)
    const errors: Error[] = []
    page.on('pageerror', (error) => errors.push(error))
    await use(new Device(page, token, baseURL!))
    expect(errors, 'no page may throw').toEqual([])
  },
})

export { expect }
