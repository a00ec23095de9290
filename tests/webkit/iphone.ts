/*
 * Acts on the app in WebKit as a user with one finger would, and supplies the `iphone` fixture.
 * Work in the page goes through the browser, and calls to the server go through the gateway's
 * origin. The phone's token joins the two: `open` puts it into the page by way of the gateway's
 * script, and `steer` and `api` send it along. The browser lives as long as the worker, while
 * gateway and token are new for each phone, so storage left by an earlier test is not met again.
 */
import { randomUUID } from 'node:crypto'
import { test as base, expect } from '@playwright/test'
import type { SampleServer } from '../support/samples'
import { WebKit } from './browser'
import { Gateway } from './gateway'
import { shownText, spotOf, switchOn, type Seen, type Target } from './in-page'

/**
 * WebDriver's code for the Control key.
 */
const CONTROL = '\uE009'
/**
 * Tries again every 100 ms, where Playwright's own pauses would grow longer.
 */
export const OFTEN = { intervals: [100] }

/** One phone in a fresh market of the stand-in server, with WebKit as its browser. */
export class IPhone implements SampleServer {
  private readonly token = `test-${randomUUID()}`

  constructor(
    readonly browser: WebKit,
    readonly gateway: Gateway,
  ) {}

  async steer<T = any>(name: string, value?: unknown): Promise<T> {
    return (await this.post(`stand-in/${name}`, { token: this.token, value })).data
  }

  async api<T = any>(name: string, fields: object = {}): Promise<T> {
    const reply = await this.post(`api/new/${name}`, { ...fields, _token: this.token })
    // A code other than 0 fails the test at once, with the server's message.
    expect(reply.code, `${name}: ${reply.msg}`).toBe(0)
    return reply.data
  }

  async open(address: string, storage: Record<string, unknown> = {}): Promise<void> {
    // Set before the browser is sent off, because the gateway writes it into the document as it is
    // served. On a phone that already shows the app, a further `open` changes just the hash: the
    // document stays, and new `storage` is not filled in.
    this.gateway.script = `(${switchOn})(...${JSON.stringify([this.token, storage])})`
    await this.browser.send('url', { url: `${this.gateway.origin}#${address}` })
    // The `url` command does not wait for the page. Comparing the token keeps a document of an
    // earlier phone from counting as this one.
    await expect(async () => expect((await this.seen())?.token).toBe(this.token)).toPass(OFTEN)
  }

  seen(): Promise<Seen | undefined> {
    return this.browser.look(() => window.seen)
  }

  /** Waits until that can be read, also through a reload. */
  async shows(text: string): Promise<void> {
    const read = async () => expect(await this.browser.look(shownText)).toContain(text)
    await expect(read).toPass({ ...OFTEN, timeout: 30_000 })
  }

  async isAt(address: RegExp): Promise<void> {
    await expect.poll(() => this.browser.look(() => location.hash), OFTEN).toMatch(address)
  }

  /** A tap that counts as the user's gesture. The finger stays until `held` has ended. */
  async tap(target: Target, held?: () => Promise<unknown>): Promise<void> {
    // Filled by the poll below, which goes on while `spotOf` finds nothing, as when the element
    // still moves or is covered.
    let spot: object | undefined
    await expect
      .poll(async () => (spot = await this.browser.look(spotOf, target)), { ...OFTEN, message: `tap ${JSON.stringify(target)}` })
      .toBeTruthy()
    // The driver keeps a pointer's state under its `id` between commands, so a finger put down in
    // one command is still down in the next.
    const move = (...actions: object[]) => this.browser.send('actions', { actions: [{ type: 'pointer', id: 'finger', actions }] })
    const [down, up] = ['pointerDown', 'pointerUp'].map((type) => ({ type, button: 0 })) as [object, object]
    const place = { type: 'pointerMove', ...spot }
    // Without `held`, the whole tap is one command, with no round trip between down and up.
    if (!held) return void (await move(place, down, up))
    await move(place, down)
    await held()
    await move(up)
  }

  /** Writes into the field that has the focus. */
  async type(text: string): Promise<void> {
    await this.browser.evaluate((typed) => document.execCommand('insertText', false, typed), text)
  }

  /** What is on the clipboard. A page may not read it, so it is pasted into a field. */
  async clipboard(): Promise<string> {
    await this.browser.evaluate(() =>
      document.body.appendChild(Object.assign(document.createElement('textarea'), { id: 'pasted' })).focus(),
    )
    const keys = [CONTROL, 'v']
    // Gives Control down, v down, Control up, v up.
    const actions = ['keyDown', 'keyUp'].flatMap((type) => keys.map((value) => ({ type, value })))
    await this.browser.send('actions', { actions: [{ type: 'key', id: 'keyboard', actions }] })
    return this.browser.evaluate(() => {
      const field = document.querySelector<HTMLTextAreaElement>('#pasted')!
      // The field goes away so that the next call finds its own `#pasted`; its value can still be
      // read after that.
      field.remove()
      return field.value
    })
  }

  private async post(path: string, body: object): Promise<{ code: number; msg: string; data: any }> {
    return (await fetch(this.gateway.origin + path, { method: 'POST', body: JSON.stringify(body) })).json()
  }
}

export const test = base.extend<{ iphone: IPhone }, { webkit: WebKit }>({
  webkit: [
    async ({}, use) => {
      const webkit = new WebKit()
      try {
        await webkit.start()
        await use(webkit)
      } finally {
        // Runs also when `start` has failed halfway, so programs that were already started do not
        // stay behind.
        await webkit.stop()
      }
    },
    { scope: 'worker', timeout: 120_000 },
  ],
  iphone: async ({ webkit, baseURL }, use) => {
    const gateway = new Gateway(new URL(baseURL!))
    await gateway.open()
    const iphone = new IPhone(webkit, gateway)
    // Comes before the test's own steps, which act on this phone's market.
    await iphone.steer('market')
    await use(iphone)
    // The errors are read while the gateway is still open, as requests cut off by its closing
    // could add some. It is closed even if the reading fails.
    const seen = await iphone.seen().finally(() => gateway.close())
    // Without `seen` this fails too, so a test has to end on a document of the app.
    expect(seen?.errors, 'no page may throw').toEqual([])
  },
})

export { expect }
