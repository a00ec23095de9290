/*
 * Follows the points shop from search to redemption, then its parcels and its delivery address.
 * The tests act through the shared `button` helper and check the messages shown, the points left
 * and the requests logged. Faked replies supply an order without an address and a parcel query
 * that fails, while the other steps run against the ordinary answers.
 */
import { button } from '../confirm/steps'
import { idle } from '../support/answers'
import { expect, test } from '../support/device'
import { pull } from '../support/taps'

test('search, "affordable" and order go out together; a redemption takes points and is recorded', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'buyer')
  await device.open('/pages/me/score/index')
  await expect(top.getByText('1260')).toBeVisible()
  await top.getByPlaceholder('搜索商品').fill('券')
  await page.keyboard.press('Enter')
  await button(device, '我能换').tap()
  await button(device, '积分值').tap()
  // The newest request must hold all three conditions at once; the price limit of 1260 is the
  // balance shown above.
  await expect
    .poll(async () => (await device.calls('score/getProductList')).at(-1)!.request)
    .toMatchObject({ q__name__icontains: '券', q__scoreprice__lte: 1260, orderby: 'scoreprice' })
  await top.getByText('10元鲜花通用券').tap()
  await button(device, '立即兑换').tap()

  await top.getByLabel('数量').fill('0')
  await button(device, '提交订单').tap()
  await expect(page.getByText('请输入兑换数量')).toBeVisible()
  await top.getByLabel('数量').fill('9')
  await button(device, '提交订单').tap()
  await expect(page.getByText('已经达到了最大购买量')).toBeVisible()
  // A quantity above the limit is put back to the limit, here from 9 to 5, and nothing is paid.
  await expect(top.getByLabel('数量')).toHaveValue('5')
  expect(await device.calls('pay/payRequest')).toEqual([])

  // A leading zero is dropped, so 02 counts as 2: 2 × 200 = 400 points, which leaves 1260 − 400 =
  // 860.
  await top.getByLabel('数量').fill('02')
  await expect(top.getByText('-400积分（抵用20元）')).toBeVisible()
  await button(device, '提交订单').tap()
  await expect(top.getByRole('tab', { name: '已完成' })).toHaveAttribute('aria-selected', 'true')
  await expect(top.getByText('200积分*2')).toBeVisible()
  expect(await device.api('score/getScoremallIndexData')).toEqual({ score: 860 })
})

test('goods that ship need an address, and too few points are no success', async ({ device }) => {
  await device.steer('signIn', 'florist')
  // The faked order has no `useraddress`. It is used up by the first page, so pid=7 gets the
  // ordinary reply.
  await device.steer('bend', {
    api: 'score/getOrderDetail',
    reply: { code: 0, data: { id: 3, name: '保鲜剂', scoreprice: 350 } },
    times: 1,
  })
  await device.open('/pages/me/score/confirmorder?pid=3')
  await button(device, '提交订单').tap()
  await expect(device.page.getByText('请先添加收货地址')).toBeVisible()
  await device.open('/pages/me/score/confirmorder?pid=7')
  await expect(device.top.getByText('30元鲜花通用券')).toBeVisible()
  await button(device, '提交订单').tap()
  await expect(device.page.getByText('积分不足')).toBeVisible()
  // A trial tap only waits until the button could be tapped again. The title is checked after
  // that, when a wrong redirect would have had time to show.
  await button(device, '提交订单').tap({ trial: true })
  await expect(device.title).toHaveText('确认订单')
})

test('where a parcel has been is asked again after a failure, and outlasts the next one', async ({ device }) => {
  const { top, page } = device
  const shown = top.getByText('斗南营业点已揽收')
  await device.steer('signIn', 'buyer')
  // One empty body makes the first parcel query fail, and the retry gets a real answer.
  await device.steer('bend', { api: 'user/getLogisticsData', body: '', times: 1 })
  await device.open('/pages/me/score/record')
  await button(device, '查看物流').tap()
  await button(device, '加载失败，重新加载').tap()
  await expect(shown).toBeVisible()
  for (const again of ['隐藏物流', '查看物流']) await button(device, again).tap()
  await expect(shown).toBeVisible()
  // The failed query and its retry make two; hiding and showing the parcel again asks nothing new.
  await expect.poll(() => device.calls('user/getLogisticsData')).toHaveLength(2)

  await page.route('**/user/getLogisticsData', (route) => route.abort())
  // The wait for the failure is set up before the pull, so the event cannot slip by.
  await Promise.all([page.waitForEvent('requestfailed'), pull(device, { loads: 'score/getOrderList' })])
  await idle(device)
  // Looked at only after the request has failed, so this is the text that outlasted the failure.
  await expect(shown).toBeVisible()
})

test('an address that is edited or deleted in the book does not stay on the order as it was', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'buyer')
  await device.open('/pages/me/score/confirmorder?pid=2')
  // Keeps the address the order started with, to compare with the one paid for after the deletion.
  const { useraddress } = await device.api('score/getOrderDetail', { pid: 2 })
  await top.getByText('林春天').tap()
  await top.getByLabel('编辑林春天的地址').tap()
  await top.getByLabel('收货人').fill('林夏天')
  await button(device, '提交').tap()
  await expect(device.title).toHaveText('选择收货地址')
  await page.goBack()
  await expect(device.title).toHaveText('确认订单')
  await top.getByText('林夏天').tap()

  const row = top.locator('.van-swipe-cell', { hasText: '林夏天' })
  // The delete button sits behind an unswiped row, so the click is dispatched to it directly.
  await row.getByText('删除').dispatchEvent('click')
  await expect(row).toHaveCount(0)
  await page.goBack()
  await expect(device.title).toHaveText('确认订单')
  await expect(top.getByText('林夏天')).toBeHidden()
  await button(device, '提交订单').tap()
  await button(device, '余额支付').tap()
  await expect(page).toHaveURL(/score\/record/)
  // `datajson` is JSON text inside the request and needs parsing of its own. The deleted address
  // must not be the one ordered with.
  expect(JSON.parse((await device.calls('pay/payRequest'))[0]!.request.datajson).address_id).not.toBe(useraddress.id)
})
