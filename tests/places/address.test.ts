/*
 * Drives the address pages in a browser: adding with validation, editing, picking a region on the
 * wheels, swiping a row open, and choosing an address for the home page. Each test signs in as the
 * buyer before it opens a page, acts through `top` or `page`, and then compares what is shown with
 * the requests read back from `device.calls`. Rows are found by a text inside them, and their
 * hidden buttons are brought out by a simulated swipe.
 */
import type { Locator } from '@playwright/test'
import { expect, test } from '../support/device'

/**
 * The locator is evaluated again at each use, so a stored row is still found after the list has
 * been reordered, as long as its text stays.
 */
const rowOf = (top: Locator, text: string) => top.locator('.van-swipe-cell', { hasText: text })

/**
 * Starts at x 300 and ends at 300 − distance with y fixed at 200, so the gesture is purely
 * horizontal: a distance of 40 ends at x 260.
 */
async function swipeLeft(row: Locator, distance: number): Promise<void> {
  const at = (clientX: number) => {
    const touches = [{ identifier: 0, clientX, clientY: 200 }]
    // The same point fills all three touch lists, so a handler finds the position whichever list
    // it reads, also on touchend.
    return { touches, changedTouches: touches, targetTouches: touches }
  }
  await row.dispatchEvent('touchstart', at(300))
  await row.dispatchEvent('touchmove', at(300 - distance))
  await row.dispatchEvent('touchend', at(300 - distance))
}

test('a new address needs no map, outlives a failed save, and stands in the list', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open('/pages/me/address/list')
  const { top, page } = device
  await top.getByRole('button', { name: '新增地址' }).click()

  const submit = top.getByRole('button', { name: '提交' })
  // Each submit gets one field further: receiver first, then city, then detailed address. The
  // alert must name the first field that is still lacking.
  await submit.click()
  await expect(page.getByText('必须输入收货人和联系电话')).toBeVisible()
  await expect(top.getByRole('alert')).toHaveText('请填写收货人')
  await top.getByLabel('收货人').fill('小满')
  await top.getByLabel('联系电话').fill('13577120466')
  await submit.click()
  await expect(top.getByRole('alert')).toHaveText('必须选择城市')
  await top.getByRole('button', { name: '手动选择' }).click()
  // Confirming without turning the wheels takes the region they open on, which is sent below as
  // area_id 110101.
  await page.getByText('确定', { exact: true }).click()
  await expect(top.getByText('北京市 北京市 东城区')).toBeVisible()
  await submit.click()
  await expect(top.getByRole('alert')).toHaveText('必须输入详细地址')
  await top.getByLabel('详细地址').fill('东华门大街 5 号')

  // With `times: 1` only one save is refused. The filled fields must survive it, so that the same
  // form can be submitted again unchanged.
  await device.steer('bend', { api: 'user/saveAddress', reply: { code: 1, msg: '服务器忙' }, times: 1 })
  await submit.click()
  await expect(page.getByText('服务器忙')).toBeVisible()
  await expect(top.getByLabel('详细地址')).toHaveValue('东华门大街 5 号')
  await expect(top.getByLabel('收货人')).toHaveValue('小满')
  await submit.click()
  await expect(rowOf(top, '东华门大街')).toContainText('小满13577120466')
  // The last entry is the save that succeeded, since the refused one came before it.
  const { request } = (await device.calls('user/saveAddress')).at(-1)!
  expect(request).toMatchObject({ receiver: '小满', area_id: 110101, address_default: false, latitude: expect.any(Number) })
  // A new address has no id to send; an edited one sends its `aid`, as the next test checks.
  expect(request).not.toHaveProperty('aid')
})

test('a changed address keeps what the form does not show; another region has another position', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open('/pages/me/address/list')
  const { top, page } = device
  await top.getByLabel('编辑林春天的地址').click()
  // The switch has to start checked, because the click below only toggles it and the test needs it
  // to end up off.
  await expect(top.getByRole('switch')).toBeChecked()
  await top.getByLabel('联系电话').fill('13900000000')
  await top.getByRole('switch').click()
  await top.getByRole('button', { name: '提交' }).click()
  await expect(rowOf(top, '13900000000')).toBeVisible()
  await expect(top.getByText('默认', { exact: true })).toHaveCount(0)
  // Reads the log afresh on each call, so `first` and `moved` come from two different saves.
  const last = async () => (await device.calls('user/saveAddress')).at(-1)!.request
  const first = await last()
  // The form is never given a `user`, so finding it in the request shows that the save carries
  // along fields the form does not show.
  expect(first).toMatchObject({ aid: 1001, address_default: false, area_id: 530114, user: { id: 1 } })

  await top.getByLabel('编辑林春天的地址').click()
  await top.getByRole('button', { name: '手动选择' }).click()
  // A dispatched click skips Playwright's checks for visibility and position, which an entry on a
  // wheel need not pass.
  await page.getByRole('button', { name: '五华区' }).dispatchEvent('click')
  await page.getByText('确定', { exact: true }).click()
  await top.getByRole('button', { name: '提交' }).click()
  await expect(rowOf(top, '13900000000')).toContainText('五华区')
  // Read only after the row shows the new region, so the second save is already in the log.
  const moved = await last()
  expect(moved).toMatchObject({ area_id: 530102, latitude: expect.any(Number) })
  // The region went from 530114 to 530102; a latitude kept from the old region would equal the
  // first one.
  expect(moved.latitude).not.toBe(first.latitude)
})

test('the wheels open on the region of an address whose id they do not hold, and left there they move nothing', async ({ device }) => {
  // Shared by the faked reply and the final expectation, so the saved position has to be exactly
  // the loaded one.
  const place = { address: '花卉市场 3 号', latitude: 24.9, longitude: 102.78 }
  const data = { receiver: '小满', telphone: '13577120466', area: { id: 530114005 }, areanames: '云南省 昆明市 呈贡区 斗南街道', ...place }
  await device.steer('signIn', 'buyer')
  await device.steer('bend', { api: 'user/getAddress', reply: { code: 0, data } })
  await device.open('/pages/me/address/edit?id=1001')
  await device.top.getByRole('button', { name: '手动选择' }).click()
  // The id 530114005 is not on the wheels, but the first three names in `areanames` are. The
  // fourth, 斗南街道, has no wheel.
  await expect(device.page.locator('.van-picker-column__item--selected')).toHaveText(['云南省', '昆明市', '呈贡区'])
  await device.page.getByText('确定', { exact: true }).click()
  await device.top.getByRole('button', { name: '提交' }).click()
  // Matching against an array also fixes its length: exactly one save, with the finer id 530114005
  // and not the 530114 of the wheels.
  await expect.poll(() => device.calls('user/saveAddress')).toMatchObject([{ request: { area_id: 530114005, ...place } }])
})

test('a swipe shows what can be done with an address', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open('/pages/me/address/list')
  const { top } = device
  const row = rowOf(top, '翠湖店')
  const remove = row.getByRole('button', { name: '删除' })
  // A pull of 30 is too short to open the row, while 40 opens it.
  await swipeLeft(row, 30)
  await expect(remove).not.toBeInViewport()
  await swipeLeft(row, 40)
  await row.getByRole('button', { name: '设为默认' }).click()
  // The new default moves to the top of the list, and `row` still finds it there by its text.
  await expect(top.locator('.van-swipe-cell').first()).toContainText('翠湖店')

  await swipeLeft(row, 40)
  await remove.click()
  await expect(row).toHaveCount(0)
})

test('an address chosen for the home page sets where the user buys; going back changes nothing', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open('/pages/home/home')
  const { top, page } = device
  await top.getByLabel('选择收货地址').click()
  await expect(top.getByRole('radio')).toHaveCount(5)
  // Leaves without choosing. The single entry expected at the end proves that this sent nothing.
  await page.goBack()
  await top.getByLabel('选择收货地址').click()
  await top.getByPlaceholder('搜索地址').fill('没有这里')
  await top.getByPlaceholder('搜索地址').press('Enter')
  await expect(top.getByText('-----暂无结果-----')).toBeVisible()
  // The first search was sent with Enter and this one goes through the button, so both ways are
  // covered.
  await top.getByPlaceholder('搜索地址').fill('外滩')
  await top.getByRole('button', { name: '搜索' }).last().click()
  await expect(top.getByRole('radio')).toHaveCount(1)
  await top.getByRole('radio').click()
  await expect
    .poll(async () => (await device.calls('main/setUserArea')).map(({ request }) => request))
    .toMatchObject([{ aid: 310101, addressId: 1005 }])
})
