import { serverFor } from '../samples.mjs'

export const RUNS = Number(process.env.RUNS) || 9
export const CPU_SLOWDOWN = 4
const NETWORK = { offline: false, latency: 40, downloadThroughput: 10e6 / 8, uploadThroughput: 10e6 / 8 }

export const ON_TOP = '.page[data-shown]'
export const GOODS = `${ON_TOP} [data-goods]`

export const median = (values) => [...values].sort((a, b) => a - b)[values.length >> 1]

let phones = 0

/** A slow phone of a signed-in buyer, with empty caches. */
export async function slowPhone({ browser, url }, slowdown = CPU_SLOWDOWN) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, deviceScaleFactor: 2, isMobile: true, hasTouch: true })
  const token = `bench-${++phones}`
  const server = serverFor(url, token)
  await server.steer('signIn', 'buyer')
  await context.addInitScript((text) => window === top && localStorage.setItem('_token', JSON.stringify(text)), token)
  const page = await context.newPage()
  const cdp = await context.newCDPSession(page)
  await cdp.send('Network.enable')
  await cdp.send('Network.emulateNetworkConditions', NETWORK)
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: slowdown })
  return { context, page, cdp, server }
}

/** ms until the frame that first shows `wanted` is drawn: from a tap on `tapped`, else from the start of the visit. */
export const drawnAfter = (page, wanted, tapped) =>
  page.evaluate(
    ([to, from]) =>
      new Promise((resolve) => {
        const start = from ? performance.now() : 0
        if (from) document.querySelector(from).click()
        // a message that is sent in a frame arrives right after it
        const { port1, port2 } = new MessageChannel()
        port1.onmessage = () => resolve(performance.now() - start)
        const look = () => (document.querySelector(to) ? port2.postMessage(0) : requestAnimationFrame(look))
        requestAnimationFrame(look)
      }),
    [wanted, tapped],
  )
