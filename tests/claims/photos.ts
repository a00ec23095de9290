import sharp from 'sharp'
import type { Device } from '../support/device'

/** Picks that many photos from the album, by the first button of that name. */
export async function pickPhotos({ page, top }: Device, button: string, count: number): Promise<void> {
  const buffer = await sharp({ create: { width: 40, height: 30, channels: 3, background: '#d33' } })
    .png()
    .toBuffer()
  const chooser = page.waitForEvent('filechooser')
  await top.getByRole('button', { name: button }).first().tap()
  await page.getByText('从相册选择', { exact: true }).click()
  await (await chooser).setFiles(Array.from({ length: count }, (_, at) => ({ name: `${at}.png`, mimeType: 'image/png', buffer })))
}
