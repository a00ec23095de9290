/*
 * Saves pictures of pages from a fresh build at phone size. Each sample gets a token and a browser
 * context of its own: the server is steered first, then the page is opened, and a picture is taken
 * at the start and after each step. Three workers share the samples, and their pictures end on
 * contact sheets if there are several. The browser and the server are closed even when a look
 * throws.
 */
import { mkdirSync } from 'node:fs'
import { parseArgs } from 'node:util'
import { readSamples, serverFor } from './samples.mjs'
import { ensureBrowsers, installPackages } from './setup.mjs'

const HELP = `npm run look -- [options] /pages/news/list "/pages/mall/detail?pid=5" …
Saves pictures of pages at phone size into .look/, and several of them side by side on contact sheets

  --all            the pages of the tests' table in place of addresses; with WORDs, the subjects or addresses that hold one
  --as NAME        signed in as an account of the stand-in server: buyer, supplier … (see the README)
  --do "STEPS"     then, separated by ";":  tap TEXT | fill LABEL=TEXT | scroll PX | wait MS | back
                   (a picture after each step; TEXT may be a CSS selector that begins with "css=")
  --loading        while every call is still on its way
  --failed         with every call failing
  --empty          with every list empty
  --bend JSON      {"api":"mall/getShopcart","delay":500} and the like, once or more
  --storage JSON   {"key": value} in the device's storage
  --full           the whole length of the page
  --width PX       another width than 390
  --out DIR        another folder than .look`

installPackages()
const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    all: { type: 'boolean' },
    as: { type: 'string' },
    do: { type: 'string' },
    loading: { type: 'boolean' },
    failed: { type: 'boolean' },
    empty: { type: 'boolean' },
    bend: { type: 'string', multiple: true },
    storage: { type: 'string' },
    full: { type: 'boolean' },
    width: { type: 'string', default: '390' },
    out: { type: 'string', default: '.look' },
  },
})
// Without anything to show, the help is printed before the costly build begins.
if (!positionals.length && !values.all) {
  console.log(HELP)
  process.exit()
}

/**
 * Loaded only now, because static imports would be resolved before installPackages has run.
 */
const { chromium } = await import('@playwright/test')
const { servePreview } = await import('./preview.mjs')
/**
 * May be undefined; Playwright then starts the browser it downloaded itself.
 */
const executablePath = ensureBrowsers().quick
const [{ url, close }, browser] = await Promise.all([servePreview(), chromium.launch({ executablePath, args: ['--disable-gpu'] })])
mkdirSync(values.out, { recursive: true })

const SETTLED = 1200
/**
 * Options that are not given leave falsy entries, which are filtered out below. The delay of ten
 * minutes outlasts the picture.
 */
const everyCall = [
  values.loading && { api: '*', delay: 600_000 },
  values.failed && { api: '*', status: 502 },
  values.empty && { api: '*', reply: { code: 0, data: { items: [], start: 0, total: 0 } } },
]
// who the user is stays known, so that the page gets as far as its own calls
const spared = everyCall.some(Boolean) ? [{ api: 'user/getUserInfo' }, { api: 'main/getUserArea' }] : []
const bends = [...spared, ...everyCall.filter(Boolean), ...(values.bend ?? []).map((text) => JSON.parse(text))]

const { rows, prepareSample } = await readSamples()
/**
 * A word must equal the subject but may be any part of the address; without words every row is
 * wanted.
 */
const isWanted = ({ subject, address }) => !positionals.length || positionals.some((word) => subject === word || address.includes(word))
const samples = values.all ? rows.filter(isWanted) : positionals.map((address) => ({ address }))

const steps = {
  // Where several visible elements match, tap takes the last in the document, while fill takes the
  // first.
  tap: (page, what) =>
    (what.startsWith('css=') ? page.locator(what) : page.getByText(what).or(page.getByLabel(what)))
      .locator('visible=true')
      .last()
      .click({ timeout: 5000 }),
  fill: (page, what) => {
    // Only the first "=" separates: "Note=a=b" fills "a=b" into Note.
    const [label, ...text] = what.split('=')
    return page.getByLabel(label).or(page.getByPlaceholder(label)).locator('visible=true').first().fill(text.join('='), { timeout: 5000 })
  },
  scroll: async (page, px) => {
    // The wheel scrolls what lies under the mouse, so the mouse goes over the page first.
    await page.mouse.move(Number(values.width) / 2, 500)
    await page.mouse.wheel(0, Number(px))
  },
  wait: (page, ms) => page.waitForTimeout(Number(ms)),
  back: (page) => page.goBack(),
}

/** Whether every image on the screen is there. */
const imagesDrawn = () =>
  [...document.images].every((image) => {
    const { left, right, top, bottom } = image.getBoundingClientRect()
    // Images outside the screen count as there, since lazy ones may not load until scrolled to. A
    // broken image is complete too.
    return image.complete || right <= 0 || bottom <= 0 || left >= innerWidth || top >= innerHeight
  })

async function look(sample, index) {
  const token = `look-${process.pid}-${index}`
  const server = serverFor(url, token)
  await server.steer('market')
  const { address, storage } = await prepareSample({ ...sample, as: values.as ?? sample.as }, server)
  // Sent one at a time, to keep their order, and after the sample is prepared.
  for (const bend of bends) await server.steer('bend', bend)
  const context = await browser.newContext({
    viewport: { width: Number(values.width), height: 844 },
    deviceScaleFactor: 2,
    isMobile: true,
    hasTouch: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
  })
  // Later entries win: --storage can replace the sample's values and even the token.
  const stored = { _token: token, ...storage, ...JSON.parse(values.storage ?? '{}') }
  // Runs before the page's own scripts, on every load; frames inside the page are left out.
  await context.addInitScript((entries) => {
    if (window === top) for (const [key, value] of Object.entries(entries)) localStorage.setItem(key, JSON.stringify(value))
  }, stored)
  const page = await context.newPage()
  page.on('pageerror', (error) => console.error(`${address}: ${error.stack}`))
  page.on('console', (message) => message.type() === 'error' && console.error(`${address}: ${message.text()}`))
  await page.goto(`${url}#${address}`)
  // With bends the expected text may never come, so only the fixed pause is kept. A timeout here
  // is no error: the picture shows what is there.
  if (sample.shows && !bends.length)
    await page
      .getByText(sample.shows)
      .locator('visible=true')
      .first()
      .waitFor({ timeout: 10_000 })
      .catch(() => {})
  await page.waitForTimeout(SETTLED)

  // "/pages/mall/detail?pid=5" becomes "mall-detail-pid-5".
  const name = `${address}${sample.as ? `-${sample.as}` : ''}`
    .replace(/^\/pages\//, '')
    .replace(/[^\w\u4e00-\u9fff]+/g, '-')
    .slice(0, 80)
  const paths = []
  const shoot = async () => {
    // The first picture has no number; those after the steps end in -1, -2 and so on.
    const path = `${values.out}/${name}${paths.length ? `-${paths.length}` : ''}.png`
    paths.push(path)
    if (values.full) {
      // The pages scroll inside .page-body, so the window itself is made taller: a body of 2000 px
      // gives 2110, and 6000 is the limit.
      const height = await page.evaluate(() => Math.max(...[...document.querySelectorAll('.page-body')].map((each) => each.scrollHeight)))
      await page.setViewportSize({ width: Number(values.width), height: Math.min(6000, height + 110) })
      await page.waitForTimeout(400)
    }
    // what never comes is not waited for
    await page.waitForFunction(imagesDrawn, null, { timeout: 3000 }).catch(() => {})
    await page.screenshot({ path })
    console.log(path)
  }
  await shoot()
  for (const step of (values.do ?? '')
    .split(';')
    .map((text) => text.trim())
    .filter(Boolean)) {
    const [verb, ...rest] = step.split(' ')
    // A failed step, or one with an unknown verb, is reported; its picture is still taken and the
    // next steps go on.
    try {
      await steps[verb](page, rest.join(' '))
    } catch (error) {
      console.error(`${address}: "${step}" failed: ${error.message.split('\n')[0]}`)
    }
    await page.waitForTimeout(700)
    await shoot()
  }
  await context.close()
  return paths
}

try {
  const pictures = []
  // One iterator for all three workers, so each sample is taken once; the index keeps the pictures
  // in the order of the samples.
  const waiting = samples.entries()
  const takeNext = async () => {
    for (const [index, sample] of waiting) pictures[index] = await look(sample, index)
  }
  await Promise.all([takeNext(), takeNext(), takeNext()])
  const { makeContactSheets } = await import('./contact-sheets.mjs')
  const all = pictures.flat()
  if (all.length > 1) console.log((await makeContactSheets(all, (n) => `${values.out}/sheet-${n}.png`, Number(values.width))).join('\n'))
} finally {
  await browser.close()
  await close()
}
process.exit()
