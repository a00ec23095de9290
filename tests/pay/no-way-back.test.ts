import { button } from '../confirm/steps'
import { expect, test, type Device } from '../support/device'
import { DEPOSIT, purchases, type Purchase } from './purchases'

const START = '/pages/news/list'
const OFTEN = { intervals: [30] }
const sheet = ({ top }: Device) => top.getByRole('button', { name: /余额支付|网银支付/ }).first()
const bank = ({ top }: Device) => top.locator('iframe')
const routeOf = (address: string) => new RegExp(`${address.split('?')[0]}(\\?|$)`)
const timesAsked = async (device: Device) => (await device.calls('pay/getMoneyPayTypes')).length

/** Opens the purchase over another page, as far as its way to pay; answers its address. */
async function begin(device: Device, { as = 'buyer', address, ask }: Purchase): Promise<string> {
  await device.steer('signIn', as)
  const opened = typeof address === 'string' ? address : await address(device)
  await device.open(START)
  await device.open(opened)
  await ask?.(device)
  await sheet(device).or(bank(device)).waitFor()
  return opened
}

async function pay(device: Device, purchase: Purchase): Promise<void> {
  await (purchase.pay ? purchase.pay(device) : button(device, '余额支付').tap())
  await expect(sheet(device).or(bank(device))).toHaveCount(0)
  await expect(device.page).toHaveURL(purchase.ends)
}

/** Takes a step in the browser, and waits until the app has answered it and loaded what it shows. */
async function step({ page, top }: Device, how: 'goBack' | 'goForward' | 'reload'): Promise<void> {
  await page[how]()
  await expect.poll(() => page.evaluate(() => history.state?.position <= history.state?.furthest), OFTEN).toBe(true)
  await top.locator('.page-body > *').first().waitFor({ state: 'attached' })
  await expect(page.locator('.van-toast--loading:visible')).toHaveCount(0)
}

/** Each of the steps, after the payment, leaves it at that. */
async function staysPaid(device: Device, purchase: Purchase, address: string, steps: Parameters<typeof step>[1][]): Promise<void> {
  const asked = await timesAsked(device)
  for (const how of steps) {
    // one more would lead out of the app
    if (how === 'goBack' && device.page.url().endsWith(START)) continue
    await step(device, how)
    if (purchase.isSpent) await expect(device.page, how).not.toHaveURL(routeOf(address))
    await expect(sheet(device).or(bank(device)), how).toHaveCount(0)
  }
  expect(await timesAsked(device)).toBe(asked)
}

const named = (...names: string[]) => purchases.filter(({ name }) => names.includes(name))

for (const purchase of purchases) {
  test(`${purchase.name}: no step of the browser leads to paying it again`, async ({ device }) => {
    const address = await begin(device, purchase)
    await pay(device, purchase)
    await staysPaid(device, purchase, address, ['goForward', 'goBack', 'goForward', 'reload', 'goForward'])
  })
}

// a bank's page that opens by itself has no sheet under it
for (const purchase of purchases.filter(({ name }) => !['a prepared payment', 'a sale at the desk'].includes(name))) {
  test(`${purchase.name}: after a reload under its sheet it is paid once, and the way back is clear`, async ({ device }) => {
    const address = await begin(device, purchase)
    await device.page.reload()
    await (purchase.askAgain ?? purchase.ask)?.(device)
    await pay(device, purchase)
    await staysPaid(device, purchase, address, ['goBack', 'goBack', 'goForward'])
    expect(await device.calls('pay/payRequest')).toHaveLength(1)
  })
}

for (const purchase of named('a points order', 'a payment code')) {
  test(`${purchase.name}: the same without the Navigation API`, async ({ device }) => {
    await device.page.addInitScript(() => Object.defineProperty(window, 'navigation', { value: undefined }))
    const address = await begin(device, purchase)
    await device.page.reload()
    await purchase.ask?.(device)
    await pay(device, purchase)
    await staysPaid(device, purchase, address, ['goForward', 'reload', 'goForward', 'goBack'])
  })
}

test('the link of a deposit that is paid opens no sheet', async ({ device }) => {
  const [deposit] = named('a deposit by its link')
  await begin(device, deposit!)
  await pay(device, deposit!)
  await device.open(DEPOSIT)
  await expect(device.page.locator('.page')).toHaveCount(3)
  await expect(device.page).toHaveURL(deposit!.ends)
  await button(device, '使用说明').first().tap()
  expect(await timesAsked(device)).toBe(1)
})
