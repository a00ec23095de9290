/*
 * Checks that once a purchase is paid, moving through the browser's history, reloading or opening
 * its link anew neither asks for ways to pay nor shows a pay sheet. Every purchase of the shared
 * list is begun, disturbed by browser steps while unpaid, paid through `pay`, and then walked over
 * again by `opensNoSheet`. A few are also reloaded under their open sheet, with and without the
 * Navigation API. The proof is twofold: what the page shows, and how many `pay/getMoneyPayTypes`
 * calls the device has recorded.
 */
import type { BegunPayment } from '../../src/features/pay/begun'
import { boughtBy } from '../../src/features/pay/purchase'
import { button } from '../confirm/steps'
import { expect, test, type Device } from '../support/device'
import { bank, begin, DEPOSIT, named, purchases, sheet, START, type Purchase } from './purchases'

const OFTEN = { intervals: [30] }
/**
 * Drops the query, so another variant of the same page counts too: `confirmorder?pid=2` gives a
 * pattern that meets `confirmorder?pid=3` but not `confirmorderlist`.
 */
const routeOf = (address: string) => new RegExp(`${address.split('?')[0]}(\\?|$)`)
const timesAsked = async (device: Device) => (await device.calls('pay/getMoneyPayTypes')).length

async function pay(device: Device, purchase: Purchase): Promise<void> {
  await (purchase.pay ? purchase.pay(device) : button(device, '余额支付').tap())
  await expect(sheet(device).or(bank(device))).toHaveCount(0)
  await expect(device.page).toHaveURL(purchase.ends)
}

/** Takes a step in the browser, and waits until the app has answered it and loaded what it shows. */
async function step({ page, top }: Device, how: 'goBack' | 'goForward' | 'reload'): Promise<void> {
  await page[how]()
  // Until both numbers exist the comparison is false, because `undefined <= undefined` is, so the
  // poll goes on while the history state is not yet written.
  await expect.poll(() => page.evaluate(() => history.state?.position <= history.state?.furthest), OFTEN).toBe(true)
  await top.locator('.page-body > *').first().waitFor({ state: 'attached' })
  await expect(page.locator('.van-toast--loading:visible')).toHaveCount(0)
}

/** What the phone goes by to tell the purchase that was paid last from the next one. */
async function toldBy({ page }: Device): Promise<string> {
  const kept = await page.evaluate(() => JSON.parse(localStorage.getItem('begunPayments') ?? '[]'))
  const { purpose, purchase } = kept.at(-1) as BegunPayment
  const { ids, product } = boughtBy(purpose)
  return purchase ? 'named' : ids.join() || `again ${product}`
}

/** None of the steps asks for money, or opens the page that is `spent`. */
async function opensNoSheet(device: Device, steps: Parameters<typeof step>[1][], spent?: string): Promise<void> {
  // Taken before the steps, so that only requests caused by them count. The calls made by `begin`
  // are already in this number.
  const asked = await timesAsked(device)
  for (const how of steps) {
    // one more would lead out of the app
    if (how === 'goBack' && device.page.url().endsWith(START)) continue
    await step(device, how)
    if (spent) await expect(device.page, how).not.toHaveURL(routeOf(spent))
    await expect(sheet(device).or(bank(device)), how).toHaveCount(0)
  }
  expect(await timesAsked(device)).toBe(asked)
}

for (const purchase of purchases) {
  test(`${purchase.name}: no step of the browser pays it, or leads to paying it again`, async ({ device }) => {
    const address = await begin(device, purchase)
    await opensNoSheet(device, ['goBack', 'goForward'])
    // The steps may have ended on the list below the purchase. A reload there would not bring the
    // purchase back, so its address is opened instead.
    await (device.page.url().endsWith(START) ? device.open(address) : device.page.reload())
    await (purchase.askAgain ?? purchase.ask)?.(device)
    await pay(device, purchase)
    expect(await toldBy(device)).toEqual(typeof purchase.toldBy === 'string' ? purchase.toldBy : expect.stringMatching(purchase.toldBy))
    // Only a spent page must stay out of reach; the others may be shown again, as long as they
    // open no sheet.
    await opensNoSheet(device, ['goForward', 'reload', 'goBack', 'goForward'], purchase.isSpent ? address : undefined)
  })
}

for (const [name, withNavigationApi] of [
  ['supplies at the checkout', true],
  ['a deposit by its link', true],
  ['a collective product', true],
  ['a points order', false],
  ['a payment code', false],
] as const) {
  test(`${name}: nor after a reload under its sheet, ${withNavigationApi ? 'with' : 'without'} the Navigation API`, async ({ device }) => {
    // Has to come before `begin`: an init script works only on documents loaded after it was
    // added.
    if (!withNavigationApi) await device.page.addInitScript(() => Object.defineProperty(window, 'navigation', { value: undefined }))
    const purchase = named(name)
    const address = await begin(device, purchase)
    await device.page.reload()
    await (purchase.askAgain ?? purchase.ask)?.(device)
    await pay(device, purchase)
    await opensNoSheet(device, ['goForward', 'goBack', 'goForward'], purchase.isSpent ? address : undefined)
    expect(await device.calls('pay/payRequest')).toHaveLength(1)
  })
}

test("a jump from outside the app onto the entry of a paid order's sheet opens what has replaced the order", async ({ device }) => {
  const { page } = device
  const order = named('a points order')
  await begin(device, order)
  await pay(device, order)
  // The delay lets `evaluate` return before the jump destroys the page it runs in.
  await page.evaluate(() => void setTimeout(() => history.go(-2), 50))
  await expect(page).toHaveURL('about:blank')
  // The paid order ended two entries above `about:blank`, so three forward lands one entry beyond
  // it, where the sheet had been.
  await page.evaluate(() => void setTimeout(() => history.go(3), 50))
  await expect(device.top.getByRole('tab', { name: '进行中' })).toBeVisible()
})

test('the link of a deposit that is paid opens no sheet', async ({ device }) => {
  const deposit = named('a deposit by its link')
  await begin(device, deposit)
  await pay(device, deposit)
  await device.open(DEPOSIT)
  await expect(device.page.locator('.page')).toHaveCount(3)
  await expect(device.page).toHaveURL(deposit.ends)
  await button(device, '使用说明').first().tap()
  // nor where the tab that it shows does not list it
  await device.open(`${DEPOSIT}&tag=refund`)
  await expect(device.page).toHaveURL(/deposit\/list\?tag=refund$/)
  await device.top.getByText('全部').tap()
  await button(device, '使用说明').first().tap()
  // The single request is the one from `begin`; neither opening of the link has added another.
  expect(await timesAsked(device)).toBe(1)
})
