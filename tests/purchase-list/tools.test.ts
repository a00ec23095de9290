/*
 * Walks through quick order and the list of favourites, from picking goods to an order. Demands
 * and quantities are entered on the page, saved by calls that are sometimes refused or slowed, and
 * then looked for in the cart or in the recorded requests. Later steps build on what earlier ones
 * in the same test left behind.
 */
import type { CartGroup, CartLine } from '../../src/types/purchase-list/cart'
import { expect, test } from '../support/device'

test('quick order: a demand is matched, kept and submitted with the quantity that was still waiting', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'buyer')
  await device.open('/pages/mall/fast')
  await top.getByText('搜索选择需要下单的鲜花').click()
  await top.getByRole('searchbox').fill('玫瑰')
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: '卡罗拉' }).click()
  await expect(top.getByRole('button', { name: '红色' })).toHaveAttribute('aria-pressed', 'true')
  const add = async (quantity: string) => {
    await top.getByPlaceholder('输入下单数量').fill(quantity)
    await top.getByText('+加入采购单').click()
  }
  await add('-3')
  await expect(page.getByText('请输入正确的采购数量')).toBeVisible()
  await add('99999')
  // Asking for 99999 brings up a question; agreeing to it must leave a quantity of two or three
  // digits, not the five that were typed.
  await page.getByRole('button', { name: '确定' }).click()
  const quantity = top.getByLabel('采购单').getByRole('textbox')
  await expect(quantity).toHaveValue(/^\d{2,3}$/)
  const all = await quantity.inputValue()

  await device.steer('bend', { api: 'mall/addPurchase', reply: { code: 1, msg: '系统繁忙' }, times: 1 })
  await quantity.fill('3')
  // The refused 3 must give way to the quantity that was in force before.
  await expect(quantity).toHaveValue(all)

  await device.steer('bend', { api: 'mall/addPurchase', delay: 400 })
  // A trial click checks that the button can be reached but does not press it, so this waits for
  // anything that lies over it.
  await top.getByText('清空').click({ trial: true })
  await quantity.fill('12')
  // Comes while the save of 12 is still held for 400 ms, so submitting must not carry off the
  // older quantity.
  await top.getByText('提交到购物车').click()
  await expect(top.getByLabel('卡罗拉数量')).toHaveValue('12')
})

test('a saved list is imported into the demand list, and saved again under another name', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'buyer')
  await device.open('/pages/mall/fast')
  await top.getByText('导入常购').click()
  await top.getByText('立即采购').click()
  await expect(top.getByLabel('采购单').locator('article')).toHaveCount(3)
  await top.getByText('保存为常购清单').click()
  await page.getByPlaceholder('常购清单名称').fill('情人节')
  await page.getByRole('button', { name: '保存', exact: true }).click()
  await top.getByText('导入常购').click()
  // With the old list deleted, the new name must be the only one left; the array below also fixes
  // the number of entries at one.
  await top.getByLabel('删除每周一常规补货').click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(top.locator('article')).toHaveText([/情人节\s*共3种花材60扎/])
})

test('favourites are blocked, ordered as typed, and removed', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'vip')
  for (const objid of [1010, 1012]) await device.api('user/addUserCollection', { model: 'product', objid })
  await device.open('/pages/mall/frequently')
  const row = top.locator('[data-goods="1010"]')
  await row.getByText('屏蔽').click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(row).toContainText('取消屏蔽')
  await row.getByRole('textbox').fill('6')
  // Six bundles at 4.80 kg put the weight of one at 0.8 kg. The blocked product still counts once
  // a number is typed.
  await expect(top.getByText('共1个品种，6扎，估重4.80kg')).toBeVisible()
  await top.getByText('添加到采购单').click()
  await top.getByText('立即下单').click()
  await expect(page).toHaveURL(/confirmcart\?cids=\d+&whid=\d/)
  // Checks the cart on the server as well, since the address proves only that some line was
  // ordered.
  const { cartgroups } = await device.api('mall/getShopcart', { whid: 3 })
  expect(cartgroups.flatMap(({ items }: CartGroup) => items).find(({ product }: CartLine) => product.id === 1010).quantity).toBe(6)
  await expect.poll(async () => (await device.calls('user/addShopCarts'))[0]?.request.itemsjson).toBe('[{"product_id":1010,"quantity":6}]')

  await page.goBack()
  await top.getByText('编辑').click()
  await row.getByRole('checkbox').click()
  await top.getByRole('button', { name: '删除' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  // Two favourites were added at the start and one is removed here, which leaves 1.
  await expect(top.getByText('共计：1')).toBeVisible()
})
