/*
 * Drives the launcher and the page for trying out services through the device fixture, reading
 * localStorage to see what the app keeps.
 */
import { expect, test } from '../support/device'

test('the launcher opens the page that a link asked to return to, once', async ({ device }) => {
  await device.open(`/pages/home/index?_back=${encodeURIComponent('/pages/news/list?tag=notice')}`)
  await expect(device.top.getByText('平台公告')).toBeVisible()
  await device.page.goBack()
  await expect(device.top.getByText('代言商品详情页')).toBeVisible()
  await device.page.reload()
  await expect(device.top.getByText('代言商品详情页')).toBeVisible()
  // The stored target is gone by now, so neither going back nor the reload could lead to the news
  // page again.
  expect(await device.page.evaluate(() => localStorage.getItem('_back'))).toBeNull()
})

test('services can be tried one at a time, and components looked up', async ({ device }) => {
  await device.open('/pages/utils/test?act=4007')
  const { top, page } = device
  const result = top.getByLabel('结果')
  // The act of the address is already in the result, as JSON indented by one space.
  await expect(result).toHaveValue('{\n "act": "4007"\n}')
  await top.getByRole('button', { name: 'watch' }).click()
  await expect(page.getByText('T', { exact: true })).toBeVisible()
  await top.getByRole('button', { name: 'UUID' }).click()
  await expect(result).toHaveValue(/^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/)
  await top.getByRole('radio', { name: '体验版' }).click()
  // The choice is written after the click returns, hence the poll.
  await expect.poll(() => page.evaluate(() => localStorage.getItem('wxaver'))).toBe('2')
  await top.getByRole('button', { name: 'shapes' }).click()
  await expect(top.getByText('收货地址')).toBeVisible()
})
