import type { Device } from './device'

/** Ends when the page has nothing to do at the moment: what has arrived is worked in, and what follows from it begun. */
export const idle = ({ page }: Device) => page.evaluate(() => new Promise<void>((done) => requestIdleCallback(() => done())))

/** Does what brings a call's reply, and ends when the page has worked that in: only then does it show that nothing follows. */
export async function answered(device: Device, api: string | RegExp, act: () => unknown): Promise<void> {
  const reply = device.page.waitForResponse(typeof api === 'string' ? `**/${api}` : api)
  await act()
  await (await reply).finished()
  await idle(device)
}

/** The server does what the next call asks for, but its reply never comes. */
export const loseReply = ({ page }: Device, api: string) =>
  page.route(
    `**/${api}`,
    async (route) => {
      await route.fetch()
      await route.abort()
    },
    { times: 1 },
  )
