/*
 * Checks that a page acts only for itself: a late reply or a second tap must not touch what has
 * taken its place. The tests with late replies hold a call back, leave the page while it is
 * pending, let the reply through and then look for a question or sheet that should not be there.
 * Each test starts with a buyer signed in.
 */
import { answered } from '../support/answers'
import { expect, test, type Device } from '../support/device'
import { doubleTap } from '../support/taps'

/** Holds the replies to a call back until the result is called; that ends when one has been worked in. */
async function holdBack(device: Device, api: string): Promise<() => Promise<unknown>> {
  // The promise below runs its executor at once, so this placeholder is already replaced when the
  // function returns.
  let release = () => {}
  const held = new Promise<void>((resolve) => (release = resolve))
  // Requests that come after the release find the promise settled and pass straight on.
  await device.page.route(`**/${api}`, (route) => held.then(() => route.continue()))
  return () => answered(device, api, release)
}

test.beforeEach(({ device }) => device.steer('signIn', 'buyer'))

test('a locked buyer who leaves the supplies mall for "分类" is led on to the hall', async ({ device }) => {
  await device.steer('user', { lockwhid: { id: 2, name: '成都分站' } })
  await device.open('/pages/shop/list')
  await device.top.getByRole('navigation').getByText('分类').tap()
  await expect(device.page).toHaveURL(/pages\/mall\/index\?expand=true/)
})

test("the purchase list's question does not open over the hall", async ({ device }) => {
  const { page, top } = device
  await device.open('/pages/mall/index')
  await device.steer('bend', { api: 'mall/getShopcart', reply: { code: 1, query: '要清理失效商品吗？', value: {} } })
  const release = await holdBack(device, 'mall/getShopcart')
  // The request must have gone out before the step back; otherwise there would be no pending reply
  // to come in late.
  await Promise.all([page.waitForRequest('**/mall/getShopcart'), top.getByText('采购单', { exact: true }).last().tap()])
  await page.goBack()
  await expect(page).toHaveURL(/pages\/mall\/index/)
  await release()
  await top.getByRole('button', { name: '优品' }).click()
  await expect(page.getByText('要清理失效商品吗？')).toHaveCount(0)
})

test('the deposit list that is left while it loads opens no pay sheet over the home tab', async ({ device }) => {
  const { page, top } = device
  const release = await holdBack(device, 'user/getDepositOrder')
  const ojson = encodeURIComponent(JSON.stringify({ id: 1, finalprice: 100 }))
  await Promise.all([page.waitForRequest('**/user/getDepositOrder'), device.open(`/pages/me/deposit/list?ojson=${ojson}`)])
  // Dispatched directly, without the checks that Playwright makes before a real click, as the page
  // is still waiting for its data.
  await top.getByLabel('首页').dispatchEvent('click')
  await expect(page).toHaveURL(/pages\/home\/home/)
  await release()
  await top.getByRole('button', { name: '我的', exact: true }).tap()
  await expect(page).toHaveURL(/pages\/home\/me/)
  await expect(page.getByText('readypay')).toHaveCount(0)
})

test('a double tap deletes one row, not also the one that moves up', async ({ device }) => {
  // Three ranges give three rows. If the second tap also counted, one row would be left instead of
  // two.
  await device.steer('bend', {
    api: 'orig/getOriginPriceRule',
    reply: { code: 0, data: { name: '常用', rules_text: '0~5:1,5~9:2,9~20:3' } },
  })
  await device.open('/pages/supplier/origin/editrule?aid=1')
  const bins = device.top.getByLabel('删除')
  await expect(bins).toHaveCount(3)
  await doubleTap(device, bins.first(), () => expect(bins).toHaveCount(2))
  await expect(bins).toHaveCount(2)
})
