/*
 * Looks for memory that pages leave behind. One phone stays open through two equal rounds, each
 * ending with forced garbage collection and a reading of the heap. What is loaded once and kept is
 * mostly there after the first round, so growth in the second hints at pages that are not
 * released.
 */
import { readSamples } from '../samples.mjs'
import { GOODS, slowPhone } from './phone.mjs'

const PAGES = 100

/** Memory after a round through many different pages, against a second round through the same. */
export async function memoryOfPages(bench) {
  const { rows } = await readSamples()
  const plain = rows.filter(({ address, prepare, storage, still }) => !prepare && !storage && !still && !address.startsWith('/pages/home/'))
  const { context, page, cdp, server } = await slowPhone(bench, 1)
  await page.goto(bench.url)
  await page.waitForSelector(GOODS, { state: 'attached' })

  // A new hash changes the page without reloading the document, so the heap lives on.
  const go = (address) => page.evaluate((hash) => (location.hash = hash), address)
  async function round() {
    for (const { address, as } of plain.slice(0, PAGES)) {
      await server.steer('signIn', as)
      await go(address)
      await page.waitForTimeout(450)
      await go('/pages/home/home')
      await page.waitForTimeout(120)
    }
    await page.waitForTimeout(3000)
    for (let pass = 0; pass < 2; pass++) await cdp.send('HeapProfiler.collectGarbage')
    return (await cdp.send('Runtime.getHeapUsage')).usedSize
  }

  // 40 MB and then 42 MB are reported as +5.0 %.
  const [once, twice] = [await round(), await round()]
  bench.report(
    `Memory after a second round through ${PAGES} pages`,
    `+${((twice / once) * 100 - 100).toFixed(1)} %`,
    `within 10 % of ${(once / 1e6).toFixed(0)} MB`,
  )
  await context.close()
}
