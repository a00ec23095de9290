import type { Device } from '../support/device'

/** The money comes, but the server tells of none until what this answers is called. */
export async function payUnheard(device: Device): Promise<() => Promise<unknown>> {
  await device.steer('bend', { api: 'pay/checkPayResult', reply: { code: 0, data: {} } })
  await device.steer('confirmPay')
  return () => device.steer('straighten')
}

/** Pays on the bank's page, once that has come in: from inside a frame it cannot be seen that it moves. */
export async function payAtBank({ page }: Device): Promise<void> {
  const bank = page.locator('.page[data-shown]:not(.push-enter-active)').frameLocator('iframe')
  await bank.getByRole('button', { name: '确认付款' }).tap()
  await bank.getByText('支付成功').waitFor()
}
