/*
 * Drives the store page and the purchase list as a buyer or supplier and checks both what is shown
 * and what was asked of the server. Steps that lead to a request are polled through lastOf,
 * because the request goes out some time after the tap. Sign-in is steered before the address is
 * opened, so the page loads for that account. The address itself decides whether a page is in
 * picking mode, through selectType=select.
 */
import { expect, test, type Device } from '../support/device'

/**
 * Gives undefined when the api has not been called yet, which a poll then simply tries again.
 */
const lastOf = async (device: Device, api: string) => (await device.calls(api)).at(-1)?.request

test('a store is narrowed, followed and read; a broken filter in its link is ignored', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'buyer')
  // The attr value decodes to {broken, which is no JSON, so the products must be asked for without
  // any attr.
  await device.open('/pages/mall/supplier?id=11&attr=%7Bbroken&showcoupon=1')
  await expect(page.getByText('阳光玫瑰园-店铺优惠券')).toBeVisible()
  await page.keyboard.press('Escape')
  expect(await lastOf(device, 'mall/getSupplierProducts')).not.toHaveProperty('attr')

  await top.getByLabel('分类').getByText('玫瑰').click()
  await top.getByRole('button', { name: '销量', exact: true }).click()
  await top.getByRole('button', { name: '筛选' }).click()
  await page.getByRole('button', { name: 'A', exact: true }).click()
  await page.getByRole('button', { name: '确定' }).click()
  // One request has to carry all the choices together: the class, the order by sales and the level
  // A picked in the filter.
  await expect
    .poll(() => lastOf(device, 'mall/getSupplierProducts'))
    .toMatchObject({ supid: 11, cid: 1, orderby: '-totalsales', q__attribute__level__in: '1', size: 7 })

  await top.getByLabel('关注').click()
  await expect(top.getByLabel('关注')).toHaveAttribute('aria-pressed', 'true')
  // Comments are not loaded with the store; the first request for them comes with their tab.
  expect(await device.calls('mall/getSuppliercomments')).toEqual([])
  await top.getByRole('tab', { name: '口碑' }).click()
  // The same label is tapped twice: the first tap sends type 2, the second takes the choice back
  // and sends -1.
  for (const type of [2, -1]) {
    await top.getByText(/^差评/).click()
    await expect.poll(() => lastOf(device, 'mall/getSuppliercomments')).toMatchObject({ type })
  }
  await top.getByRole('tab', { name: '商家信息' }).click()
  await expect(top.getByText('S1011')).toBeVisible()

  // A drag from 100 to 220 moves 120 pixels to the right, which leads from 商家信息 back to the tab
  // before it, 口碑.
  const finger = (clientX: number) => ({ touches: [{ identifier: 1, clientX, clientY: 400 }] })
  await top.getByText('S1011').dispatchEvent('touchstart', finger(100))
  await top.getByText('S1011').dispatchEvent('touchmove', finger(220))
  await top.getByText('S1011').dispatchEvent('touchend')
  await expect(top.getByRole('tab', { selected: true })).toHaveText('口碑')
})

test('a tick belongs to the product, also in a list that was loaded again', async ({ device }) => {
  const { top } = device
  await device.open('/pages/mall/supplier?id=11&selectType=select')
  const tick = top.getByRole('checkbox').first()
  await tick.click()
  await top.getByLabel('分类').getByText('玫瑰').click()
  await expect.poll(() => lastOf(device, 'mall/getSupplierProducts')).toMatchObject({ cid: 1 })
  // The end of the list is awaited so that the tick is looked for in the newly loaded products and
  // not in the old ones.
  await expect(top.getByText('没有更多了')).toBeVisible()
  await expect(tick).toBeChecked()
  await expect(top.getByText('已选1个商品')).toBeVisible()
  await tick.click()
  await expect(top.getByText(/^已选/)).toHaveCount(0)
})

test('the picker keeps a choice within its tab, and the underline stays under tabs that overflow', async ({ device }) => {
  const { top } = device
  await device.steer('signIn', 'supplier')
  await device.open('/pages/mall/purchaseList?selectType=select')
  // The name pattern leaves out checkboxes that do not start with 选择.
  await top.getByRole('checkbox', { name: /^选择/ }).first().click()
  await top.getByLabel('分类').getByText('百合').click()
  await expect(top.locator('[data-goods] h2').first()).toHaveText('西伯利亚')
  await expect(top.getByText('已选1个品种')).toBeVisible()

  const tab = top.getByRole('tab', { name: '我的资材' })
  await tab.click()
  // Changing the class above kept the count at 1, while changing the tab clears it.
  await expect(top.getByText(/^已选/)).toHaveCount(0)
  await expect.poll(() => lastOf(device, 'shop/getMallShop')).toMatchObject({ q__shopclassify_id: '', q__shopseller_id: 1 })
  const offBy = async () => {
    const [above, line] = await Promise.all([tab.boundingBox(), top.getByRole('tablist').locator('.line').boundingBox()])
    return Math.abs(above!.x - line!.x) + Math.abs(above!.width - line!.width)
  }
  await expect.poll(offBy).toBeLessThan(2)
})
