/*
 * Browser tests of the wholesale zone and of the shopping list that it fills. Each test begins
 * with openZone, then works on product cards found by goods id and checks the page, the list or
 * the request last sent. The device records API calls, and steer('bend') delays or replaces their
 * answers, which is how slow and refused replies are played through.
 */
import { expect, test, type Device } from '../support/device'

const ZONE = '/pages/mall/wholesale'
const card = ({ top }: Device, id: number) => top.locator(`[data-goods="${id}"]`)
/**
 * Gives undefined as long as the api has no recorded call, so an expect.poll around it simply
 * tries again until the request is there.
 */
const last = async (device: Device, api: string) => (await device.calls(api)).at(-1)?.request

async function openZone(device: Device): Promise<void> {
  await device.steer('signIn', 'buyer')
  await device.open(ZONE)
  // The last test counts on this click when it expects no 温馨提示 after a reload.
  await device.page.getByRole('button', { name: '关闭' }).click()
}

test('what is stepped and picked stands on the list of the station, also when that is opened at once', async ({ device }) => {
  const { top, page } = device
  await openZone(device)
  await card(device, 1011).getByLabel('增加').click()
  await page.getByRole('button', { name: /^满10扎/ }).click()
  await expect(page.getByText('已优惠5.00元')).toBeVisible()
  await page.getByRole('button', { name: '加入购物车' }).click()
  await expect(top.getByLabel('页面导航')).toContainText('10')

  // The delayed answer lets the list be opened while the add may still be under way. It must count
  // that add all the same: 10 of 1011 and 1 of 1010 make 11扎 in 2品种.
  await device.steer('bend', { api: 'user/addShopCart', delay: 400 })
  await card(device, 1010).getByLabel('增加').click()
  await top.getByLabel('页面导航').getByText('采购单').click()
  await expect(top.getByText(/共2品种,11扎/)).toBeVisible()
  await expect(top.getByText(/^批次：/)).toHaveCount(2)
  await top.getByRole('button', { name: '结算' }).click()
  await expect(page).toHaveURL(/confirmcartpfm\?itemtype=collects&whid=1&cartids=/)
  await expect.poll(() => last(device, 'pfm/checkShopCarts')).toMatchObject({ zrid: 'collects', prids: '' })
})

test('a typed quantity is cut to the limit; a refused one goes back; none takes the row off', async ({ device }) => {
  await openZone(device)
  const product = card(device, 1012)
  const field = product.getByRole('textbox')
  await product.getByLabel('增加').click()
  await field.fill('999')
  await expect(device.top.getByLabel('页面导航')).toContainText('20')
  // With times: 1 only the next call is refused, so the 7 falls back to the accepted 20, while the
  // 0 typed later gets the usual answer.
  await device.steer('bend', { api: 'user/addShopCart', reply: { code: 1, msg: '系统繁忙' }, times: 1 })
  await field.fill('7')
  await expect(field).toHaveValue('20')
  await field.fill('0')
  // A typed 0 travels as null, not as the number 0.
  await expect.poll(() => last(device, 'user/addShopCart')).toMatchObject({ quantity: null, itemtype: 'collects', autoadd: false })
})

test('a row shows what the list holds, whatever has been done there, and "+" adds one to it', async ({ device }) => {
  const { top, page } = device
  await openZone(device)
  // Locators look their element up at each use, so both still work after goBack and reload.
  const [product, other] = [card(device, 1010), card(device, 1012)]
  // Reads the quantities through the API instead of the page, flattened over all groups: [4, 5] is
  // 4 of 1010 and 5 of 1012, whose first step already gives 5.
  const held = async () => {
    const { cartgroups } = await device.api('pfm/getShopcart')
    return cartgroups.flatMap(({ items }: { items: { quantity: number }[] }) => items.map(({ quantity }) => quantity))
  }
  await product.getByLabel('增加').click()
  await product.getByRole('textbox').fill('4')
  await other.getByLabel('增加').click()
  await expect.poll(held).toEqual([4, 5])
  await top.getByLabel('页面导航').getByText('采购单').click()
  await top.getByLabel('增加').first().click()
  await expect.poll(held).toEqual([5, 5])
  // A dispatched click skips Playwright's checks that the element is visible and uncovered. The
  // last 删除 belongs to 1012.
  await top.getByText('删除', { exact: true }).last().dispatchEvent('click')
  await expect(page.getByText('删除成功')).toBeVisible()
  await page.goBack()
  await expect(other.getByRole('textbox')).toHaveCount(0)
  await expect(product.getByRole('textbox')).toHaveValue('5')
  await product.getByLabel('增加').click()
  await expect.poll(held).toEqual([6])

  // After a reload the first "+" must start from the 6 in the list and give 7, not begin again at
  // 1.
  await page.reload()
  await product.getByLabel('增加').click()
  await expect.poll(held).toEqual([7])
  await expect(product.getByRole('textbox')).toHaveValue('7')
})

test('the later category fills the page; batches are compared; the tips stay closed for the day', async ({ device }) => {
  const { top, page } = device
  await openZone(device)
  await card(device, 1010).getByLabel(/比价/).click()
  const table = page.getByRole('dialog', { name: '同款比价' })
  await table.getByText('价格').click()
  await table.getByRole('button', { name: /￥/ }).first().click()
  await expect(top.locator('[data-goods]').first()).toHaveAttribute('data-goods', '1014')

  // Only the first category's call is slow, so its answer can come after the one for 推荐 and must
  // not replace it.
  await device.steer('bend', { api: 'pfm/getPProducts', delay: 600, times: 1 })
  await top.getByLabel('分类', { exact: true }).getByText('洋桔梗').click()
  await top.getByLabel('分类', { exact: true }).getByText('推荐').click()
  await top.getByRole('button', { name: '等级' }).click()
  await top.getByRole('button', { name: '其他' }).click()
  await expect
    .poll(() => last(device, 'pfm/getPFMProducts'))
    .toMatchObject({ cid: 'rec', pproductid: 'rec', ppbrand: false, attribute__level_id__in: ['6'] })
  await page.reload()
  // Wait for the card first: on a page that is still empty, the count of 0 below would pass at
  // once.
  await expect(card(device, 1010)).toBeVisible()
  await expect(page.getByText('温馨提示')).toHaveCount(0)
})
