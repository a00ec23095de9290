import { gzipSync } from 'node:zlib'
import { feedMemory } from './bench-feed.mjs'
import { ensureBrowsers, installPackages } from './setup.mjs'

/**
 * Prints how fast the built client is on a slow phone: CPU 4 times slower, 10 Mbit/s, 40 ms latency. Medians of
 * several runs. It reports; it fails nothing.
 */
const RUNS = 7
const CPU_SLOWDOWN = 4
const NETWORK = { offline: false, latency: 40, downloadThroughput: 10e6 / 8, uploadThroughput: 10e6 / 8 }
const GOODS = '[data-goods]'
const ROW = '.page[data-shown] [data-block] button'

installPackages()
const { chromium } = await import('@playwright/test')
const { servePreview } = await import('./preview.mjs')
const [{ url, close }, browser] = await Promise.all([servePreview(), chromium.launch({ executablePath: ensureBrowsers().full })])

const median = (values) => [...values].sort((a, b) => a - b)[values.length >> 1]
const report = (what, value, aim) => console.log(`${what.padEnd(52)} ${value.padStart(10)}   ${aim}`)

async function slowPhone() {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, deviceScaleFactor: 2, isMobile: true, hasTouch: true })
  const page = await context.newPage()
  const cdp = await context.newCDPSession(page)
  await cdp.send('Network.enable')
  await cdp.send('Network.emulateNetworkConditions', NETWORK)
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN })
  return { context, page, cdp }
}

/** ms from the start of the visit until the frame that first shows an element is drawn. */
const drawnAt = (page, selector) =>
  page.evaluate(
    (wanted) =>
      new Promise((resolve) => {
        // a message that is sent in a frame arrives right after it
        const { port1, port2 } = new MessageChannel()
        port1.onmessage = () => resolve(performance.now())
        const look = () => (document.querySelector(wanted) ? port2.postMessage(0) : requestAnimationFrame(look))
        look()
      }),
    selector,
  )

async function coldStart() {
  const times = []
  let script = 0
  for (let run = 0; run < RUNS; run++) {
    const { context, page } = await slowPhone()
    const bodies = []
    page.on('response', (response) => {
      if (/\.js$/.test(new URL(response.url()).pathname)) bodies.push(response.body().catch(() => Buffer.alloc(0)))
    })
    await page.goto(url, { waitUntil: 'commit' })
    times.push(await drawnAt(page, GOODS))
    script = (await Promise.all([...bodies])).reduce((sum, body) => sum + gzipSync(body).length, 0)
    await context.close()
  }
  report('Cold start until the first goods', `${median(times).toFixed(0)} ms`, 'under 1000 ms')
  report('Compressed script before them', `${(script / 1024).toFixed(0)} KB`, 'at most 120 KB')
}

/** ms from a tap on an element until the page that is then on top shows `wanted`, without the server's time. */
const tapUntil = (page, tapped, wanted) =>
  page.evaluate(
    ([from, to]) =>
      new Promise((resolve) => {
        const start = performance.now()
        performance.clearResourceTimings()
        document.querySelector(from).click()
        const look = () => {
          if (!document.querySelector(to)) return requestAnimationFrame(look)
          const calls = performance.getEntriesByType('resource').filter((entry) => entry.name.includes('/api/new/'))
          const server = calls.length
            ? Math.max(...calls.map((entry) => entry.responseEnd)) - Math.min(...calls.map((entry) => entry.startTime))
            : 0
          requestAnimationFrame(() => resolve(performance.now() - start - server))
        }
        look()
      }),
    [tapped, wanted],
  )

async function openAndBack() {
  const { context, page } = await slowPhone()
  await page.goto(`${url}#/pages/news/list`)
  await page.waitForSelector(ROW)
  await page.waitForTimeout(2500)
  const opened = []
  const back = []
  for (let run = 0; run < RUNS + 1; run++) {
    opened.push(await tapUntil(page, ROW, '.page[data-shown] .page-body > *:not(:has([data-block]))'))
    await page.waitForTimeout(600)
    back.push(await tapUntil(page, '.page[data-shown] header button', ROW))
    await page.waitForTimeout(600)
  }
  report('Opening a page', `${median(opened.slice(1)).toFixed(0)} ms`, 'under 100 ms')
  report('Going back', `${median(back.slice(1)).toFixed(0)} ms`, 'under 50 ms')
  await context.close()
}

async function longList() {
  const { context, page } = await slowPhone()
  await page.goto(`${url}#/pages/news/list?tag=archive`)
  await page.waitForSelector(ROW)
  const { frames, most, rows } = await page.evaluate(async () => {
    const scroller = document.querySelector('.page[data-shown] .page-body')
    const frames = []
    let most = 0
    let last = performance.now()
    let still = 0
    while (still < 120) {
      await new Promise(requestAnimationFrame)
      const now = performance.now()
      frames.push(now - last)
      last = now
      const before = scroller.scrollTop
      scroller.scrollTop += 160
      still = scroller.scrollTop === before ? still + 1 : 0
      most = Math.max(most, document.getElementsByTagName('*').length)
    }
    return { frames, most, rows: document.querySelectorAll('[data-block]').length * 20 }
  })
  const slow = frames.filter((time) => time > 50).length / frames.length
  report(`Scrolling ${rows} rows: frames over 50 ms`, `${(slow * 100).toFixed(1)} %`, 'none worth seeing')
  report('Most live elements meanwhile', String(most), 'bounded')
  await context.close()
}

async function memory() {
  const { context, page, cdp } = await slowPhone()
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  await page.goto(`${url}#/pages/news/list`)
  await page.waitForSelector(ROW)
  const used = async () => {
    await cdp.send('HeapProfiler.collectGarbage')
    return (await cdp.send('Runtime.getHeapUsage')).usedSize
  }
  const visit = async (times) => {
    for (let i = 0; i < times; i++) {
      await tapUntil(page, ROW, `.page[data-shown] .page-body > *:not(:has([data-block]))`)
      await page.waitForTimeout(40)
      await tapUntil(page, '.page[data-shown] header button', ROW)
      await page.waitForTimeout(40)
    }
    await page.waitForTimeout(800)
  }
  await visit(10)
  const before = await used()
  await visit(100)
  report('Memory after 100 pages opened and closed', `${(((await used()) / before) * 100 - 100).toFixed(1)} %`, 'within 10 %')
  await context.close()
}

try {
  console.log(`CPU ${CPU_SLOWDOWN} times slower, 10 Mbit/s, 40 ms latency, medians of ${RUNS} runs\n`)
  for (const measure of [coldStart, openAndBack, longList, memory]) await measure()
  await feedMemory({ browser, url, report })
} finally {
  await browser.close()
  await close()
}
process.exit()
