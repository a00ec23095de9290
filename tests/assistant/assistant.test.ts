/*
 * Talks to the assistant as a signed-in buyer and disturbs the talk in different ways: a cut
 * connection, a lost or refused request, pushes that never come and an answer that never ends.
 * Questions go out as requests, while answers can arrive as pushes over a web socket or be
 * fetched. The tests therefore break one of these ways and check that the text, the number of
 * connections and the input field come out right.
 */
import { $encodeData } from '../../src/services/format/encode'
import { expect, test, type Device } from '../support/device'

const button = ({ top }: Device, name: string) => top.getByRole('button', { name, exact: true })

test.beforeEach(({ device }) => device.steer('signIn', 'buyer'))

test('a tip leads through choices to goods; a return and a cut line leave one connection and lose nothing', async ({ device }) => {
  const { top, page } = device
  const sent: string[] = []
  // A request without a body is stored as an empty text, so the length counts every request to the
  // assistant, and the bodies can be searched for the token at the end.
  page.on('request', (request) => void (request.url().includes('/zai/') && sent.push(request.postData() ?? '')))
  await device.open(`/pages/zai/index?tip=${$encodeData({ type: 'text', title: '帮我推荐' })}`)
  await button(device, '玫瑰').click()
  await button(device, '红色').click()
  await expect(top.getByText('玫瑰 红色')).toBeVisible()
  await expect(top.getByRole('table')).toContainText('卡罗拉')
  await button(device, '展开全部').click()
  await top.getByRole('button', { name: /销量/ }).nth(1).click()
  await expect(page).toHaveURL(/mall\/detail\?pid=/)

  await page.goBack()
  await expect.poll(() => sent.length).toBeGreaterThan(3)
  // Coming back to the page must not open a second connection beside the first.
  await expect.poll(() => device.steer('assistantLines')).toBe(1)
  await device.steer('cutAssistant')
  await device.steer('askAssistant', '怎么养护？')
  // The longer limit leaves the app time to connect again after the cut.
  await expect(top.getByText('花店保鲜手册')).toBeVisible({ timeout: 10_000 })
  // Catching up must not add messages that are already shown a second time.
  await expect(top.getByText('帮我推荐', { exact: true })).toHaveCount(1)
  await expect.poll(() => device.steer('assistantLines')).toBe(1)
  expect(sent.join()).not.toContain(device.token)
})

test('a request that is lost at a return leaves the talk and the typed question', async ({ device }) => {
  const { top, page } = device
  await device.open('/pages/news/list')
  await device.open('/pages/zai/index')
  await top.getByPlaceholder('发消息...').fill('写到一半')
  await device.open('/pages/other/about')
  await expect(device.title).toHaveText('关于平台')
  // Fails one request only, so that the question sent afterwards finds a working service.
  await page.route('**/zai/initChat', (route) => route.abort(), { times: 1 })
  await Promise.all([page.waitForEvent('requestfailed'), page.goBack()])
  await expect(top.getByPlaceholder('发消息...')).toHaveValue('写到一半')
  await top.getByPlaceholder('发消息...').press('Enter')
  await expect(top.getByText('写到一半', { exact: true })).toBeVisible()
})

test('a failed question stays; an answer is written anew; chats are begun, renamed and opened again', async ({ device }) => {
  const { top, page } = device
  await device.open('/pages/zai/index')
  const field = top.getByPlaceholder('发消息...')
  await page.route('**/zai/sendMessage', (route) => route.fulfill({ status: 502 }), { times: 1 })
  await field.fill('怎么养护？')
  // the Enter that ends a composition is left to the keyboard
  const composing = { key: 'Enter', isComposing: true, cancelable: true }
  // dispatchEvent returns false when a handler prevents a cancelable event. True therefore shows
  // that the app left this key alone; without cancelable it would be true in any case.
  expect(await field.evaluate((box, init) => box.dispatchEvent(new KeyboardEvent('keydown', init)), composing)).toBe(true)
  await field.press('Enter')
  await expect(page.getByText('请求失败502')).toBeVisible()
  // The first Enter met the 502 and the text stayed in the field, so pressing again sends the same
  // question. The field is emptied only now.
  await field.press('Enter')
  await expect(field).toHaveValue('')
  await button(device, '重新回答').click()
  await expect(button(device, '正在回答')).toBeVisible()
  // The new answer has to take the place of the old one; two matches would mean that it was added
  // below.
  await expect(top.getByText('花店保鲜手册')).toHaveCount(1)

  await button(device, '开启新对话').click()
  await expect(top.getByText('您可以问我任何问题哦~')).toBeVisible()
  await button(device, '更多').click()
  await button(device, '历史会话').click()
  await page.getByLabel('修改标题').last().click()
  await page.getByPlaceholder('请输入标题').fill('养护笔记')
  await page.getByRole('button', { name: '确定' }).click()
  await page.getByRole('button', { name: '养护笔记' }).click()
  await expect(top.getByText('花店保鲜手册')).toBeVisible()

  const choosing = page.waitForEvent('filechooser')
  await button(device, '更多').click()
  await button(device, '照片').click()
  await (await choosing).setFiles('public/static/images/logo.png')
  await button(device, '发送').click()
  await expect(top.getByText('收到 1 张图片')).toBeVisible()
  await expect(field).toBeVisible()
})

test('an answer whose pushes never come is asked for', async ({ device }) => {
  const { top, page } = device
  // A handler that does nothing leaves the socket open for the app but connects it to no server,
  // so no push ever arrives.
  await page.routeWebSocket(/\/bus\/zai$/, () => {})
  // Installed before the app opens, so that the timers it sets run on this clock.
  await page.clock.install()
  await device.open('/pages/zai/index')
  await top.getByPlaceholder('发消息...').fill('怎么养护？')
  await top.getByPlaceholder('发消息...').press('Enter')
  await expect(button(device, '正在回答')).toBeVisible()
  // by the server's own clock it is written soon
  await expect(async () => {
    // Each try moves the app 10 seconds ahead, which fires its due timers, and then looks for half
    // a second. The tries repeat until the answer has been fetched.
    await page.clock.fastForward(10_000)
    await expect(top.getByText('花店保鲜手册')).toBeVisible({ timeout: 500 })
  }).toPass()
  await expect(button(device, '语音输入')).toBeVisible()
})

test('a refresh frees a chat whose answer never ended, also with records that have no version', async ({ device }) => {
  const { top, page } = device
  const answer = (name: string, data: object) => page.route(`**/zai/${name}`, (route) => route.fulfill({ json: { code: 0, data } }))
  // The chat opens with a message at status 50, which the app shows as still being answered. The
  // refresh brings the same id at status 100 but without v, and it must still replace the record
  // that has v 3.
  await answer('initChat', { me: { id: 1 }, chat: { id: 7 }, messages: [{ id: 1, v: 3, status: 50, content: '玫瑰每扎' }] })
  await answer('getChatMessages', { items: [{ id: 1, status: 100, content: '玫瑰每扎 35 元' }] })
  await device.open('/pages/zai/index')
  await expect(button(device, '正在回答')).toBeVisible()
  await button(device, '刷新').click()
  await expect(top.getByText('玫瑰每扎 35 元')).toBeVisible()
  // The voice button is back once no answer is pending, which means that the chat can be used
  // again.
  await expect(button(device, '语音输入')).toBeVisible()
})
