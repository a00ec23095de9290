/*
 * Tests the general search and the supplier search through what is shown and what is requested.
 * Replies are bent where a test needs odd titles or a late answer, and recorded requests show how
 * often and with which parameters the page asked.
 */
import { expect, test } from '../support/device'

const API = 'main/getSearchResult'

test('titles are marked as text, only the newest search fills the page, and the history keeps the words', async ({ device }) => {
  const { top, page } = device
  await device.open('/pages/other/search?whid=7')
  const field = top.getByRole('searchbox')
  const found = (title: string) => ({
    code: 0,
    data: { groups: [{ key: 'first', items: [{ title, path: '/pages/mall/index?keyword=a' }] }] },
  })
  // The first search gets this reply after 700 ms, the second gets the next one at once, so the
  // older answer arrives last.
  await device.steer('bend', { api: API, delay: 700, reply: found('旧的'), times: 1 })
  await device.steer('bend', { api: API, reply: found('<b>a.(</b> ax(') })
  // The wait is set up before the search starts, and is awaited before the checks, so that the old
  // answer has had its chance to overwrite the new one.
  const late = page.waitForResponse(async (response) => response.url().includes(API) && (await response.text()).includes('旧的'))
  await field.fill('  红   玫瑰 ')
  await field.press('Enter')
  await expect.poll(async () => (await device.calls(API)).length).toBe(1)
  await field.fill('a.(')
  await field.press('Enter')
  await late
  // The word is unusable as a regular expression, and a dot read as a wildcard would mark "ax("
  // too. One mark means that it was matched as plain text.
  await expect(top.locator('mark')).toHaveText(['a.('])
  await top.getByText('<b>a.(</b> ax(').click()
  // The result's own path has no whid; the page carries it over from the address it was opened
  // with.
  await expect(page).toHaveURL(/mall\/index\?keyword=a&whid=7/)

  await page.goBack()
  await top.getByLabel('清空').click()
  await expect(top.locator('section', { hasText: '搜索历史' }).locator('div > button')).toHaveText(['a.(', '红 玫瑰'])
})

test('a frequent product is dropped; words without a result say so once they were searched', async ({ device }) => {
  const { top } = device
  await device.steer('signIn', 'buyer')
  await device.open('/pages/other/search')
  // The id is kept because first() would find the next product once this one is gone.
  const id = await top.locator('[data-goods]').first().getAttribute('data-goods')
  await top.getByRole('button', { name: '删除' }).first().click()
  await expect(top.locator(`[data-goods="${id}"]`)).toHaveCount(0)
  await top.getByRole('searchbox').fill('仙人掌')
  await expect(top.getByText('抱歉,没有找到相关内容!')).toBeVisible()
  // The words were filled in without Enter, so typing alone starts the search, and it does so
  // once.
  await expect.poll(() => device.calls(API)).toHaveLength(1)
})

test('suppliers are narrowed to sub-stations; a new search begins without order and filter', async ({ device }) => {
  const { top, page } = device
  const last = async () => (await device.calls('mall/getSupplierSearch')).at(-1)!.request
  await device.open('/pages/other/searchdetail?keyword=玫瑰')
  await top.getByRole('button', { name: '口碑' }).click()
  await top.getByRole('button', { name: '筛选' }).click()
  for (const name of ['成都分站', '重庆分站', '确定']) await page.getByRole('button', { name, exact: true }).click()
  await expect.poll(last).toMatchObject({ orderby: 'goodcount', warehouseids: '2,3' })
  await top.getByRole('searchbox').press('Enter')
  // Polling waits for the new request, so the next line looks at that one and not at the filtered
  // request before it.
  await expect.poll(last).toMatchObject({ orderby: '' })
  expect(await last()).not.toHaveProperty('warehouseids')
})
