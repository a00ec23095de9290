/*
 * Opens the addresses that lead into the app from outside, such as printed codes, packed actions
 * and shared web addresses, and checks where they end and what the server was told. The helpers at
 * the top build these addresses. Tests that need a user steer the sign-in before they open one,
 * and those that count requests read them back in order through device.calls.
 */
import { payAtBank } from '../pay/bank'
import { expect, test } from '../support/device'

/**
 * btoa throws on characters beyond Latin-1, so the text is percent-encoded first: 今日 is packed as
 * %E4%BB%8A%E6%97%A5.
 */
const packed = (text: string) => btoa(encodeURIComponent(text))
const action = (name: string, data: object) => `/pages/utils/tool?action=${name}&data=${packed(JSON.stringify(data))}`
/**
 * The printed address is encoded whole, or its own ? and & would be read as part of the outer
 * query.
 */
const printed = (path: string) => `/pages/utils/nav?q=${encodeURIComponent(`https://m.example.com/wxa/pages/${path}`)}`

// The closing $ in the last four patterns shows that no query is left over: home/home?_ch=nonsense
// must end at plain home/home, while the first row keeps its tag.
for (const [name, address, end] of [
  ['a code of a page', printed('news/list?tag=notice&_ch=e30%3D'), /#\/pages\/news\/list\?tag=notice&_ch=/],
  ['a code of a tab', printed('home/home?_ch=nonsense'), /#\/pages\/home\/home$/],
  ['a link without a target', '/pages/index/index', /#\/pages\/home\/home$/],
  ['an action that follows a link', action('goto', { url: '/pages/news/list' }), /#\/pages\/news\/list$/],
  ['an ad that is not there', '/pages/home/advertising?key=none', /#\/pages\/home\/home$/],
] as const) {
  test(`${name} leads on`, async ({ device }) => {
    await device.open(address)
    await expect(device.page).toHaveURL(end)
  })
}

test('a shared web address opens as it was, escapes and all', async ({ device }) => {
  await device.open(action('share', { url: '/h5/market?q=%25%E8%8A%B1', title: '今日 行情' }))
  await expect(device.page).toHaveURL(/other\/share/)
  // The path is taken out of the share page's own data and opened, so the address makes the full
  // round trip. One decoding too many would turn %25%E8%8A%B1 into %花.
  const { path } = JSON.parse(atob(decodeURIComponent(/data=([^&]*)/.exec(device.page.url())![1]!)))
  await device.open(path)
  await expect(device.top.locator('iframe')).toHaveAttribute('src', `${device.origin}h5/market?q=%25%E8%8A%B1`)
})

test('a sign-in is confirmed once, and an unknown action asks for an update', async ({ device }) => {
  const { page, top } = device
  await device.steer('signIn', 'buyer')
  await device.open(action('auth', { key: 'sample' }))
  // Two quick clicks must still send a single confirm.
  await top.getByRole('button', { name: '确认登录' }).dblclick()
  await expect(page).toHaveURL(/home\/home$/)
  await expect
    .poll(async () => (await device.calls('user/doAuthAction')).map(({ request }) => request.action))
    .toEqual(['ready', 'confirm'])
  await device.open('/pages/utils/tool?type=fly')
  await expect(page.getByText('无法处理fly,请更新到最新版应用!')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page).toHaveURL(/home\/home$/)
})

test('a payment code tells the server how it ended', async ({ device }) => {
  const { page, top } = device
  const told = async () => (await device.calls('pay/doCodePayAction')).map(({ request }) => request.action)
  await device.steer('signIn', 'buyer')
  await device.open(action('codepay', { key: 'sample' }))
  await expect(top.getByRole('button', { name: '余额支付' })).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL(/home\/home$/)
  await device.open(action('codepay', { key: 'sample' }))
  await top.getByRole('button', { name: '余额支付' }).click()
  // The first code is left by a step back and reported as abandon; the second is paid and reported
  // as finish.
  await expect.poll(told).toEqual(['ready', 'abandon', 'ready', 'finish'])
})

test('a prepared payment starts by itself, and its page stays', async ({ device }) => {
  const { top } = device
  await device.steer('signIn', 'buyer')
  await device.open(action('pay', { key: 'sample' }))
  // No pay button is tapped before this, so the bank can be reached just if the payment started by
  // itself.
  await payAtBank(device)
  await top.getByLabel('关闭').click()
  await expect(top.getByRole('button', { name: '支付完成' })).toBeVisible()
  await expect(top.getByText('￥36.50')).toBeVisible()
  await expect(top.getByText('发起支付...')).toBeHidden()
})
