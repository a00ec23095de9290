import { readdirSync } from 'node:fs'
import { expect, openDocument, type Device } from './support/device'
import { test } from './support/one-page'
import { unreadable } from './support/readable'
import { allSamples, prepareSample, type Sample } from './support/samples'

const samples = await allSamples()
const routeOf = ({ address }: Sample) => address.split('?')[0]!

test.use({ viewport: { width: 360, height: 740 }, reducedMotion: 'reduce' })

test('every page has its row in the table', () => {
  const files = readdirSync('src/pages', { recursive: true, encoding: 'utf8' }).map((file) => file.replaceAll('\\', '/'))
  const routes = files.filter((file) => file.endsWith('.vue') && !file.includes('.parts/')).map((file) => `/pages/${file.slice(0, -4)}`)
  expect(routes.filter((route) => !samples.some((sample) => routeOf(sample) === route))).toEqual([])
})

async function prepare(device: Device, sample: Sample): Promise<string> {
  const { address, storage } = await prepareSample(sample, device)
  await device.store(storage)
  return address
}

/** By how many pixels the page's content is wider than the screen. */
const overflowOf = (device: Device) => device.top.locator('.page-body').evaluate((body) => body.scrollWidth - body.clientWidth)

/** Errors of components are caught by the app, and logged. */
function errorsOf({ page }: Device): string[] {
  const logged: string[] = []
  page.on('console', (message) => void (/^(Type|Reference|Range|Syntax)Error/.test(message.text()) && logged.push(message.text())))
  return logged
}

/** Who the user is stays known, so that the page gets as far as its own calls. */
async function bendItsCalls(device: Device, bend: object): Promise<void> {
  await device.steer('straighten')
  await device.steer('bend', { api: 'user/getUserInfo' })
  await device.steer('bend', { api: 'main/getUserArea' })
  await device.steer('bend', { api: '*', ...bend })
}

for (const sample of samples) {
  const name = `${sample.subject}: ${sample.address}${sample.as ? ` as ${sample.as}` : ''}`

  test(`${name} shows its content`, async ({ device }) => {
    const unknown: string[] = []
    device.page.on('response', async (response) => {
      const reply = response.url().includes('/api/new/') && ((await response.json().catch(() => null)) as { code?: number } | null)
      if (reply && [404, 500].includes(reply.code!)) unknown.push(response.url())
    })
    const logged = errorsOf(device)
    await device.open(await prepare(device, sample))
    await expect(device.top.getByText(sample.shows).locator('visible=true').first()).toBeVisible()
    await expect.poll(() => overflowOf(device), 'nothing is wider than the screen').toBeLessThanOrEqual(0)
    expect(await device.top.innerText()).not.toMatch(/undefined|NaN|\[object |\bnull\b|Invalid Date/)
    expect(unknown, 'calls that the server does not know, or fails at').toEqual([])
    expect(logged).toEqual([])
    // one look may take long on a busy machine, and a late reply may bring a further one
    await expect(async () => expect(await unreadable(device.page)).toEqual([])).toPass()
  })

  test(`${name} stands a failing server, and data of another shape`, async ({ device }) => {
    const address = await prepare(device, sample)
    const logged = errorsOf(device)
    await bendItsCalls(device, { status: 502 })
    await device.open(address)
    await expect(
      device.top
        .getByText(sample.still ? sample.shows : '重新加载')
        .locator('visible=true')
        .first(),
    ).toBeVisible()
    expect(await device.top.innerText()).not.toMatch(/页面打开失败|undefined|NaN|\[object /)

    await bendItsCalls(device, { reply: { code: 0, data: { items: null, total: 'x' } } })
    // by another query the app starts anew, also where the failure has led it to another page
    await openDocument(device.page, `${device.origin}?anew#${address}`, 'networkidle')
    expect(await device.top.innerText()).not.toMatch(/页面打开失败|undefined|NaN|\[object /)
    expect(logged).toEqual([])
  })
}
