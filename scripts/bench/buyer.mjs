/*
 * Measures what a buyer on a slowed phone waits for: cold starts, opening a product and going
 * back, and scrolling the hall. The exported functions open fresh phones through slowPhone,
 * collect raw figures over several runs and reduce them to medians only when they call
 * bench.report. The targets are passed along as text; nothing here compares a figure with them.
 */
import { drawnAfter, GOODS, median, ON_TOP, RUNS, slowPhone } from './phone.mjs'
import { serveReference } from './reference.mjs'

const HALL = '#/pages/mall/index'
const PRICE = `${ON_TOP} [data-price]`
const BACK = `${ON_TOP} header button`

const ms = (times) => `${median(times).toFixed(0)} ms`

async function visit(bench, address) {
  const { context, page } = await slowPhone(bench)
  // Returns as soon as the navigation is committed, so that the watch for the first goods begins
  // while the page is still loading.
  await page.goto(address, { waitUntil: 'commit' })
  // Without a tapped element the time counts from the start of the visit, the same clock as
  // startTime below.
  const time = await drawnAfter(page, GOODS)
  // Counts only scripts requested before the goods were drawn; encodedBodySize is their size
  // before decompression.
  const script = await page.evaluate(
    (until) =>
      performance
        .getEntriesByType('resource')
        .filter(({ name, startTime }) => name.endsWith('.js') && startTime < until)
        .reduce((sum, { encodedBodySize }) => sum + encodedBodySize, 0),
    time,
  )
  await context.close()
  return { time, script }
}

export async function coldStarts(bench) {
  const addresses = { reference: await serveReference(), home: bench.url, hall: bench.url + HALL }
  const runs = { reference: [], home: [], hall: [] }
  // the server draws its pictures at the first visit
  await visit(bench, addresses.home)
  await visit(bench, addresses.hall)
  // One visit to each address per run, in turn, so that a slow spell of the machine falls on all
  // three and the ratios stay fair.
  for (let run = 0; run < RUNS; run++) for (const name in runs) runs[name].push(await visit(bench, addresses[name]))
  const times = (name) => runs[name].map(({ time }) => time)
  // Medians of 900 ms and 300 ms give "3.0 × the bare page".
  const ratio = (name) => `${(median(times(name)) / median(times('reference'))).toFixed(1)} × the bare page`
  bench.report('A bare page with twelve rows', ms(times('reference')), '')
  bench.report('Cold start to the first goods', ms(times('home')), `under 950 ms; ${ratio('home')}`)
  bench.report('Compressed script before them', `${(median(runs.home.map(({ script }) => script)) / 1024).toFixed(0)} KB`, 'at most 120 KB')
  bench.report('A shared link to the hall, cold', ms(times('hall')), `under 1100 ms; ${ratio('hall')}`)
}

export async function productAndBack(bench) {
  const [first, again, back] = [[], [], []]
  for (let run = 0; run < RUNS; run++) {
    const { context, page } = await slowPhone(bench)
    await page.goto(bench.url + HALL)
    await page.waitForSelector(GOODS)
    // a buyer looks the list over first
    await page.waitForTimeout(4000)
    // The first row's times go to first, the second row's to again: another product, opened in the
    // same visit. Both returns go to back, so 9 runs give it 18 times.
    for (const [row, times] of [first, again].entries()) {
      times.push(await drawnAfter(page, PRICE, `${GOODS}:nth-child(${row + 1}) :is(h2, h3)`))
      await page.waitForTimeout(1200)
      back.push(await drawnAfter(page, GOODS, BACK))
      await page.waitForTimeout(900)
    }
    await context.close()
  }
  bench.report('Tap on a product to its price, first time', ms(first), 'under 130 ms')
  bench.report('The same, again', ms(again), 'under 60 ms')
  bench.report('Back to the list', ms(back), 'under 50 ms')
}

async function scrollHall(bench) {
  const { context, page } = await slowPhone(bench)
  await page.goto(bench.url + HALL)
  await page.waitForSelector(GOODS)
  await page.waitForTimeout(4000)
  // This function runs in the browser and sees nothing of this module, so the selector is handed
  // over as an argument.
  const { frames, most, goods } = await page.evaluate(async (onTop) => {
    const scroller = document.querySelector(`${onTop} .page-body`)
    const [frames, goods] = [[], new Set()]
    let [most, still, last] = [0, 0, performance.now()]
    while (still < 90 && goods.size < 300) {
      const now = await new Promise(requestAnimationFrame)
      frames.push(now - last)
      last = now
      const before = scroller.scrollTop
      // a brisk swipe: three screens a second
      scroller.scrollTop += 40
      // At the end of the list scrollTop no longer moves. Rows that load later let it move again
      // and reset the count, so only 90 still frames in a row end the loop.
      still = scroller.scrollTop === before ? still + 1 : 0
      // Counting walks the whole document and would itself slow the frames, so it happens in every
      // 30th only. The Set keeps a product met in several counts from counting twice.
      if (frames.length % 30) continue
      most = Math.max(most, document.getElementsByTagName('*').length)
      for (const row of scroller.querySelectorAll('[data-goods]')) goods.add(row.dataset.goods)
    }
    return { frames, most, goods: goods.size }
  }, ON_TOP)
  await context.close()
  // 4 slow frames of 400 give 0.01, reported as 1.0 %.
  return { slow: frames.filter((time) => time > 50.5).length / frames.length, most, goods }
}

export async function hallScrolling(bench) {
  const runs = []
  for (let run = 0; run < Math.ceil(RUNS / 2); run++) runs.push(await scrollHall(bench))
  const [slow, most, goods] = ['slow', 'most', 'goods'].map((name) => median(runs.map((each) => each[name])))
  bench.report(`The hall, ${goods} products: frames over 50 ms`, `${(slow * 100).toFixed(1)} %`, 'under 1 %')
  bench.report('Most live elements meanwhile', String(most), 'bounded')
}
