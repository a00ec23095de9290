import type { Locator } from '@playwright/test'
import { expect, type Device } from './device'

/**
 * Two taps on one spot, as fast as a finger, whatever stands there by then. Animations stand still in between, so a
 * busy machine makes no slow finger, and `between` can wait for what a quick server would have done by then.
 */
export async function doubleTap({ page }: Device, target: Locator, between?: () => Promise<void>): Promise<void> {
  await target.tap({ trial: true })
  const { x, y, width, height } = (await target.boundingBox())!
  const tap = () => page.touchscreen.tap(x + width / 2, y + height / 2)
  const browser = await page.context().newCDPSession(page)
  await browser.send('Animation.setPlaybackRate', { playbackRate: 0 })
  await tap()
  await between?.()
  await tap()
  await browser.send('Animation.setPlaybackRate', { playbackRate: 1 })
}

/** A finger that draws the page down. With the API name that it should load: until that has come. */
export async function pull(device: Device, { loads, x = 195, y = 300 }: { loads?: string; x?: number; y?: number } = {}): Promise<void> {
  const before = loads && (await device.calls(loads)).length
  // the busy overlay takes every touch
  await expect(device.page.locator('.van-toast--loading')).toBeHidden()
  const finger = await device.page.context().newCDPSession(device.page)
  for (const [type, by] of [['touchStart', 0], ...[40, 90, 150, 220, 300].map((way) => ['touchMove', way] as const)] as const)
    await finger.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x, y: y + by }] })
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await finger.detach()
  if (!loads) return
  await expect.poll(async () => (await device.calls(loads)).length).toBeGreaterThan(Number(before))
  await expect(device.top.locator('.van-pull-refresh__head')).toBeEmpty()
}

/** A finger that stays at a spot until `opened` has come under it, and is lifted then. */
export async function hold({ page }: Device, spot: { x: number; y: number }, opened: Locator): Promise<void> {
  const browser = await page.context().newCDPSession(page)
  await browser.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [spot] })
  const isUnder = (element: Element, { x, y }: typeof spot) => element.contains(document.elementFromPoint(x, y))
  await expect.poll(() => opened.evaluate(isUnder, spot)).toBe(true)
  await browser.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}
