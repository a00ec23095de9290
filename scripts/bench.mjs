import { feedMemory } from './bench-feed.mjs'
import { coldStarts, hallScrolling, productAndBack } from './bench/buyer.mjs'
import { memoryOfPages } from './bench/memory.mjs'
import { CPU_SLOWDOWN, RUNS } from './bench/phone.mjs'
import { ensureBrowsers, installPackages } from './setup.mjs'

/** Prints how fast the built client is for a buyer on a slow phone. It reports; it fails nothing. Words name a part of it. */
const measures = { start: coldStarts, product: productAndBack, scroll: hallScrolling, memory: memoryOfPages, feed: feedMemory }
const words = process.argv.slice(2)

installPackages()
const { chromium } = await import('@playwright/test')
const { servePreview } = await import('./preview.mjs')
const [{ url, close }, browser] = await Promise.all([
  servePreview(),
  chromium.launch({ executablePath: ensureBrowsers().quick, args: ['--disable-gpu'] }),
])
const report = (what, value, aim) => console.log(`${what.padEnd(52)} ${value.padStart(10)}   ${aim}`)

try {
  console.log(`CPU ${CPU_SLOWDOWN} times slower, 10 Mbit/s, 40 ms latency, medians of ${RUNS} runs\n`)
  for (const [word, measure] of Object.entries(measures)) if (!words.length || words.includes(word)) await measure({ browser, url, report })
} finally {
  await browser.close()
  await close()
}
process.exit()
