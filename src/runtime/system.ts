/** What the phone is, as the runtime knows it. */

/** version of the runtime below the app */
export const BASE_VERSION = '1.0.0'

/** An iPad with a desktop user agent is told from a Mac by its touch screen. */
export function platformOf(agent: string, touchPoints: number): 'ios' | 'android' {
  return /iPhone|iPad|iPod/.test(agent) || (/Macintosh/.test(agent) && touchPoints > 1) ? 'ios' : 'android'
}

export const platform = platformOf(navigator.userAgent, navigator.maxTouchPoints)

/** The phone's model, where the browser tells it. */
export function phoneModel(): string {
  const agent = navigator.userAgent
  if (platform === 'ios') return /iPhone|iPod/.exec(agent)?.[0] ?? 'iPad'
  return /; ([^;)]+?)(?: Build\/[^;)]*)?\)/.exec(agent)?.[1] ?? 'Android'
}

/** Height of the phone's status bar over the page, px. */
export function statusBarHeight(): number {
  const probe = document.createElement('div')
  probe.style.cssText = 'position:fixed;visibility:hidden;height:var(--safe-top)'
  document.body.append(probe)
  const height = probe.offsetHeight
  probe.remove()
  return height
}
