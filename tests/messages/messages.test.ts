/*
 * Checks messages, order feedback and the supplier agreement, both on the page and by what the
 * server was asked. Failures are bent in one at a time, so the next try of the same step goes
 * through. The feedback test runs on a steered clock and goes through its steps on one order.
 */
import { expect, test } from '../support/device'

test('messages are marked read one by one and all at once, and the count follows', async ({ device }) => {
  const { top } = device
  // Asks the server anew at each call, so it tells whether the mark was stored and not just drawn.
  const unread = async () => (await device.api('user/getProfile')).message.unread
  await device.steer('signIn', 'buyer')
  await device.open('/pages/message/list')
  await expect(top.getByLabel('未读', { exact: true })).toHaveCount(3)
  await expect(top.getByText('欢迎来到')).toHaveCount(0)
  // Three taps on the same message may mark it only once: the count goes from 3 to 2, with a
  // single call.
  for (let taps = 0; taps < 3; taps++) await top.getByText('客服给您留了言').click()
  await expect(top.getByText('查看详情')).toBeVisible()
  await expect.poll(unread).toBe(2)
  await expect.poll(() => device.calls('user/markMessages')).toHaveLength(1)
  await top.getByText('全部标记为已读').click()
  await expect(top.getByLabel('未读', { exact: true })).toHaveCount(0)
  expect(await unread()).toBe(0)
})

test('feedback keeps a text that was not sent, takes pictures, and ends', async ({ device, another }) => {
  const { top, page } = device
  await device.steer('signIn', 'buyer')
  const bigorder_id = await device.steer('feedbackOrder')
  // The clock has to be installed before the page opens, so that the page's timers run on it and
  // can be skipped forward below.
  await page.clock.install()
  await device.open(`/pages/message/chat?bigorder_id=${bigorder_id}`)
  const field = top.getByLabel('反馈内容')
  await device.steer('bend', { api: 'user/sendBigOrderFeedback', status: 502, times: 1 })
  await field.fill('可以换')
  await field.press('Enter')
  // Enter adds a line and sends nothing. Had it sent, the single 502 would already be used up
  // here.
  await expect(field).toHaveValue('可以换\n')
  await field.press('Backspace')
  const send = top.getByRole('button', { name: '发送' })
  await send.click()
  await expect(page.getByText('请求失败502')).toBeVisible()
  await expect(field).toHaveValue('可以换')
  // Unlike the 502, this is an answer that arrives and says no by its `code`. The text must stay
  // in the field in both cases.
  const refusal = { code: 1, msg: '含有敏感词', data: { uid: 'u1', type: 'text', content: '可以换' } }
  await device.steer('bend', { api: 'user/sendBigOrderFeedback', reply: refusal, times: 1 })
  await page.clock.fastForward(3000)
  await send.click()
  await expect(page.getByText('含有敏感词')).toBeVisible()
  await page.clock.fastForward(3000)
  await expect(field).toHaveValue('可以换')
  await send.click()
  // Neither failed try may leave an entry in the log, so the text stands there once after three
  // calls.
  await expect(top.getByRole('log').getByText('可以换')).toHaveCount(1)
  await expect(field).toHaveValue('')
  await expect.poll(() => device.calls('user/sendBigOrderFeedback')).toHaveLength(3)

  const choosing = page.waitForEvent('filechooser')
  await top.getByLabel('更多').click()
  await top.getByRole('button', { name: '图片', exact: true }).click()
  await page.getByText('从相册选择').click()
  await (await choosing).setFiles('public/static/images/logo.png')
  await expect(top.getByLabel('查看图片')).toHaveCount(2)

  // Another user who asks for the same order gets an error instead of its feedback.
  await expect((await another('florist')).api('user/getBigOrderFeedback', { bigorder_id })).rejects.toThrow('没有质检反馈')
  // The order is finished on the server only; the open page learns of it by the reload.
  await device.steer('feedbackOrder', 'finished')
  await page.reload()
  await expect(top.getByPlaceholder('该反馈已完成')).toBeDisabled()
})

test('the supplier agreement is signed and then shown with its signature', async ({ device }) => {
  const { top, page } = device
  await device.steer('signIn', 'supplier')
  await device.open('/pages/news/contract')
  await top.getByText('我已阅读并同意协议内容，签字确认').click()
  // Hovering waits until the pad stands still and puts the mouse at its middle, where the stroke
  // then begins. The eight steps give the pad moves to draw from.
  await page.getByLabel('签名区').hover()
  await page.mouse.down()
  await page.mouse.move(210, 600, { steps: 8 })
  await page.mouse.up()
  await page.getByRole('button', { name: '确定', exact: true }).click()
  await expect(top.getByRole('img', { name: '签名' })).toBeVisible()
  await expect(top.getByRole('button', { name: /签字确认/ })).toHaveCount(0)
})
