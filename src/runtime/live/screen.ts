import { onScopeDispose } from 'vue'
import { onHide, onShow } from '../pages'

/** Keeps the screen from going dark while the calling component's page is on top. */
export function keepScreenOn(): void {
  let lock: Promise<WakeLockSentinel | undefined> | undefined
  const release = () => void lock?.then((held) => held?.release())
  onShow(() => {
    release()
    lock = navigator.wakeLock?.request('screen').catch(() => undefined)
  })
  onHide(release)
  onScopeDispose(release)
}

/** px by which the window grows at least when a keyboard goes */
const KEYBOARD = 120

/** A keyboard can be put away without its field losing the focus. */
export function onKeyboardGone(hook: () => void): void {
  const viewport = window.visualViewport
  let height = viewport?.height ?? 0
  const look = () => {
    if (viewport!.height - height > KEYBOARD) hook()
    height = viewport!.height
  }
  viewport?.addEventListener('resize', look)
  onScopeDispose(() => viewport?.removeEventListener('resize', look))
}
