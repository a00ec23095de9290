/*
 * Covers what a buyer does with an order after buying: taking the goods into the own shop and
 * writing a comment. Stock-in runs over two pages, a selection and a confirmation, and the tests
 * check that prices and ticks agree between them after success, refusal or a lost answer.
 * `pastOrder` supplies the order and is called after the sign-in.
 */
import type { Locator } from '@playwright/test'
import { loseReply } from '../support/answers'
import { expect, test, type Device } from '../support/device'
import { pastOrder } from './sample-orders'

test('bought goods go into the own shop with what was corrected last', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'hourshop')
  const { boid, itemid } = await pastOrder(device, 'claimed')
  await device.open(`/pages/me/order/ruku?bids=${boid}`)
  const line = top.getByRole('article').first()
  await line.getByRole('checkbox').tap()
  // Ticked but without a price, the line is held back with a message, and the selection page
  // stays.
  await top.getByRole('button', { name: '入库并上架' }).tap()
  await expect(page.getByText('入库价和入库数量未填')).toBeVisible()
  await line.getByLabel('入库价').fill('20')
  await top.getByRole('button', { name: '入库并上架' }).tap()
  await expect(device.title).toHaveText('商品入库确认页')
  // Corrected on the confirmation page. The request below must carry 21.5 and not the 20 typed
  // first.
  await line.getByLabel('入库价').fill('21.5')
  await top.getByRole('button', { name: '确认入库并上架' }).tap()
  await page.getByRole('button', { name: '确定', exact: true }).click()
  await expect(line.getByRole('button', { name: '入库完成' })).toBeVisible()
  await expect(top.getByText('已选：0')).toBeVisible()
  // The call is read from the server's record, and the price goes out as the text that was typed.
  await expect.poll(async () => (await device.calls('user/doBatchStockOrder'))[0]?.request.items).toMatchObject([{ itemid, price: '21.5' }])
})

test('a comment is made of phrases in their own order, and stands on the order that its number leads to', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'buyer')
  const { id, itemid, big } = await pastOrder(device, 'finished')
  await device.open(`/pages/me/order/comment?id=${id}&itemid=${itemid}`)
  // Tapped in the opposite order to the one expected at the end, 花头饱满,发货快, so the order of tapping
  // must not matter.
  for (const name of ['发货快', '花头饱满']) await top.getByRole('checkbox', { name }).tap()
  await top.getByRole('radio', { name: '4星' }).tap()
  await top.getByRole('button', { name: '评价', exact: true }).tap()
  await expect(page.getByText('评价成功')).toBeVisible()
  // Only the star rating of the product was touched; the service keeps 5 stars without a tap.
  await expect
    .poll(async () => (await device.calls('user/addOrderComment'))[0]?.request)
    .toMatchObject({ itemsids: [itemid], product_star: 4, service_star: 5 })
  await expect(page).not.toHaveURL(/comment/)
  await device.open(`/pages/me/order/aggregation?num=${big.orders[0].ordernum}`)
  await expect(top.getByText('花头饱满,发货快')).toBeVisible()
})

/** Opens the bundles of an order to be taken in, with the first ticked; answers its line. */
async function openStockIn(device: Device): Promise<Locator> {
  await device.steer('signIn', 'hourshop')
  const { boid } = await pastOrder(device, 'claimed')
  await device.open(`/pages/me/order/ruku?bids=${boid}`)
  const line = device.top.getByRole('article').first()
  await line.getByRole('checkbox').tap()
  await line.getByLabel('入库价').fill('20')
  // A locator is looked up anew at each use, so after the page changes the same `line` finds the
  // first article of the page then shown.
  return line
}

// `left` is how many lines stay ticked after the step back: 1 when the server refuses, 0 when the
// batch goes through. The delay of 1500 ms lets the step back come before the good answer.
for (const { what, bend, left } of [
  { what: 'is refused keeps the selection and its prices', bend: { reply: { code: 1, msg: '库存有误' } }, left: 1 },
  { what: 'goes through empties the selection', bend: { delay: 1500 }, left: 0 },
])
  test(`a step back from a batch that ${what}`, async ({ device }) => {
    const { top, page } = device
    const line = await openStockIn(device)
    await top.getByRole('button', { name: '入库并上架' }).tap()
    await expect(device.title).toHaveText('商品入库确认页')
    await expect(line.getByLabel('入库价')).toHaveValue('20')
    await device.steer('bend', { api: 'user/doBatchStockOrder', ...bend })
    await top.getByRole('button', { name: '确认入库并上架' }).tap()
    // Waiting begins before the click and ends once the request is out. Going back any earlier
    // could mean that nothing was sent.
    const sent = page.waitForRequest(/doBatchStockOrder/)
    await page.getByRole('button', { name: '确定', exact: true }).click()
    await sent
    await page.goBack()
    await expect(device.title).not.toHaveText('商品入库确认页')
    // The notice must be gone before the selection is judged.
    await expect(page.locator('.van-toast')).toBeHidden()
    await expect(top.getByText(`已选：${left}`)).toBeVisible()
    if (left) await expect(line.getByLabel('入库价')).toHaveValue('20')
    else await expect(line.getByRole('button', { name: '入库完成' })).toBeVisible()
  })

test('a part of the bundles whose stock-in had no answer does not go in again by a second tap, or by a step back', async ({ device }) => {
  const { top, page } = device
  const line = await openStockIn(device)
  // Only a part is taken in, so some of the bundles remain and a repeated request could be
  // accepted again.
  await line.getByLabel('入库数量').fill('3')
  await top.getByRole('button', { name: '入库并上架' }).tap()
  // Set up just before the confirmation, so that this one call stays without an answer.
  await loseReply(device, 'user/doBatchStockOrder')
  const stockIn = async () => {
    await top.getByRole('button', { name: '确认入库并上架' }).tap()
    await page.getByRole('button', { name: '确定', exact: true }).tap()
  }
  await stockIn()
  await expect(page.getByText('请求失败，请确保网络正常')).toBeVisible()
  await stockIn()
  // The second try meets a dialog that asks to check first; cancelling it must send nothing.
  await page.getByRole('dialog').filter({ hasText: '请先核对' }).getByRole('button', { name: '取消' }).tap()
  await page.goBack()
  // The selection is emptied although no answer came, because the goods may already be in. The
  // single recorded call proves that neither the second tap nor the step back sent them again.
  await expect(top.getByText('已选：0')).toBeVisible()
  expect(await device.calls('user/doBatchStockOrder')).toHaveLength(1)
})
