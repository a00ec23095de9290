/*
 * Runs the chat over real and tampered web sockets: between two users whose line is cut, on a line
 * that falls silent, and in a room whose first load fails. The two later tests put a relay between
 * page and server, which has to be in place before the page opens its socket. They then check that
 * the page recovers without losing what was written.
 */
import { expect, test } from '../support/device'

test('two users chat; a cut line loses and doubles nothing', async ({ device, another }) => {
  const { top, page } = device
  const frames: string[] = []
  page.on('websocket', (socket) => socket.url().endsWith('/user') && socket.on('framesent', ({ payload }) => frames.push(String(payload))))
  const supplier = await another('supplier')
  // The card in this address is broken JSON; the page must still show its list.
  await supplier.open('/pages/chat/chat?send=%7Bbroken')
  await expect(supplier.top.getByText('客服小蔡')).toBeVisible()

  await device.steer('signIn', 'buyer')
  const send = { type: 'link', content: { title: '卡罗拉 A级', content: 'null', link: '/pages/mall/index' } }
  await device.open(`/pages/chat/chat?target=3&send=${encodeURIComponent(JSON.stringify(send))}`)
  await top.getByLabel('待发送的卡片').getByText('发送').click()
  await expect(top.getByLabel('待发送的卡片')).toHaveCount(0)
  await top.getByLabel('消息', { exact: true }).fill('<b>有货吗')
  await top.getByRole('button', { name: '表情', exact: true }).click()
  await top.getByAltText('微笑').click()
  await top.getByText('发送').click()

  // The card and the text are the two unread messages; the markup typed into the text must show as
  // plain characters.
  await supplier.top.getByRole('button', { name: /2条未读.*春天里花艺/ }).click()
  await expect(supplier.top.getByRole('log')).toContainText(/卡罗拉 A级\s*<b>有货吗/)
  await expect(supplier.top.getByAltText('[微笑]')).toBeVisible()

  await device.steer('cutChat')
  await supplier.top.getByLabel('消息', { exact: true }).fill('有的')
  await supplier.top.getByLabel('消息', { exact: true }).press('Enter')
  await expect(top.getByText('有的')).toBeVisible({ timeout: 10_000 })
  // Card, text and reply make three: the new connection has neither dropped the reply nor repeated
  // older messages.
  await expect(top.getByRole('log').getByRole('article')).toHaveCount(3)
  await expect.poll(() => device.steer('chatLines')).toBe(1)
  // Without this the next check would also pass if no frame had been caught.
  expect(frames.length).toBeGreaterThan(0)
  expect(frames.join()).not.toContain(device.token)
})

test('a message on a line that has died unseen frees its field, and goes out at the next try', async ({ device }) => {
  const { top, page } = device
  const lines: { isDead: boolean }[] = []
  await page.routeWebSocket(/\/ws\/user$/, (socket) => {
    const line = { isDead: false }
    lines.push(line)
    const service = socket.connectToServer()
    // A dead line swallows messages in both directions but stays open, so the page gets no close
    // event to react to.
    socket.onMessage((text) => line.isDead || service.send(text))
    service.onMessage((text) => line.isDead || socket.send(text))
  })
  await page.clock.install()
  await device.steer('signIn', 'buyer')
  await device.open('/pages/chat/chat?target=3')
  const field = top.getByLabel('消息', { exact: true })
  await field.fill('在吗')
  // This kills the lines opened so far; a later connection gets an entry of its own that is alive.
  for (const line of lines) line.isDead = true
  await field.press('Enter')
  await expect(field).not.toBeEditable()
  // The field is locked while the message awaits its answer. After ten seconds of page time it
  // must be free again and still hold the text.
  await page.clock.fastForward(10_000)
  await expect(page.getByText('连接已断开')).toBeVisible()
  await expect(field).toHaveValue('在吗')
  // Gives the page three more seconds to connect again before the second try.
  await page.clock.fastForward(3000)
  await field.press('Enter')
  await expect(top.getByRole('log')).toContainText('在吗')
})

test('a room that failed is loaded again, a choice is answered, and a foreign text is translated', async ({ device }) => {
  const { top, page } = device
  let refusals = 1
  await page.routeWebSocket(/\/ws\/user$/, (socket) => {
    const service = socket.connectToServer()
    socket.onMessage((text) => {
      const frame = JSON.parse(String(text))
      // The first request for messages goes on with empty data, which makes it fail. The tag is
      // tested first, so other frames don't use up the single refusal, and the reload finds the
      // counter at 0 and passes unchanged.
      service.send(frame.tag === 'getMessages' && refusals-- > 0 ? JSON.stringify({ ...frame, data: {} }) : text)
    })
  })
  await device.steer('signIn', 'buyer')
  await device.open('/pages/chat/chat?target=9001')
  await top.getByText('重新加载').click()
  await top.getByRole('button', { name: '开发票' }).click()
  await expect(top.getByText('「发票夹」')).toBeVisible()
  await expect(top.getByLabel('聊天列表')).toHaveText('2')
  await top.getByLabel('聊天列表').click()
  await expect(device.title).toHaveText('在线聊天')
  await top.getByText('荷兰花田 Anna').click()
  await expect(top.getByText('新鲜郁金香本周五到货')).toBeVisible()
  await expect(device.title).toHaveText('荷兰花田 Anna')
})
