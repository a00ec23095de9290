/*
 * Tests the news list: searching, filtering by kind, loading further pages by scrolling, and
 * recovering from a failed load. The calls the server received show which filter a further page
 * was asked with.
 */
import { expect, test } from '../support/device'

test('the news list loads on by scrolling, keeps its filter, and opens an article', async ({ device }) => {
  await device.open('/pages/news/list')
  const { top, page } = device
  await expect(top.getByText('斗南今日到货').first()).toBeVisible()

  await top.getByPlaceholder('输入关键字搜索').fill('玫瑰')
  await top.getByPlaceholder('输入关键字搜索').press('Enter')
  await expect(top.getByText('斗南今日到货')).toHaveCount(0)
  // The search word stays in force when the kind changes, so both together find nothing. Clearing
  // the word alone brings the notices back.
  await top.getByText('平台公告').click()
  await expect(top.getByText('没有数据!')).toBeVisible()
  await top.getByLabel('清空').click()
  await expect(top.getByText('售后规则更新').first()).toBeVisible()

  await top.getByText('新闻资讯').click()
  await expect(top.getByText('斗南今日到货').first()).toBeVisible()
  // Typed without Enter, so it is no filter yet; the request for page 2 must still carry an empty
  // title.
  await top.getByPlaceholder('输入关键字搜索').fill('typed, not searched')
  // The wheel acts where the mouse is, so it is put over the list first. Forty turns of 900 pixels
  // go far past the end, yet page 2 may be asked for only once.
  await page.mouse.move(200, 500)
  for (let i = 0; i < 40; i++) await page.mouse.wheel(0, 900)
  await expect.poll(async () => (await device.calls('main/getNewsList')).filter(({ request }) => request.page === 2)).toHaveLength(1)
  const further = (await device.calls('main/getNewsList')).find(({ request }) => request.page === 2)!
  expect(further.request).toMatchObject({ q__tag: 'news', q__title__icontains: '', size: 30 })

  await top.getByText('冷链车次调整').first().click()
  await expect(page).toHaveURL(/#\/pages\/news\/detail\?id=\d+&tag=news$/)
})

test('a failed list says so and can be loaded again', async ({ device }) => {
  await device.steer('bend', { api: 'main/getNewsList', status: 502, times: 1 })
  await device.open('/pages/news/list')
  await expect(device.page.getByText('请求失败502')).toBeVisible()
  await device.top.getByText('重新加载').click()
  await expect(device.top.getByText('斗南今日到货').first()).toBeVisible()
})
