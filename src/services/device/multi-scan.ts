import { markRaw, shallowRef, watch } from 'vue'
import type { ScannedCode } from '@/runtime/camera/code-reader'
import { needCode } from '@/runtime/need-code'
import { pageOf, topPage, type Actor } from '@/runtime/pages'
import { $sleep } from '@/services/timing/sleep'

export interface MultiScanOptions {
  /** gets one code at a time; an answer that is not truthy closes the scanner */
  callback?: (hit: { scanType: ScannedCode['type']; result: string }) => unknown
  /** ms from that answer until the next code is looked for */
  interval?: number
}

/** `flash` and `stopped` are reactive. */
export interface MultiScanHandle {
  /** px; the strip begins below the title bar and covers `height` of the page's content */
  readonly top: number
  readonly width: number
  readonly height: number
  readonly flash: boolean
  readonly stopped: boolean
  /** answers whether the torch is on now; it stays off where the camera has none */
  toggleFlash(): Promise<boolean>
  close(): void
}

/**
 * Scans code after code, in a strip over the top third of the page, until `$stopMutilScan`, a falsy answer, or another
 * page comes on top:
 *
 *     scanner.value = await $startMutilScan({ callback: async ({ result }) => (await check(result), true) })
 *
 * The page makes room for `scanner.height` and draws the torch button (`flash`, `toggleFlash`). In tests:
 * `fakeCamera(page)` of tests/support/hardware. Nothing when the scanner's code does not come.
 */
export async function $startMutilScan(
  by: Actor,
  { callback, interval = 1000 }: MultiScanOptions = {},
): Promise<MultiScanHandle | undefined> {
  const page = pageOf(by)!
  const scanner = await needCode(() => import('@/runtime/camera/strip'))
  if (!scanner) return undefined
  const stopped = shallowRef(false)
  const strip = scanner.openStrip(page, async ({ type, text }) => {
    if (callback && !(await callback({ scanType: type, result: text }))) return close()
    await $sleep(interval)
  })
  const unwatch = watch(topPage, close)
  function close(): void {
    if (stopped.value) return
    stopped.value = true
    unwatch()
    strip.close()
  }
  if (topPage.value !== page) close()

  const isLit = () => !stopped.value && !!strip.camera.light
  return markRaw({
    ...strip.box,
    get flash() {
      return isLit()
    },
    get stopped() {
      return stopped.value
    },
    async toggleFlash() {
      if (strip.camera.light !== undefined) await strip.camera.switchLight().catch(() => {})
      return isLit()
    },
    close,
  })
}

export async function $stopMutilScan(handle: MultiScanHandle | null | undefined): Promise<void> {
  handle?.close()
}
