/*
 * Checks the scanning of a delivered order's labels by hand scanner, camera and typing. openCheck
 * prepares the order, dismisses the guide and hands back the labels of the first item; the tests
 * then feed labels in and compare the shown count. Server failures and delays are bent in just
 * before the step they are meant for.
 */
import { pastOrder } from '../orders/sample-orders'
import { expect, test, type Device } from '../support/device'
import { fakeCamera, scanByHand } from '../support/hardware'
import { doubleTap } from '../support/taps'

/**
 * Waits for a bundle count above zero before it returns, so that scans do not run ahead of the
 * list. Tapping the guide away also proves that it was shown.
 */
async function openCheck(device: Device): Promise<string[]> {
  await device.steer('signIn', 'buyer')
  const { boid } = await pastOrder(device, 'sent')
  await device.open(`/pages/me/order/scan?boid=${boid}`)
  await device.page.getByText('我知道啦~').tap()
  await expect(device.top.getByText(/扎数:[1-9]/)).toBeVisible()
  return (await device.api('user/getOrderScan', { boid })).items[0].items[0].barcodes
}
/**
 * A string must match the whole text, so a count of 1 is not met by 10.
 */
const counted = ({ top }: Device, count: number) => expect(top.getByText('已扫:')).toHaveText(`已扫:${count}`)

test('every label counts once, however it is read; one that the server has not heard of counts again', async ({ device }) => {
  const { top, page } = device
  const camera = await fakeCamera(page)
  const [first, second, third] = await openCheck(device)
  await scanByHand(page, first!)
  await scanByHand(page, first!)
  await expect(page.getByText('改条码重复扫')).toBeVisible()
  await counted(device, 1)

  // The failure is used up by one request. The label must not be held as read after it, or
  // entering it again below would be taken for a repeat.
  await device.steer('bend', { api: 'user/updateOrderScan', status: 502, delay: 600, times: 1 })
  await scanByHand(page, second!)
  await expect(page.getByText('请求失败502')).toBeVisible()
  await counted(device, 1)
  await top.getByRole('button', { name: '输入' }).tap()
  // The typed text has an extra OI in front and a doubled long dash for the first hyphen, and must
  // still be taken for the same label.
  await page.getByPlaceholder('请手动输入条码内容并确定').fill(`OI${second!.replace('-', '——')}`)
  await page.getByRole('button', { name: '确定' }).tap()
  await counted(device, 2)

  await camera.show(third!)
  // Holding the button for 700 ms starts continuous scanning, which runs until the stop button is
  // tapped.
  await top.getByRole('button', { name: '扫码', exact: true }).click({ delay: 700 })
  await counted(device, 3)
  await camera.show('')
  await top.getByRole('button', { name: '停止连扫' }).tap()
  await scanByHand(page, 'OI1-1')
  await expect(page.getByText('当天没有该条码，请核对！')).toBeVisible()

  await page.reload()
  // Three labels were accepted; the repeats, the failed request and the foreign label add nothing,
  // before or after the reload.
  await counted(device, 3)
  await expect(page.getByText('我知道啦~')).toBeHidden()
})

test('a foreign label before the camera is told once, and no toast keeps the tap from the stop button', async ({ device }) => {
  const { top, page } = device
  const camera = await fakeCamera(page)
  const [first] = await openCheck(device)
  await camera.show('OI1-1')
  await top.getByRole('button', { name: '扫码', exact: true }).click({ delay: 700 })
  // More than two requests show that the camera keeps reading the label in view. One tap on the
  // dialog must then be enough to be rid of the message.
  await expect.poll(async () => (await device.calls('user/updateOrderScan')).length, { timeout: 15_000 }).toBeGreaterThan(2)
  await camera.show(first!)
  await counted(device, 1)
  await page.getByRole('button', { name: '确定' }).tap()
  await expect(page.getByRole('dialog').filter({ hasText: '当天没有该条码' })).toBeHidden()

  // Without a limit on times the failure lasts, so its toast can keep coming while the stop button
  // is tapped.
  await device.steer('bend', { api: 'user/updateOrderScan', status: 502 })
  await expect(page.getByText('请求失败502')).toBeVisible()
  // The second of two quick taps must not start the scanning again that the first one stopped.
  await doubleTap(device, top.getByRole('button', { name: '停止连扫' }))
  await expect(top.getByRole('button', { name: '扫码', exact: true })).toBeVisible()
})

test('the guide is shown whatever stood under its key, and a label is typed at once', async ({ device }) => {
  const { top, page } = device
  // The stored value is valid JSON but a string, not an object, so the page has to replace it as a
  // whole to note the guide as seen.
  await page.addInitScript(() => localStorage.setItem('guides', '"seen"'))
  const [first] = await openCheck(device)
  await expect.poll(() => page.evaluate(() => JSON.parse(localStorage.guides))).toEqual({ me_order_scan: true })
  await top.getByRole('button', { name: '输入' }).tap()
  const field = page.getByPlaceholder('请手动输入条码内容并确定')
  await expect(field).toBeFocused()
  // The field already holds the first character, so the rest of the label completes it.
  await page.keyboard.insertText(first!.slice(1))
  await expect(field).toHaveValue(first!)
})

test('a label counts that is read before the list stands, and one that is typed as it is printed', async ({ device }) => {
  const { top, page } = device
  const [first, second] = await openCheck(device)
  // Holds the list back for 1.5 seconds after the reload; the bundle count of 0 below confirms
  // that the scan comes before the list.
  await device.steer('bend', { api: 'user/getOrderScan', delay: 1500, times: 1 })
  await page.reload()
  await expect(top.getByText('扎数:')).toHaveText('扎数:0')
  await scanByHand(page, first!)
  await expect.poll(async () => (await device.calls('user/updateOrderScan')).length).toBe(1)
  await expect(page.getByText('已扫', { exact: true })).toBeVisible()
  await counted(device, 1)

  await top.getByRole('button', { name: '输入' }).tap()
  const field = page.getByPlaceholder('请手动输入条码内容并确定')
  await expect(field).toHaveValue('O')
  // The label is typed in full behind the O that is already there, so the field starts with one
  // character too many.
  await field.pressSequentially(second!)
  await page.getByRole('button', { name: '确定' }).tap()
  await counted(device, 2)
})
