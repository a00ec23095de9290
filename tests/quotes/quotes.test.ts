/*
 * Follows a buyer of market data from the price list of one category to a single row's curve. The
 * clock is fixed first, so the date ranges in the requests can be written out. What the page asks
 * for is read from the recorded calls and polled, since a request follows its tap after a while.
 */
import { button } from '../confirm/steps'
import { expect, test } from '../support/device'

test('the centre sorts a category, and a row opens its curve over a week, then a month', async ({ device }) => {
  const { top } = device
  const last = async (api: string) => (await device.calls(api)).at(-1)?.request
  await device.setClock('2027-03-10T10:00+08:00')
  await device.open('/pages/mall/marketcenter?classifyid=4&orderby=tprice')
  await expect(button(device, '百合')).toBeVisible()
  await button(device, '最新均价').tap()
  await expect.poll(() => last('mall/getPProductMarkets')).toMatchObject({ q__pproduct__classify_id: 4, orderby: '-tprice', size: 15 })
  await top.getByText('木门').tap()
  const chart = top.getByRole('img', { name: '各等级每日均价' })
  // A week counts today: seven days that end on 03-10 begin on 03-04.
  await expect(chart).toContainText('03-04')
  await top.getByRole('radio', { name: '近一月' }).tap()
  // Thirty days back from 10 March cross the end of a 28-day February and land on 8 February.
  await expect
    .poll(() => last('main/getMarketOrderItem'))
    .toMatchObject({ pid: '402', date_start: '2027-02-08', date_end: '2027-03-10', days: 30 })
  // nine days are in view; the earlier ones are dragged in
  await expect(chart).toContainText('03-02')
  // a chart that is still drawing itself takes no drag
  await expect(async () => {
    const { x, y, width } = (await chart.boundingBox())!
    await device.page.mouse.move(x + 60, y + 60)
    await device.page.mouse.down()
    await device.page.mouse.move(x + width - 30, y + 60, { steps: 8 })
    await device.page.mouse.up()
    await expect(chart).toContainText(/02-2\d/, { timeout: 1000 })
  }).toPass()
})
