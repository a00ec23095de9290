/*
 * Opens a mini-program from the test page and looks into its iframe. The first test counts package
 * downloads over two openings and closes the program in two ways, by its own button and by going
 * back. The second serves bad packages in place of the real one.
 */
import { strToU8, zipSync } from 'fflate'
import { expect, test } from '../support/device'

test('a mini-program is installed once, runs with its own files, and cannot reach the app', async ({ device }) => {
  const { page, top } = device
  let downloads = 0
  page.on('request', (request) => void (request.url().endsWith('.zip') && downloads++))
  await device.open('/pages/utils/test')
  const open = () => top.getByRole('button', { name: '打开uni小程序' }).click()
  const program = page.frameLocator('iframe')
  await open()
  await expect(program.getByText('页面 /pages/home/home · 来自 vandr')).toBeVisible()
  await expect(program.getByText('1.0.0')).toHaveCSS('color', 'rgb(86, 93, 103)')
  await expect(page.getByRole('heading', { name: '测试小程序' })).toBeVisible()
  // The sandboxed frame has no access to storage, so the read itself must throw and the app's
  // token stays out of reach.
  await expect(program.locator('body').evaluate(() => localStorage.getItem('_token'))).rejects.toThrow(/sandboxed/)
  await program.getByRole('button').click()
  await expect(page.locator('iframe')).toHaveCount(0)
  await open()
  await expect(program.getByText('1.0.0')).toBeVisible()
  // The program has been shown twice by now, so the second run came from the installed copy.
  expect(downloads).toBe(1)
  await page.goBack()
  await expect(page.locator('iframe')).toHaveCount(0)
  await expect(page).toHaveURL(/utils\/test$/)
})

test('a broken package is not installed, and one of another kind is not run', async ({ device }) => {
  const { page, top } = device
  // The first body is no zip at all, the second a valid zip with an empty manifest. They are
  // served in this order, which the texts in the loop follow. The second is reached only if the
  // failed one was not kept as installed.
  const packages = [Buffer.from('no zip'), Buffer.from(zipSync({ 'manifest.json': strToU8('{}') }))]
  await page.route('**/packages/*', (route) => route.fulfill({ body: packages.shift() }))
  await device.open('/pages/utils/test')
  for (const text of ['安装失败!', '当前环境不支持！']) {
    await top.getByRole('button', { name: '打开uni小程序' }).click()
    await expect(page.getByText(text)).toBeVisible()
  }
})
