/*
 * Checks the pages of recommended columns: marking one as a favourite, and buying from one so that
 * the purchase is credited to it. The purchase tests read the recorded calls to see that
 * `productsource` names the column, whether goods are bought in the sheet or directly in their
 * row.
 */
import { button } from '../confirm/steps'
import { expect, test } from '../support/device'

test('a favourite is marked at once, and removed after a question', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'buyer')
  await device.open('/pages/mall/reccolumn?keyword=REC7')
  const mark = button(device, '收藏')
  await expect(top.getByText('暂无收藏专区')).toBeVisible()
  await mark.tap()
  await expect(mark).toHaveAttribute('aria-pressed', 'true')
  // The reload shows that the mark was stored and not merely drawn.
  await page.reload()
  await button(device, '移除').tap()
  await expect(page.getByText('确定移除阿雯的婚礼花材吗?')).toBeVisible()
  // The match must be exact, because the question itself also begins with 确定.
  await page.getByText('确定', { exact: true }).click()
  await expect(top.getByText('暂无收藏专区')).toBeVisible()
  await expect(mark).toHaveAttribute('aria-pressed', 'false')
})

test('a column that could not be asked for again stays the source of what is bought', async ({ device }) => {
  const { top } = device
  await device.steer('signIn', 'buyer')
  await device.open('/pages/mall/reccolumndetails?recid=7')
  await button(device, '百合').waitFor()
  // From here on the column's details come back empty. This is set after the first load, so the
  // page has to go on with what it already knows.
  await device.steer('bend', { api: 'mall/getRecColumnInfo', body: '' })
  await button(device, '百合').tap()
  // Once the other flowers are gone, the list shows the chosen category, and the buttons counted
  // below belong to it.
  await expect(top.getByText('卡罗拉')).toHaveCount(0)
  await expect
    .poll(async () => (await device.calls('mall/getRecColumnProducts')).at(-1)?.request)
    .toMatchObject({ recid: 7, recId: 7, cid: 4 })
  // goods with tier prices are bought in the sheet
  await top.getByRole('button', { name: /^采购/ }).nth(1).tap()
  await button(device, '确定').tap()
  await expect(top.getByRole('link', { name: '采购单' })).toHaveText('1')
  // The source must still name column 7 although its details could not be fetched a second time.
  await expect.poll(async () => (await device.calls('user/addShopCart'))[0]?.request.productsource).toBe('reccolumn:7')
  await top.getByRole('tab', { name: '介绍' }).tap()
  await expect(top.getByText('导购编号：000007')).toBeVisible()
  await expect(top.getByText('我们的规矩是"不新鲜不发货"')).toBeVisible()
  await expect(top.getByRole('tab', { name: '每日行情' })).toHaveCount(0)
})

test("a trader's daily quotes lead into the feed", async ({ device }) => {
  const { top, page } = device
  await device.open('/pages/mall/reccolumndetails?recid=5')
  await top.getByRole('tab', { name: '每日行情' }).tap()
  // Quotes are for reading, so the link to the purchase list is absent on this tab.
  await expect(top.getByRole('link', { name: '采购单' })).toHaveCount(0)
  await top.locator('[role="link"]').first().tap()
  await expect(page).toHaveURL(/social\/index\?id=\d+/)
})

test('goods that are bought in their row count for the trader, and on the floating button', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open('/pages/mall/reccolumndetails?recid=7')
  await button(device, '百合').tap()
  // Waiting for the filtered list matters here: before it, the first button would belong to other
  // goods.
  await expect(device.top.getByText('卡罗拉')).toHaveCount(0)
  await device.top.getByRole('button', { name: /^采购/ }).first().tap()
  // No sheet is confirmed in between; the tap in the row is enough to buy, and the column is
  // credited all the same.
  await expect.poll(async () => (await device.calls('user/addShopCart'))[0]?.request.productsource).toBe('reccolumn:7')
  await expect(device.top.getByRole('link', { name: '采购单' })).toHaveText('1')
})
