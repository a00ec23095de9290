/*
 * Mounts the camera as a Vue app of its own in the page's layer; the caller gets its box and
 * instance, and must end it with `close`.
 */
import { createApp } from 'vue'
import type { Page } from '../pages'
import type { ScannedCode } from './code-reader'
import CodeStrip from './code-strip.vue'

/** Lays the camera over the top third of a page, below its title bar. */
export function openStrip(page: Page, read: (code: ScannedCode) => unknown) {
  const { offsetTop: top = 0, clientWidth: width = 0, clientHeight = 0 } = page.scroller ?? {}
  // Whole pixels, rounded down: 700 gives 233, and a page without a scroller 0.
  const height = Math.floor(clientHeight / 3)
  const place = page.layer.appendChild(document.createElement('div'))
  const strip = createApp(CodeStrip, { top, height, read })
  const camera = strip.mount(place) as InstanceType<typeof CodeStrip>
  return {
    box: { top, width, height },
    camera,
    close(): void {
      // Removing the element alone would leave the component mounted.
      strip.unmount()
      place.remove()
    },
  }
}
