import type { Locator } from '@playwright/test'
import type { Device } from './device'

/** Two taps on one spot, as fast as a finger or `gap` ms apart, whatever stands there by then. */
export async function doubleTap({ page }: Device, target: Locator, gap = 0): Promise<void> {
  await target.tap({ trial: true })
  const { x, y, width, height } = (await target.boundingBox())!
  const tap = () => page.touchscreen.tap(x + width / 2, y + height / 2)
  await Promise.all([tap(), gap && page.waitForTimeout(gap)])
  await tap()
}
