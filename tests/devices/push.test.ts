/*
 * Follows a push from the permission question to the page its link names. The worker's
 * registration id is collected over a DevTools session, since a push can be delivered only to a
 * known registration. Arrival and tap carry different links, so the second title proves that the
 * tap itself was handled.
 */
import type { Worker } from '@playwright/test'
import { expect, fullBrowser, test } from '../support/device'

test.use(fullBrowser())

const link = (to: string) => JSON.stringify({ title: '到货提醒', content: '您的花到了', type: 'link', link: to })

/**
 * Dispatches a made-up click event inside the worker, whose notification has just the payload and
 * a close that does nothing.
 */
const tapNotification = (worker: Worker, data: string) =>
  worker.evaluate((payload) => {
    const notification = { data: payload, close() {} }
    dispatchEvent(Object.assign(new Event('notificationclick'), { notification, waitUntil() {} }))
  }, data)

test('the user is asked once there is a key; a push opens its link on arrival and at a tap', async ({ device, context }) => {
  const { page } = device
  // Runs before the app's own scripts, so the key is already stored when the app starts.
  await page.addInitScript(() => localStorage.setItem('_PUSHKEY', JSON.stringify(`B${'A'.repeat(86)}`)))
  const session = await context.newCDPSession(page)
  let registrationId = ''
  session.on('ServiceWorker.workerVersionUpdated', ({ versions }) => {
    // An update may list no activated version; the id found earlier is then kept.
    registrationId = versions.find(({ status }) => status === 'activated')?.registrationId ?? registrationId
  })
  await session.send('ServiceWorker.enable')
  await device.steer('signIn', 'buyer')
  await device.open('/pages/home/blank')
  await expect(page.getByText('打开APP通知权限，及时获取通知消息？')).toBeVisible()
  await context.grantPermissions(['notifications'])
  await page.getByRole('button', { name: '确定' }).click()

  // no push service can be reached from here, which harms nothing
  await expect.poll(() => device.calls('user/registerClient')).toHaveLength(1)
  await expect.poll(() => registrationId).not.toBe('')
  await session.send('ServiceWorker.deliverPushMessage', {
    origin: new URL(device.origin).origin,
    registrationId,
    data: link('/pages/news/list'),
  })
  await expect(device.title).toHaveText('新闻公告')
  await tapNotification(context.serviceWorkers()[0]!, link('/pages/tools/printerlist'))
  await expect(device.title).toHaveText('打印机列表')
})
