/*
 * Browser tests of the zone's rules, users, orders and dashboard. The hook signs in as zone before
 * each test, which then opens a page, acts on it through button and confirm, and checks the page
 * or the requests it sent. Where an answer is replaced with steer('bend'), that comes before the
 * page is opened, so the first load meets it too.
 */
import { expect, test, type Device } from '../support/device'

/**
 * With a string, exact keeps 添加 apart from +添加 and 添加区间. Playwright ignores exact for a regular
 * expression, so those need their own ^ and $.
 */
const button = ({ top }: Device, name: string | RegExp) => top.getByRole('button', { name, exact: true })
/**
 * Searches the whole page, not just top, and takes the last match, because another 确定 may stand
 * earlier in the document.
 */
const confirm = ({ page }: Device) => page.getByRole('button', { name: '确定', exact: true }).last().tap()
const lastCall = async (device: Device, api: string) => (await device.calls(api)).at(-1)?.request

test.beforeEach(({ device }) => device.steer('signIn', 'zone'))

test('a rule is made with areas of the whole country and tiers, and leaves the list when it is deleted', async ({ device }) => {
  // Triples the timeout for this long walk through the editor.
  test.slow()
  const { top, page } = device
  await device.open('/pages/zone/rule')
  await button(device, '新建规则').tap()
  await top.getByLabel('规则名称:').fill('川南专线')
  await button(device, '添加').tap()
  await button(device, '展开四川省').tap()
  await top.getByRole('checkbox', { name: '自贡市' }).tap()
  // 自贡市 brings 6 areas, which is only part of the province, hence "mixed" and not "true".
  await expect(top.getByRole('checkbox', { name: '四川省(6)' })).toHaveAttribute('aria-checked', 'mixed')
  await button(device, '确定').tap()
  // Taking 荣县 off the 6 leaves 5: the card later says 5个 and the request carries five codes.
  await button(device, /已选\s*6\s*项/).tap()
  await button(device, /^荣县/).tap()
  await confirm(device)

  await button(device, '编辑').tap()
  await button(device, '+默认').tap()
  await button(device, '添加区间').tap()
  await button(device, '添加区间').tap()
  // The second range begins where the first one ends, so limits of 1.5 and then 1.2 give the
  // impossible 1.5~1.2 that the alert names.
  await top.getByLabel('上限').first().fill('1.5')
  await top.getByLabel('上限').last().fill('1.2')
  await expect(top.getByRole('alert')).toHaveText('*1.5~1.2设置错误')
  await button(device, '+添加').tap()
  await top.getByRole('checkbox', { name: /^选择/ }).first().tap()
  await button(device, '确定').tap()
  await page.getByRole('button', { name: '分类', exact: true }).last().tap()
  // The strategy for 玫瑰 was added after the default one but must be listed before it.
  await expect(top.getByRole('region', { name: '区域加价设置' })).toContainText(/1\.分类:玫瑰.*2\.默认规则/)

  await button(device, '提交').tap()
  await confirm(device)
  const card = top.getByRole('article').filter({ hasText: '川南专线' })
  await expect(card).toContainText(/5个.*加价策略：2条/)
  await expect
    .poll(() => lastCall(device, 'zone/saveZoneRule'))
    .toMatchObject({ id: '', areas: '510302,510303,510304,510311,510322', enable: false })

  await card.getByRole('button', { name: '编辑' }).tap()
  await button(device, '更多...').tap()
  await page.getByText('删除当前规则').tap()
  await confirm(device)
  await expect(device.title).toHaveText('区域规则')
  await expect(top.getByRole('article')).toHaveCount(4)
})

test('a figure of the dashboard opens its users, whose note is added to and whose business is set', async ({ device }) => {
  const { top, page } = device
  await device.open('/pages/zone/dashboard')
  await top.getByRole('tab', { name: '用户数据' }).tap()
  await button(device, /^流失\(60\)\s*1$/).tap()
  await expect(device.title).toHaveText('区域用户--流失(60)')
  // An array of one pattern also demands exactly one article, in line with the figure 1 on the
  // button.
  await expect(top.getByRole('article')).toHaveText([/四月鲜花.*已流失/])

  // In the first round at is 0, so the empty note is edited directly. The second round has to
  // choose 追加客服备注 first and meets another placeholder; the two notes end up joined by a space.
  for (const [at, text] of ['已回访', '下周恢复'].entries()) {
    await top.getByText('客服备注:').tap()
    if (at) await page.getByText('追加客服备注').tap()
    await top.getByPlaceholder(at ? '请输入要追加的客服备注' : '请输入要编辑的客服备注').fill(text)
    await button(device, '确定').tap()
    await expect(top.getByRole('article')).toContainText(text)
  }
  await expect(top.getByRole('article')).toContainText('已回访 下周恢复')
  await top.getByRole('article').getByRole('button', { name: '批发商' }).tap()
  await top.getByRole('radio', { name: '婚庆公司' }).tap()
  await button(device, '确定').tap()
  await expect(top.getByRole('article')).toContainText('经营方式:婚庆公司')

  await button(device, '筛选').tap()
  await button(device, '确定').tap()
  // One load comes from opening the page and one from the filter. The notes and the new business
  // in between must not add a load.
  await expect.poll(async () => (await device.calls('zone/getZoneUsers')).length).toBe(2)
  // Keys that begin with "_" are left aside. The rest must match exactly, so a filter nobody set
  // may not be sent along.
  const sent = Object.keys((await lastCall(device, 'zone/getZoneUsers'))!).filter((key) => !key.startsWith('_'))
  expect(sent.sort()).toEqual(['habit', 'keyword', 'page', 'size', 'title'])
})

test('a second tap takes the days back and turns the order round; cancelled choices go with the next load', async ({ device }) => {
  await device.open('/pages/zone/order')
  await button(device, '筛选').tap()
  // The single tap on 今天 leaves both dates empty, and the second tap on 交易金额 turns the order into
  // -allfee. 取消 closes the panel, yet the choices stay for the next load.
  for (const name of ['今天', /^交易金额/, /^交易金额/, '取消']) await button(device, name).tap()
  await device.top.getByRole('tab', { name: '已结算' }).tap()
  await expect
    .poll(() => lastCall(device, 'zone/getBigOrderZoneExtends'))
    .toMatchObject({ stype: 'settled', q__date__gte: '', q__date__lte: '', orderby: '-allfee' })
  // Opening and the change of tab make two calls; 取消 must not load anything itself.
  await expect.poll(() => device.calls('zone/getBigOrderZoneExtends')).toHaveLength(2)
})

test('a rule whose codes come as texts is saved as it was', async ({ device }) => {
  // The text '0' is truthy, so a plain truth test would switch enable on, and '200' is not ===
  // 200. Both have to be read as codes.
  const rule = { ...(await device.api('zone/getZoneRule', { zrid: 1 })), status: '0', bigtype: '200' }
  await device.steer('bend', { api: 'zone/getZoneRule', reply: { code: 0, data: rule } })
  await device.open('/pages/zone/edit?id=1')
  // Waits until the rule has filled the form, so that 提交 does not send an empty one.
  await expect(device.top.getByLabel('规则名称:')).toHaveValue(rule.name)
  await button(device, '提交').tap()
  await confirm(device)
  await expect.poll(() => lastCall(device, 'zone/saveZoneRule')).toMatchObject({ enable: false, transfree: true })
})

test('a refusal that carries data changes no user', async ({ device }) => {
  const { top, page } = device
  // The refusal carries the very note that is typed below. A page that looked at data and not at
  // code would show it as saved.
  await device.steer('bend', { api: 'zone/saveZoneUser', reply: { code: 1, msg: '不能修改', data: { servicenote: '已回访' } } })
  await device.open('/pages/zone/user?keyword=四月')
  await top.getByText('客服备注:').tap()
  await top.getByPlaceholder('请输入要编辑的客服备注').fill('已回访')
  await button(device, '确定').tap()
  await expect(page.getByText('不能修改')).toBeVisible()
  // Once the message has gone, a wrongly accepted note would have reached the article; the typed
  // text must still be in its field.
  await expect(page.getByText('不能修改')).toBeHidden()
  await expect(top.getByRole('article')).toContainText('点击编辑')
  await expect(top.getByPlaceholder('请输入要编辑的客服备注')).toHaveValue('已回访')
})

test('a refusal that carries data neither saves nor deletes a rule', async ({ device }) => {
  const { page } = device
  // Both calls are bent up front because one visit tries them in turn. Each message contains its
  // api, which tells staysAfter whose refusal it sees.
  for (const api of ['zone/saveZoneRule', 'zone/deleteZoneRule']) {
    await device.steer('bend', { api, reply: { code: 1, msg: `${api}不行`, data: { id: 1 } } })
  }
  await device.open('/pages/zone/edit?id=1')
  const staysAfter = async (api: string) => {
    await confirm(device)
    await expect(page.getByText(`${api}不行`)).toBeVisible()
    // a page that took it for a success would have closed by then
    await expect(page.getByText(`${api}不行`)).toBeHidden()
    await expect(device.title).toContainText('编辑')
  }
  await button(device, '提交').tap()
  await staysAfter('zone/saveZoneRule')
  await button(device, '更多...').tap()
  await page.getByText('删除当前规则').tap()
  await staysAfter('zone/deleteZoneRule')
})

test('a filter shows the option with the empty value when that is chosen, wherever it stands', async ({ device }) => {
  const { top } = device
  // The empty value is falsy and stands second, so neither a truth test nor falling back on the
  // first option would show 不限.
  const options = [
    { value: '0', text: '非会员' },
    { value: '', text: '不限' },
  ]
  await device.steer('bend', {
    api: 'zone/getZoneUsersIndex',
    reply: { code: 0, data: { filters: [{ name: 'vip', title: '会员', options }] } },
  })
  await device.open('/pages/zone/user')
  await button(device, '筛选').tap()
  await button(device, '非会员').tap()
  const wheel = top.getByRole('dialog', { name: '会员' })
  await wheel.getByText('不限').tap()
  // Searched inside the wheel, since the filter panel behind it can have a 确定 of its own.
  await wheel.getByRole('button', { name: '确定' }).tap()
  await expect(wheel).toBeHidden()
  await expect(button(device, '不限')).toBeVisible()
})
