/*
 * Drives the page at /pages/utils/test with faked NFC hardware and a clock that the test moves.
 * Taps go by exact button name, and outcomes are read from the result field or from the requests
 * the server has recorded. Clock and hardware are prepared before the page opens.
 */
import { expect, test, type Device } from '../support/device'
import { fakeNfc } from '../support/hardware'

const tap = ({ page }: Device, name: string) => page.getByRole('button', { name, exact: true }).click()

test('one NFC tag is read behind a panel, which can be cancelled and gives up by itself', async ({ device }) => {
  const { page, top } = device
  const nfc = await fakeNfc(page)
  await device.setClock(Date.now())
  await device.open('/pages/utils/test')
  const [panel, result] = [top.getByText('请将手机靠在NFC卡上'), top.getByLabel('结果')]
  await tap(device, 'testNFCRead')
  await tap(device, '取消')
  await expect(result).toHaveValue('空')
  await tap(device, 'testNFCRead')
  await nfc.touch('0000041476')
  await expect(result).toHaveValue('0000041476')
  await tap(device, 'testNFCRead')
  await expect(panel).toBeVisible()
  // Jumps over the ten seconds after which a read without a tag ends with 空, as a cancelled one
  // does.
  await page.clock.fastForward(10_000)
  await expect(result).toHaveValue('空')
  // One read was cancelled, one succeeded and one timed out; none may leave a reader behind.
  expect(await page.evaluate(() => (window as any).nfcReaders.size)).toBe(0)
})

test('the test page says when there is no NFC, and pays an amount with two decimals', async ({ device }) => {
  await device.steer('signIn', 'buyer')
  await device.open('/pages/utils/test')
  await tap(device, 'startNFCRead')
  await expect(device.page.getByText('设备不支持NFC！')).toBeVisible()
  await device.top.getByLabel('金额:').fill('12')
  await tap(device, '支付')
  await tap(device, '余额支付')
  await expect.poll(async () => (await device.calls('pay/payRequest'))[0]?.request.money).toBe('12.00')
})
