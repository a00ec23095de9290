/*
 * Checks that a page which is come back to shows what was done on a page above it, without
 * needless loads. Each case names the page, the act that starts and ends there, what must then be
 * visible, and how many requests that may cost. One loop turns the cases into tests: it counts the
 * requests, runs the act, waits for the first title to return, and compares. The last test does
 * without the table and checks that the scroll position holds when new posts arrive.
 */
import { pickPhotos } from '../claims/photos'
import { answered } from '../support/answers'
import { expect, test, type Device } from '../support/device'

/** An act on a further page, and what the page below shows of it, which is brought up to date unseen. */
interface Case {
  what: string
  as: string
  /** the page that is come back to */
  address: string
  /** from that page to the act, and back */
  act: (device: Device) => Promise<unknown>
  shows: (device: Device) => Promise<void>
  /** how often these loads go out from the first tap on */
  loads: Record<string, number>
}

const tap = (device: Device, name: string | RegExp) => device.top.getByRole('button', { name, exact: true }).first().tap()
/**
 * Orders are taken by their place in the list, counted from 0: this is the fourth, and underWay
 * the second. Other sample data or another sorting would break the cases.
 */
const finished = ({ top }: Device) => top.getByRole('article').nth(3)
const comments = (device: Device) => finished(device).getByRole('button', { name: '评价', exact: true })

const underWay = ({ top }: Device) => top.getByRole('article').nth(1)

const cases: Case[] = [
  {
    what: 'a claim, which its order neither offers again nor lets him confirm away',
    as: 'buyer',
    address: '/pages/me/order/biglist',
    async act(device) {
      const { top, page } = device
      await underWay(device).getByLabel('展开订单').tap()
      // Two lines can be confirmed before the claim. Afterwards one must be left, as the claimed
      // line may no longer be confirmed.
      await expect(underWay(device).getByRole('button', { name: '确认收货', exact: true })).toHaveCount(2)
      await underWay(device).getByRole('button', { name: '售后', exact: true }).first().tap()
      await page.getByRole('button', { name: '我已了解' }).tap()
      await top.getByRole('checkbox', { name: '花头受损' }).tap()
      for (const [label, text] of Object.entries({ 问题描述: '断头', 涉及数量: '1', 期望解决方式: '退款' }))
        await top.getByLabel(label).fill(text)
      await pickPhotos(device, '上传图片', 3)
      // Waits until all three photos are shown, so that the claim is not submitted while one is
      // missing.
      await expect(top.getByLabel(/查看照片/)).toHaveCount(3)
      await tap(device, '提交申请')
      await page.getByRole('button', { name: '确定', exact: true }).last().tap()
    },
    async shows(device) {
      await expect(underWay(device).getByRole('button', { name: '售后处理中' })).toBeVisible()
      await expect(underWay(device).getByRole('button', { name: '确认收货', exact: true })).toHaveCount(1)
    },
    // once to unfold it
    loads: { 'user/getBigorderList': 1, 'user/getBigorderDetail': 2 },
  },
  {
    what: 'a comment on a line of an order',
    as: 'buyer',
    address: '/pages/me/order/biglist',
    async act(device) {
      await finished(device).getByLabel('展开订单').tap()
      // Four lines are open to a comment at first, and the case expects three when it comes back.
      await expect(comments(device)).toHaveCount(4)
      await comments(device).first().tap()
      await device.top.getByRole('radio', { name: '4星' }).tap()
      await tap(device, '评价')
    },
    shows: (device) => expect(comments(device)).toHaveCount(3),
    // once to unfold it
    loads: { 'user/getBigorderList': 1, 'user/getBigorderDetail': 2 },
  },
  {
    what: 'an order that an invoice was asked for',
    as: 'buyer',
    address: '/pages/me/order/biglist',
    async act(device) {
      // This order is never unfolded, so the case expects no request for its details at all.
      await finished(device).getByRole('button', { name: '开发票' }).tap()
      await device.top.getByText('全选').tap()
      await tap(device, '确定')
      await device.top.getByRole('radio', { name: '个人/非企业' }).tap()
      for (const [label, text] of Object.entries({ 姓名: '林春天', 电话: '13800000001', 邮箱: 'lin@example.com' }))
        await device.top.getByLabel(label).fill(text)
      await tap(device, '提交开票')
    },
    shows: (device) => expect(finished(device).getByRole('button', { name: '开发票' })).toHaveCount(0),
    loads: { 'user/getBigorderList': 1, 'user/getBigorderDetail': 0 },
  },
  {
    what: 'a demand order on the day for which it was saved',
    as: 'buyer',
    address: '/pages/transfer/list',
    async act(device) {
      await tap(device, '新建需求单')
      // The clock stands at 10 March and the order is moved to the 12th, so the list has to change
      // to that day to show it.
      await device.top.getByText('2027-03-10').tap()
      await device.top.getByRole('dialog').getByLabel('3月12日', { exact: true }).tap()
      await tap(device, '确定')
      await device.top.getByRole('radio', { name: '落地配' }).tap()
      await tap(device, '保存')
      await device.page.getByRole('button', { name: '确定', exact: true }).last().tap()
    },
    shows: (device) => expect(device.top.getByRole('article').getByRole('button', { name: '确认订单' })).toBeVisible(),
    loads: { 'trans/getTransferOrderList': 1 },
  },
]

for (const { what, as, address, act, shows, loads } of cases)
  test(`who comes back sees ${what}`, async ({ device }) => {
    const count = () => Promise.all(Object.keys(loads).map(async (name) => (await device.calls(name)).length))
    // Set before the page opens, because the demand case relies on this date.
    await device.setClock('2027-03-10T10:00+08:00')
    await device.steer('signIn', as)
    await device.open(address)
    const title = await device.title.innerText()
    const before = await count()
    await act(device)
    // Waiting for the first title makes sure that shows looks at the page below and not at the one
    // where the act took place.
    await expect(device.title).toHaveText(title)
    await shows(device)
    // With counts of [1, 0] before and loads of 1 and 2, the result has to be [2, 2]. Equality
    // also catches a request too many.
    await expect.poll(count, Object.keys(loads).join()).toEqual(Object.values(loads).map((times, at) => before[at]! + times))
  })

test('new posts above leave the one that was looked at in its place', async ({ device, another }) => {
  await device.steer('signIn', 'buyer')
  await device.open('/pages/social/list')
  const cards = device.top.locator('[data-block] > *')
  await cards.nth(9).scrollIntoViewIfNeeded()
  // Waits for later cards to be attached before scrolling back to the ninth, whose position is
  // measured below.
  await expect(cards.nth(12)).toBeAttached()
  await cards.nth(8).scrollIntoViewIfNeeded()
  // The index of the card changes once four posts are put above it, so it is found again by its
  // longest line of text, the one least likely to occur in another card.
  const longest = (await cards.nth(8).innerText()).split('\n').sort((a, b) => b.length - a.length)[0]
  const card = cards.filter({ hasText: longest })
  const topOf = async () => Math.round((await card.boundingBox())!.y)
  const before = await topOf()
  // a post is liked once its details have come
  await answered(device, 'social/getInfoDetail', () => card.tap())
  const author = await another('vlogger')
  const form = { tag_id: 1, permission: 0, download_permission: 0, images: '/a.png' }
  for (const content of ['甲', '乙', '丙', '丁']) await author.api('social/saveInfo', { ...form, content })
  // Articles that are inert are passed over, so the like goes to the post that is open.
  await answered(device, 'social/voteup', () => device.top.locator('[role=feed] > article:not([inert])').getByLabel('点赞').click())
  const loads = (await device.calls('social/getInfoList')).length
  await device.page.goBack()
  // The list must have asked again; a position that holds because nothing was loaded would prove
  // nothing.
  await expect.poll(async () => (await device.calls('social/getInfoList')).length).toBeGreaterThan(loads)
  // "丁" was posted last and stands first. Waiting for it means the position is measured with the
  // new posts already in place.
  await expect(cards.first()).toContainText('丁')
  expect(await topOf()).toBe(before)
})
