/*
 * Plays a cashier at the scanning desk: codes are scanned, goods are priced, parked and ordered,
 * and customers pay at once, late or twice. `beginSale` asks for the money, returns to the desk
 * unpaid and hands back a function that pays later, so each test chooses the order in which sales
 * and payments meet. The other helpers wait until the desk shows their result, and `receipts`
 * counts the requests for receipt data, one being expected for each payment that arrives. Staff
 * are signed in before each test.
 */
import { Device, expect, test } from '../support/device'
import { scanByHand } from '../support/hardware'

const DESK = '/pages/mall/scanPurchase'
const quantityOf = ({ top }: Device, id: number) => top.locator(`[data-goods="${id}"]`).getByRole('textbox')

test.beforeEach(({ device }) => device.steer('signIn', 'staff'))

test('codes one after another are sold; one read during the payment begins the next sale', async ({ device }) => {
  const { top, page } = device
  await device.open(`${DESK}?pid=1011`)
  await expect(quantityOf(device, 1011)).toHaveValue('1')
  // With each lookup held back 300 ms, the three codes can overtake their answers; none may be
  // lost or mixed up.
  await device.steer('bend', { api: 'mall/getProductByScan', delay: 300 })
  for (const code of ['P001014', 'P001011', '6901014000001']) await scanByHand(page, code)
  // Goods 1011 start at 1 from the address and get one more; 1014 gets one from its own code and
  // one from the long barcode. Together that makes the 4 on the pay button.
  await expect(quantityOf(device, 1014)).toHaveValue('2')
  await expect(quantityOf(device, 1011)).toHaveValue('2')
  const shown = (await top.getByText(/^合计/).innerText()).split('￥')[1]

  // The order is held up so that the next code is read while the payment is being prepared. The
  // receipt data are held far longer, so that the desk can be checked while they are still
  // awaited.
  await device.steer('bend', { api: 'mall/readyFastOrder', delay: 600 })
  await device.steer('bend', { api: 'sup/getOrdersReceiptData', delay: 20_000 })
  await top.getByText('结算(4)').click()
  await scanByHand(page, 'P002010')
  await expect(page).toHaveURL(/home\/web/)
  expect(await device.steer('confirmPay')).toMatchObject({ payres: { finalprice: Number(shown) } })
  await page.goBack()
  // The goods read during the payment are what remains; the four that were paid for are gone.
  await expect(top.locator('[data-goods]')).toHaveText([/罗莎红/])
  await top.getByLabel('增加').click()
  await expect(top.getByLabel('商品条码')).toBeFocused()
  await receipts(device).toBe(1)
  const { items } = await device.api('mall/getMallProducts', { whid: 'bought' })
  expect(items.slice(0, 2).map(({ id }: { id: number }) => id)).toEqual([1011, 1014])
})

test('a code without Enter ends with a pause, however long it took; another sub-station is refused', async ({ device }) => {
  const { top, page } = device
  await page.clock.install()
  await device.open(DESK)
  await expect(top.getByLabel('商品条码')).toBeFocused()
  // The page clock stands still between keys and moves 40 ms for each, so the 15 digits take 600
  // ms of page time however slowly the test types. A slow machine therefore can't split the code.
  await page.clock.pauseAt(Date.now() + 60_000)
  for (const key of '690001011000001') {
    await page.keyboard.insertText(key)
    await page.clock.runFor(40)
  }
  // Time has to run again, since the pause after the last key is what ends a code without Enter.
  await page.clock.resume()
  await expect(quantityOf(device, 1011)).toHaveValue('1')
  expect((await device.calls('main/decodeQrcode')).map(({ request }) => request.path)).toEqual(['690001011000001'])
  await scanByHand(page, 'P001010')
  await expect(page.getByText('只能购买同一个分站的商品')).toBeVisible()
})

test('goods from the picker, also by its more button, get a price, are parked and ordered', async ({ device }) => {
  const { top, page } = device
  await device.open(DESK)
  await top.getByRole('button', { name: '选择商品' }).click()
  await top.getByLabel('更多分站').click()
  await top.getByRole('button', { name: '重庆分站' }).click()
  await expect(top.getByRole('tab', { selected: true })).toHaveText('重庆分站')
  await quantityOf(device, 1010).fill('3')
  await top.getByRole('button', { name: '确定' }).click()
  await expect(device.title).toHaveText('扫码采购单')
  // A negative quantity is refused and the field returns to the 3 it had.
  await quantityOf(device, 1010).fill('-2')
  await expect(quantityOf(device, 1010)).toHaveValue('3')

  // The pattern for -5 accepts a total without a minus sign; for 2.5 the total must be 3 × 2.5 =
  // 7.5.
  for (const [price, shown] of [
    ['-5', /^(?!.*-)/],
    ['2.5', /￥7.5$/],
  ] as const) {
    await top.getByLabel('单价').click()
    await page.getByRole('textbox', { name: /价格/ }).fill(price)
    await page.getByRole('button', { name: '确定' }).click()
    await expect(top.getByText(/^合计/)).toHaveText(shown)
  }
  // Two prices were entered but one call was made, so the negative one never reached the server.
  expect(await device.calls('mall/setCartprice')).toHaveLength(1)

  await top.getByText('挂起').click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(top.locator('[data-goods]')).toHaveCount(0)
  // The parked sale has to survive a reload before it is taken up again.
  await page.reload()
  await top.getByLabel('挂起的单').getByText('1').click()
  await top.getByText('下单(3)').click()
  await expect(page).toHaveURL(/confirmcart\?whid=3&cids=\d+/)
  await expect(top.getByText(/7\.5/).first()).toBeVisible()
})

test('a customer who has not paid yet holds up nobody; his payment takes only his goods off the desk', async ({ device }) => {
  const { top, page } = device
  await page.clock.install()
  await device.open(`${DESK}?pid=1011`)
  await top.getByText('结算(1)').click()
  await expect(page).toHaveURL(/home\/web/)
  await page.goBack()
  await expect(top.getByLabel('商品条码')).toBeFocused()
  for (const code of ['P001014', 'P001011']) await scanByHand(page, code)
  // The desk now holds two of 1011, one of them already asked for, and one of 1014. The payment
  // takes off a single 1011, which leaves one of each and so the 2 on the pay button.
  await expect(quantityOf(device, 1011)).toHaveValue('2')
  await device.steer('confirmPay')
  // Moves the page's clock on, so that the test needn't wait in real time for the desk to learn of
  // the payment.
  await page.clock.fastForward(5000)
  await expect(top.getByText('结算(2)')).toBeVisible()
  await expect(quantityOf(device, 1011)).toHaveValue('1')
})

/** Asks for the money, `yes` although it was asked for before, and comes back from the bank's page without it. Answers what makes that customer pay. */
async function beginSale({ top, page }: Device, yes?: string): Promise<() => Promise<unknown>> {
  await top.getByText(/^结算/).click()
  if (yes) await page.getByRole('button', { name: yes }).click()
  await expect.poll(() => page.frame({ url: /cashier/ })).toBeTruthy()
  // The address has to be read before going back, because the frame is gone afterwards.
  const bank = page.frame({ url: /cashier/ })!.url()
  await page.goBack()
  await expect(top.getByLabel('商品条码')).toBeFocused()
  // Paying is a plain post to that address, so it works at a later moment and whatever the page
  // shows by then.
  return () => page.request.post(bank)
}

async function park({ top, page }: Device): Promise<void> {
  await top.getByText('挂起').click()
  await page.getByRole('button', { name: '确定' }).click()
  // Waiting for the empty desk keeps a following scan from landing in the sale that is being
  // parked.
  await expect(top.locator('[data-goods]')).toHaveCount(0)
}

async function scan(device: Device, id: number): Promise<void> {
  await scanByHand(device.page, `P00${id}`)
  // This waits for goods new to the desk; for goods that already lie there it passes at once, so a
  // raised quantity needs its own check.
  await expect(quantityOf(device, id)).toBeVisible()
}

/**
 * Returns an unfinished expectation, to be completed with `toBe`. It asks again for up to 25
 * seconds, since a receipt follows its payment with some delay.
 */
const receipts = (device: Device) => expect.poll(async () => (await device.calls('sup/getOrdersReceiptData')).length, { timeout: 25_000 })

for (const reload of [false, true]) {
  test(`a parked sale is announced when its money comes${reload ? ', after a reload too' : ''}, and settles no other`, async ({
    device,
  }) => {
    const { top, page } = device
    await device.open(`${DESK}?pid=1011`)
    const firstPays = await beginSale(device)
    await park(device)
    // The same goods as in the parked sale, so that a payment matched by goods alone would settle
    // the wrong one.
    await scan(device, 1011)
    const secondPays = await beginSale(device)
    if (reload) await page.reload()

    await firstPays()
    await receipts(device).toBe(1)
    await expect(page.getByText(/挂起的单“1”已付款/)).toBeVisible()
    await expect(top.getByLabel('挂起的单')).toBeHidden()
    // The first payment belongs to the parked sale and must leave the equal goods on the desk
    // untouched.
    await expect(quantityOf(device, 1011)).toHaveValue('1')
    await secondPays()
    await receipts(device).toBe(2)
    if (reload) await expect(page.getByText(/已收款 ￥\d/)).toBeVisible()
    await expect(top.locator('[data-goods]')).toHaveCount(0)

    await scan(device, 1011)
    await beginSale(device)
    // The third sale of the same goods gets a payment request of its own, and as nobody pays it
    // the receipts stay at two.
    expect(await device.calls('pay/payRequest')).toHaveLength(3)
    await receipts(device).toBe(2)
  })
}

test('a sale that is paid twice is told twice, also to the next cashier', async ({ device }) => {
  const { page } = device
  await device.open(`${DESK}?pid=1011`)
  // The entries are awaited in turn, so the second request meets goods that were already asked for
  // and has to confirm the question.
  const payments = [await beginSale(device), await beginSale(device, '继续支付')]
  for (const pays of payments) await pays()
  // Another user takes over before the desk has told of the payments; the news must reach whoever
  // is there after the reload.
  await device.steer('signIn', 'vip')
  await page.reload()
  await expect(page.getByText(/已付款的一单又收到 ￥\d/)).toBeVisible()
  await receipts(device).toBe(2)
})

test('goods that were asked for twice, the second time with others, and paid twice, are told and leave the desk', async ({ device }) => {
  const { page, top } = device
  await device.open(`${DESK}?pid=1011`)
  const firstPays = await beginSale(device)
  await scan(device, 1014)
  // The first request covers 1011 alone, the second 1011 and 1014. The first payment therefore
  // leaves one article on the desk, and the second pays for 1011 again and takes 1014 away.
  const secondPays = await beginSale(device, '确定')
  await firstPays()
  await receipts(device).toBe(1)
  await expect(top.getByText('结算(1)')).toBeVisible()
  await secondPays()
  await expect(page.getByText(/已付款的一单又收到 ￥\d/)).toBeVisible({ timeout: 25_000 })
  await expect(top.locator('[data-goods]')).toHaveCount(0)
})

for (const way of ['结算', '下单']) {
  test(`goods that were paid a moment ago are not charged again with those that came since: ${way}`, async ({ device }) => {
    const { top, page } = device
    await page.clock.install()
    await device.open(`${DESK}?pid=1011`)
    const pays = await beginSale(device)
    await scan(device, 1014)
    await pays()
    // The desk may not know of the payment yet. Pressing the button must find it out and drop
    // 1011, leaving 1 of the 2 goods instead of charging both.
    await top.getByText(new RegExp(`^${way}`)).click()
    await expect(top.getByText('结算(1)')).toBeVisible()
    await receipts(device).toBe(1)
  })
}

test('two tabs are one desk; a reload adds nothing', async ({ device, context }) => {
  const { top, page } = device
  await device.open(`${DESK}?pid=1011`)
  await expect(quantityOf(device, 1011)).toHaveValue('1')
  // A page of the same context shares its storage with the first tab, as a second tab of one
  // browser does.
  const second = new Device(await context.newPage(), device.origin)
  await second.open(DESK)
  await park(second)
  await scan(device, 1014)
  await park(device)
  // The address still carries `pid=1011`, which must not put those goods on the emptied desk
  // again.
  await page.reload()
  for (const tab of [device, second]) await expect(tab.top.getByLabel('挂起的单').getByRole('button')).toHaveText(['1', '2'])
  await scan(device, 1014)
  await expect(top.locator('[data-goods]')).toHaveCount(1)
})

test('after a cancelled question the next code is heard', async ({ device }) => {
  const { top, page } = device
  await device.open(`${DESK}?pid=1011`)
  for (const opener of ['清空', '挂起']) {
    await top.getByText(opener).click()
    await page.getByRole('button', { name: '取消' }).click()
    await expect(top.getByLabel('商品条码')).toBeFocused()
  }
})

test('a code whose keys falter on the way is read whole', async ({ device }) => {
  const { top, page } = device
  await device.open(DESK)
  await expect(top.getByLabel('商品条码')).toBeFocused()
  // The first three characters arrive in one piece and the rest key by key, yet they must be read
  // as the single code P001011.
  await page.keyboard.insertText('P00')
  await scanByHand(page, '1011')
  await expect(quantityOf(device, 1011)).toHaveValue('1')
  await expect(top.getByLabel('商品条码')).toHaveValue('')
})
