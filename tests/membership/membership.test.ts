/*
 * Follows membership from the purchase to what comes after it: lower prices, the inviter's reward,
 * levels, and rebates moved into the wallet. Tests sign in through `device.steer`, act on the
 * pages, and then compare what was sent with what the server reports through `device.api`. Where a
 * failure is needed, `steer('bend', ...)` is set up before the step that meets it.
 */
import { button, lastRequest, toast } from '../account/steps'
import { expect, test, type Device } from '../support/device'

/** What a row of the purchase list costs the user, and what VIP saves, or would save. */
async function bill(device: Device, cartids: string): Promise<{ cost: number; saving: number }> {
  const { sumprice, buyercomm, commdata } = await device.api('mall/getConfirmCart', { cartids })
  return { cost: sumprice + buyercomm, saving: commdata.cur.save }
}

test('VIP bought by invitation keeps the choices, lowers the prices and rewards the inviter', async ({ device, another }) => {
  await device.steer('signIn', 'buyer')
  const { item } = await device.api('user/addShopCart', { product_id: 1011, quantity: 5, itemtype: 'normal' })
  const { cost, saving } = await bill(device, String(item.id))
  // Without a saving the price comparison at the end would pass even if membership changed
  // nothing.
  expect(saving).toBeGreaterThan(0)
  await device.open('/pages/me/vip/buyvip?rebateuid=5002')
  await device.top.getByRole('radio', { name: /两年卡/ }).tap()
  await device.top.getByRole('switch').tap()
  // Leaves for the benefits and comes back. The price on the button below shows that the two-year
  // plan is still chosen.
  await button(device, '点击查看权益详情').tap()
  await expect(device.top.getByText('先行赔付')).toBeVisible()
  await button(device, '返回').tap()
  await expect.poll(() => device.calls('rbt/updateBrowse')).toHaveLength(2)
  await button(device, '￥658 立即开通').tap()
  await button(device, '余额支付').tap()
  await toast(device, '购买成功')

  const { datajson } = (await lastRequest(device, 'pay/payRequest'))!
  // `datajson` is a JSON string inside the request, so it is parsed first. The inviter's number is
  // still text, as it came from the address.
  expect(JSON.parse(datajson)).toMatchObject({ rebateuid: '5002', rawvipmoney: 658, invitecode: null, tag: { care: { key: true } } })
  await expect.poll(() => device.api('user/getUserInfo')).toMatchObject({ vipflag: 1, money: 2022.5 })
  // The new cost has to fall by just the saving promised before the purchase. It is compared as
  // close, because sums of decimals are rarely exact.
  expect((await bill(device, String(item.id))).cost).toBeCloseTo(cost - saving)
  // The reward belongs to the inviter, so it is read through a second device signed in as `vip`.
  const { mlog } = await (await another('vip')).api('rbt/getVipInviteSetting')
  expect(mlog[0]).toMatchObject({ money: 100, reason: '邀请春天里花艺开通VIP' })
})

test('the centre asks for the agreement, and turns to the level that was bought', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open('/pages/me/vip')
  await button(device, '立即开通').tap()
  // The first tap only asks for the agreement; the same button goes on to payment once the box is
  // ticked.
  await toast(device, '请阅读并同意vip会员服务性协议')
  await device.top.getByRole('checkbox').tap()
  await button(device, '立即开通').tap()
  await button(device, '余额支付').tap()
  await expect(button(device, 'V0')).toHaveAttribute('aria-current', 'true')
  await button(device, 'V1').tap()
  await expect(device.top.getByText('7项权益')).toBeVisible()
  // A ratio of 1 wants the whole text inside the viewport, not just an edge of it.
  await expect(device.top.getByText('下月等级为V2')).toBeInViewport({ ratio: 1 })
})

test('only an amount above 0 goes into the wallet; filters and months ask anew', async ({ device }) => {
  await device.steer('signIn', 'vip')
  await device.open('/pages/me/vip/record')
  await button(device, '转为余额').tap()
  // Confirmed with nothing filled in, which must be turned down like 0.
  await button(device, '确认').tap()
  await toast(device, '请输入大于0的金额')
  await device.top.getByPlaceholder('请输入需要转为余额的返利金额').fill('86.4')
  // Refuses one transfer only. The amount is not filled in again before the next tap, so it must
  // have outlived the refusal.
  await device.steer('bend', { api: 'user/transeRebateMoney', reply: { code: 1, msg: '系统繁忙' }, times: 1 })
  await button(device, '确认').tap()
  await toast(device, '系统繁忙')
  await button(device, '确认').tap()
  await expect(device.top.getByText('当前剩余￥100', { exact: true })).toBeVisible()
  await expect(device.top.getByText('-86.4', { exact: true })).toBeVisible()
  // Two calls are the refused one and the one that went through; the zero amount was stopped
  // before any call.
  await expect.poll(() => device.calls('user/transeRebateMoney')).toHaveLength(2)
  await expect.poll(async () => (await device.api('user/getUserInfo')).money).toBe(58286.4)

  // Moves the month to last year, where there are no entries, to show that the list is asked for
  // anew.
  await button(device, /\d年\d+月/).tap()
  await device.top
    .getByRole('dialog')
    .getByText(String(new Date().getFullYear() - 1))
    .tap()
  await button(device, '确定').tap()
  await expect(device.top.getByText('共0条')).toBeVisible()

  await device.top.getByRole('tab', { name: '邀请记录', exact: true }).tap()
  await device.top.getByRole('radio', { name: '非会员' }).tap()
  // This label has a full-width colon, the one in the next tab a plain colon and a space, so the
  // two counts cannot mix up their lists.
  await expect(device.top.getByText('会员号：')).toHaveCount(3)
  await device.top.getByRole('tab', { name: '用户邀请记录' }).tap()
  await expect(device.top.getByText('会员号: ')).toHaveCount(6)
})

test('who is no member is led to the centre instead of promoting it', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open('/pages/me/proxy')
  await button(device, '我要推广').tap()
  await button(device, '我现在就升为VIP').tap()
  await expect(device.title).toHaveText('VIP会员中心')
})

test('a plan without a price shows none, and is not sold', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  // The reply has one plan whose price is `null`, so the page has to cope with a missing amount
  // rather than show 0.
  await device.steer('bend', {
    api: 'user/getUservipInfo',
    reply: { code: 0, data: { user_vip_prices: [{ title: '年卡', price: null }] } },
  })
  await device.open('/pages/me/vip/buyvip')
  await expect(device.top.getByRole('radio')).toHaveText('年卡暂无价格')
  await button(device, '立即开通').tap()
  await toast(device, '该套餐暂不可购买')
  // The ways to pay were not even asked for, so the purchase stopped before the payment step.
  expect(await device.calls('pay/getMoneyPayTypes')).toEqual([])
})
