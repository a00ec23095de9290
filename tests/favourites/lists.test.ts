/*
 * Works on the lists of favourites, blocked products and the recommended column. The pages start
 * from the same samples as the every-page test, so counts such as 9 come from there. A test marks
 * rows, presses an action, and then compares the list on screen with the request the server
 * recorded. The last group lets the reload fail after an action that succeeded.
 */
import { agree, button, lastRequest, toast } from '../account/steps'
import { expect, test, type Device } from '../support/device'
import { prepareSample } from '../support/samples'
import { pull } from '../support/taps'
import { samples } from './pages'

/**
 * The address must equal that of a sample to the letter, otherwise nothing is found to prepare.
 */
async function open(device: Device, address: string): Promise<void> {
  await prepareSample(
    samples.find((sample) => sample.address === address)!,
    device,
  )
  await device.open(address)
}

test('favourites are removed by supplier, and nothing is sent without a selection', async ({ device }) => {
  await open(device, '/pages/me/collection')
  await button(device, '编辑').tap()
  await button(device, '取消收藏').tap()
  await toast(device, '请选择需要取消收藏的商品')
  const group = device.top.locator('section').first()
  // count() does not wait, so the group must be on screen before its boxes are counted.
  await expect(group.getByRole('checkbox').first()).toBeVisible()
  const marks = await group.getByRole('checkbox').count()
  await group.getByRole('checkbox').first().tap()
  await button(device, '取消收藏').tap()
  // The group's first box marks the whole supplier, the others one product each. With 4 boxes, 3
  // products go and 9 - 3 = 6 remain.
  await expect(device.top.getByText(`共收藏: ${9 - (marks - 1)}`)).toBeVisible()
  // Exactly one call shows that the press without a selection sent nothing and that the group went
  // in one request.
  await expect.poll(() => device.calls('user/delUserCollection')).toHaveLength(1)
})

test('a blocked product is let in again by its own button', async ({ device }) => {
  await open(device, '/pages/me/hidepproduct')
  await button(device, '取消屏蔽').first().tap()
  await expect(device.top.getByText('共屏蔽: 8')).toBeVisible()
  await expect.poll(async () => (await lastRequest(device, 'user/delHideSupplierPProduct'))?.pids).toEqual(expect.any(Number))
})

test('a column takes the numbers of the marked products only', async ({ device }) => {
  await open(device, '/pages/me/reccolumn')
  await button(device, '编辑').tap()
  await device.top.getByRole('checkbox').nth(1).tap()
  // This row is changed but not marked, so its 50 must be missing from the request.
  await device.top.getByLabel('排序').nth(0).fill('50')
  await device.top.getByLabel('排序').nth(1).fill('0')
  await button(device, '确认排序').tap()
  await agree(device)
  // 0 is a number like others here: it puts the second product first instead of counting as an
  // empty field.
  await expect(device.top.getByLabel('排序').first()).toHaveValue('0')
  await expect.poll(() => lastRequest(device, 'user/setReProduct')).toMatchObject({ action: 'ordering', reps: [{ id: 2, ordering: '0' }] })
})

test('who types goes on with the same product when one above it has left', async ({ device }) => {
  const list = 'user/getUserReccolumProduct'
  await open(device, '/pages/me/reccolumn')
  await button(device, '编辑').tap()
  const fields = device.top.getByLabel('排序')
  await fields.nth(1).fill('1')
  const [first] = (await device.api(list)).items
  // Deletes the first product behind the page's back, so the page learns of it only through the
  // pull.
  await device.api('user/setReProduct', { reps: [{ id: first.recid }], action: 'delete' })
  await pull(device, { loads: list })
  await expect(fields.first()).toHaveValue('1')
  // Types into whatever has the focus. 12 appears only if the focus moved up with the product from
  // the second row to the first.
  await device.page.keyboard.type('2')
  await expect(fields.first()).toHaveValue('12')
})

for (const { address, list, action, asks, text } of [
  { address: '/pages/me/collection', list: 'user/getUserCollectionproduct', action: '取消收藏', text: '删除成功' },
  { address: '/pages/me/hidepproduct', list: 'user/getHideSupplierPProduct', action: '取消屏蔽', text: '取消屏蔽成功' },
  { address: '/pages/me/reccolumn', list: 'user/getUserReccolumProduct', action: '删除商品', asks: true, text: '操作成功' },
])
  test(`"${text}" is told though the list cannot be loaded again`, async ({ device }) => {
    await open(device, address)
    await button(device, '编辑').tap()
    await device.top.getByRole('checkbox').nth(1).tap()
    // Set after the list has loaded, so it is the reload following the action that fails.
    await device.steer('bend', { api: list, status: 502 })
    // Blocked products have buttons of the same name in their rows, so the name alone may fit
    // several; the last is taken.
    await button(device, action).last().tap()
    if (asks) await agree(device)
    await toast(device, text)
  })
