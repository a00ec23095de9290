import { onScopeDispose } from 'vue'
import { listenToScanner } from '@/runtime/hardware/key-scanner'
import { onHide, onShow, topPage, usePage, type Page } from '@/runtime/pages'

export interface HardScanHandle {
  stoped: boolean
  end(): void
}

const current = new WeakMap<Page, HardScanHandle>()

/**
 * What a page needs for the hand-held scanner, in its setup: `onHardScan((code) => check(code))`. It hears the scans
 * while the page is shown; nothing has to be stopped. In tests: `scanByHand(page, code)` of tests/support/hardware.
 */
export function onHardScan(callback: (code: string) => unknown): void {
  const page = usePage()
  let handle: HardScanHandle | undefined
  const stop = () => handle && $stopHardScan(handle)
  onShow(() => (handle = $startHardScan(callback, page)))
  onHide(stop)
  onScopeDispose(stop)
}

/** Listens until it is stopped or the page has gone. A page has one listener: a new one takes the place of the last. */
export function $startHardScan(callback: (code: string) => unknown, page = topPage.value): HardScanHandle {
  $stopHardScan((page && current.get(page)) ?? null)
  const unlisten = listenToScanner((code) => void callback(code))
  const stop = () => $stopHardScan(handle)
  const handle: HardScanHandle = {
    stoped: false,
    end() {
      unlisten()
      page?.hooks.unload.delete(stop)
    },
  }
  if (page) current.set(page, handle)
  page?.hooks.unload.add(stop)
  return handle
}

/** Without a handle it stops the listener of the page on top. Stopping twice is harmless. */
export function $stopHardScan(handle: HardScanHandle | null | undefined = topPage.value && current.get(topPage.value)): void {
  if (!handle || handle.stoped) return
  handle.stoped = true
  handle.end()
}
