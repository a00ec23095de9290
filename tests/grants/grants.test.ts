/*
 * Passes a right from one user to another by a link and checks how far it reaches. One phone makes
 * the grant, a second joins through the key in the link, and direct API calls then try what lies
 * outside it. Access is tried before joining, while the grant holds, and after it was deleted or
 * ran out. The last test covers a join that the server refuses once.
 */
import { expect, test, type Device } from '../support/device'

const button = ({ top }: Device, name: string) => top.getByRole('button', { name, exact: true })
/**
 * Looks in the whole page, not just the top one, and takes the last match where several dialogs
 * have such a button.
 */
const confirm = ({ page }: Device) => page.getByRole('button', { name: '确定', exact: true }).last().tap()

test('a grant made on one phone opens that page on another, and nothing else, until it is deleted', async ({ device: agent, another }) => {
  // Triples the time limit, as two phones go through a long course here.
  test.slow()
  await agent.steer('signIn', 'zone')
  await agent.open('/pages/me/order/delivery')
  // Narrows the list to one order, which the question below confirms by its count.
  await agent.top.getByPlaceholder('搜索货位号').fill('Z9')
  await button(agent, '更多').tap()
  await button(agent, '春熙路自提点').tap()
  await button(agent, '授权配送').tap()
  await expect(agent.page.getByText('确定要授权1个订单吗？')).toBeVisible()
  await confirm(agent)
  const code = await agent.top.getByAltText('授权二维码').getAttribute('src')
  // The image's address carries the link in its text parameter, so the link can be read without
  // scanning the code.
  const link = new URL(new URL(code!).searchParams.get('text')!)
  await expect(agent.top.getByText('邀请授权')).toBeHidden()

  const driver = await another('florist')
  // Refused before joining, so the access that follows must come from the grant.
  await expect(driver.api('pickup/getBigOrdersDelivery', { date: '' })).rejects.toThrow('没有配送权限')
  await driver.open(link.pathname + link.search)
  await expect(driver.top.getByText('授权人:成都区域代理')).toBeVisible()
  await button(driver, '进入').tap()
  await expect(driver.top.getByRole('article')).toHaveText([/收件人：唐锦/])
  await button(driver, '明细').tap()
  await expect(driver.top.getByRole('row')).toHaveCount(5)
  await button(driver, '关闭').tap()

  // a return to the join page stays there
  await expect(driver.top.getByRole('table')).toBeHidden()
  await driver.page.goBack()
  // The calls are the first opening, the entry and the return; waiting for the third makes sure
  // that the page has asked again before its title is checked.
  await expect.poll(async () => (await driver.calls('user/readyTAuthJoin')).length).toBe(3)
  await button(driver, '进入').tap({ trial: true })
  await expect(driver.title).toHaveText('接受授权')

  // Takes the date from the request the agent's page sent, so the calls below concern the same day
  // as the grant.
  const { date } = (await agent.calls('user/readyTAuthShare'))[0]!.request.data
  const others = (await agent.api('pickup/getBigOrdersDelivery', { date, pickupsites: [4] })).items
  await expect(driver.api('pickup/getBigOrderDetail', { boid: others[0].id })).rejects.toThrow('订单不存在')
  await expect(driver.api('pickup/getBigOrder', {})).rejects.toThrow('不是拼单点负责人')
  // Whoever received a grant cannot pass it on.
  await expect(driver.api('user/readyTAuthShare', { target: 'deliveryorder', data: { date } })).rejects.toThrow('不能授权')

  await button(agent, '关闭').tap()
  await expect(agent.top.getByRole('article')).toHaveText([/半夏花坊.*生效中/])
  await button(agent, '删除').tap()
  await confirm(agent)
  await expect(agent.top.getByRole('article')).toHaveCount(0)
  await expect(driver.api('pickup/getBigOrdersDelivery', { date })).rejects.toThrow('没有配送权限')
  // Deleting ends both the access and the link: the old key cannot be used to join again.
  await expect(driver.api('user/readyTAuthJoin', { key: link.searchParams.get('key'), join: true })).rejects.toThrow('已失效')
})

test('the scan check of one order is granted for a day', async ({ device, another }) => {
  await device.steer('signIn', 'buyer')
  const [granted, other] = (await device.api('user/getTAuthTargets')).items
  const { share } = await device.api('user/readyTAuthShare', granted)
  const helper = await another('florist')
  const { path, expire } = await helper.api('user/readyTAuthJoin', { key: share.path.split('key=')[1], join: true })
  expect(path).toBe(`/pages/me/order/scan?boid=${granted.data.boid}`)
  await helper.api('user/getOrderScan', granted.data)
  // An order outside the grant is answered as if it did not exist.
  await expect(helper.api('user/getOrderScan', other.data)).rejects.toThrow('订单不存在')
  // expire is in seconds and the clock in milliseconds; the extra 1000 puts the time one second
  // past the end.
  await helper.steer('clock', expire * 1000 + 1000)
  await expect(helper.api('user/getOrderScan', granted.data)).rejects.toThrow('订单不存在')
})

test('an offer outlives a refused entry', async ({ device, another }) => {
  const buyer = await another('buyer')
  const { share } = await buyer.api('user/readyTAuthShare', (await buyer.api('user/getTAuthTargets')).items[0])
  await device.steer('signIn', 'florist')
  await device.open(share.path)
  await expect(button(device, '进入')).toBeVisible()
  // Set only after the page is open, because opening it makes the same call and would use up the
  // single refusal.
  await device.steer('bend', { api: 'user/readyTAuthJoin', reply: { code: 1, msg: '系统繁忙' }, times: 1 })
  await button(device, '进入').tap()
  await expect(device.page.getByText('系统繁忙')).toBeVisible()
  await button(device, '进入').tap()
  await expect(device.title).toHaveText('扫码核单')
})
