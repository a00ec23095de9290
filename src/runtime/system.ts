/** What the phone is, as the runtime knows it. */
export interface SystemInfo {
  platform: 'ios' | 'android'
  /** version of the runtime below the app */
  baseVersion: string
  /** height of the phone's status bar over the page, px */
  statusBarHeight: number
  windowWidth: number
  windowHeight: number
  pixelRatio: number
  model: string
  system: string
}

export const BASE_VERSION = '1.0.0'

/** An iPad with a desktop user agent is told from a Mac by its touch screen. */
export function platformOf(agent: string, touchPoints: number): SystemInfo['platform'] {
  return /iPhone|iPad|iPod/.test(agent) || (/Macintosh/.test(agent) && touchPoints > 1) ? 'ios' : 'android'
}

export const platform = platformOf(navigator.userAgent, navigator.maxTouchPoints)

export function systemInfo(): SystemInfo {
  const agent = navigator.userAgent
  return {
    platform,
    baseVersion: BASE_VERSION,
    statusBarHeight: safeAreaTop(),
    windowWidth: window.innerWidth,
    windowHeight: window.innerHeight,
    pixelRatio: window.devicePixelRatio,
    model: /; ([^;)]+?)(?: Build\/[^;)]*)?\)/.exec(agent)?.[1] ?? (platform === 'ios' ? 'iPhone' : 'Android'),
    system: /(?:Android|OS) [\d._]+/.exec(agent)?.[0].replace(/_/g, '.') ?? platform,
  }
}

function safeAreaTop(): number {
  const text = getComputedStyle(document.documentElement).getPropertyValue('--safe-top')
  const probe = document.createElement('div')
  probe.style.cssText = `position:fixed;visibility:hidden;height:${text || 'env(safe-area-inset-top, 0px)'}`
  document.body.append(probe)
  const height = probe.offsetHeight
  probe.remove()
  return height
}
