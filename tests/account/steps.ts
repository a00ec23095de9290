import sharp from 'sharp'
import { expect, type Device } from '../support/device'

/** Steps that the tests of account, membership and lists have in common. */
export const button = (device: Device, name: string | RegExp) => device.top.getByRole('button', { name, exact: true })
export const toast = (device: Device, text: string) => expect(device.page.locator('.van-toast').getByText(text)).toBeVisible()
export const agree = (device: Device) => device.page.getByRole('dialog').getByRole('button', { name: '确定' }).tap()
export const lastRequest = async (device: Device, api: string) => (await device.calls(api)).at(-1)?.request

const plain = () =>
  sharp({ create: { width: 40, height: 30, channels: 3, background: '#e58' } })
    .jpeg()
    .toBuffer()

/** Taps what asks for a picture, and gives it one from the album. */
export async function givePicture(device: Device, name: string | RegExp, buffer?: Buffer): Promise<void> {
  const chooser = device.page.waitForEvent('filechooser')
  await button(device, name).tap()
  await device.page.getByText('从相册选择').tap()
  await (await chooser).setFiles({ name: 'photo.jpg', mimeType: 'image/jpeg', buffer: buffer ?? (await plain()) })
  await expect(device.page.getByText('从相册选择')).toBeHidden()
}
