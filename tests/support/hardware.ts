import type { Page } from '@playwright/test'
import { drawCode } from './codes'
import { expect, type Device } from './device'

/** Types a code as a hand-held scanner does. The keys carry their times; `page.clock` overrides those, so they also go out at once. */
export async function scanByHand(page: Page, code: string, gap = 5): Promise<void> {
  const session = await page.context().newCDPSession(page)
  const start = Date.now()
  const sent = [...code, 'Enter'].flatMap((key, index) => {
    const timestamp = (start + index * gap) / 1000
    return [
      session.send('Input.dispatchKeyEvent', { type: 'keyDown', key, text: key === 'Enter' ? '\r' : key, timestamp }),
      session.send('Input.dispatchKeyEvent', { type: 'keyUp', key, timestamp }),
    ]
  })
  await Promise.all(sent)
  await session.detach()
}

/** Gives the phone NFC; call it before the page opens. `touch` waits until the app listens, then holds that tag to it. */
export async function fakeNfc(page: Page): Promise<{ touch(tagNumber: string): Promise<void> }> {
  await page.addInitScript(() => {
    const readers = new Set<object>()
    class NDEFReader {
      async scan({ signal }: { signal: AbortSignal }) {
        readers.add(this)
        signal.addEventListener('abort', () => readers.delete(this))
      }
    }
    Object.assign(window, { NDEFReader, nfcReaders: readers })
  })
  return {
    async touch(tagNumber) {
      const id = Buffer.alloc(4)
      id.writeUInt32LE(Number(tagNumber))
      await expect.poll(() => page.evaluate(() => (window as any).nfcReaders.size), 'the app listens for tags').toBeGreaterThan(0)
      await page.evaluate(
        (serialNumber) => [...(window as any).nfcReaders].forEach((reader) => reader.onreading({ serialNumber })),
        id.toString('hex').match(/../g)!.join(':'),
      )
    },
  }
}

/** Gives the phone a camera that may be used; call it before the page opens. It sees the code last shown; '' is none. */
export async function fakeCamera(page: Page): Promise<{ show(code: string, format?: Parameters<typeof drawCode>[1]): Promise<void> }> {
  await page.addInitScript(() => {
    const query = navigator.permissions.query.bind(navigator.permissions)
    navigator.permissions.query = async (asked) => (asked.name === 'camera' ? ({ state: 'granted' } as PermissionStatus) : query(asked))
    navigator.mediaDevices.getUserMedia = async () => {
      const canvas = Object.assign(document.createElement('canvas'), { width: 640, height: 480 })
      const context = canvas.getContext('2d')!
      const stream = canvas.captureStream()
      const timer = setInterval(() => {
        if (!stream.active) clearInterval(timer)
        context.fillStyle = '#fff'
        context.fillRect(0, 0, 640, 480)
        const picture: ImageBitmap | undefined = (window as any).beforeCamera
        if (picture) context.drawImage(picture, 20, 20, Math.min(picture.width, 600), Math.min(picture.height, 440))
      }, 100)
      return stream
    }
  })
  return {
    async show(code, format = 'QRCode') {
      await page.evaluate(
        async (bytes) =>
          void Object.assign(window, { beforeCamera: bytes && (await createImageBitmap(new Blob([Uint8Array.from(bytes)]))) }),
        code ? [...(await drawCode(code, format))] : undefined,
      )
    },
  }
}

/**
 * Confirms the open print sheet, chooses the account's cloud printer, and answers the text that came out of it. For
 * the first print of a test: the printer is remembered afterwards. `device.steer('printed')` lists all prints.
 */
export async function printInCloud(device: Device, { confirm = true } = {}): Promise<string> {
  const printed = () => device.steer<{ text: string }[]>('printed')
  const before = (await printed()).length
  if (confirm) await device.page.getByRole('button', { name: '确定打印' }).click()
  await device.page.getByRole('button', { name: '云端-前台小票机' }).click()
  await expect.poll(async () => (await printed()).length).toBe(before + 1)
  return (await printed()).at(-1)!.text
}
