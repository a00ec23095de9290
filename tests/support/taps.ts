import type { Locator } from '@playwright/test'
import type { Device } from './device'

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
