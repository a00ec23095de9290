import { launchArgument } from '@/runtime/launch-options'
import { APP } from '@/runtime/pages'
import { $goto } from '@/services/links/goto'
import { $getCurrentPath } from '@/services/navigation/navigation'
import { startAnew } from './fresh-start'

const HOUR = 3_600_000
const MOST_HOURS = 6
const OPEN_DELAY = 200

let lastShowTime = Date.now()
let lastPath = ''

/** Watches the app come to the front: now, and at every return. */
export function followForeground(): void {
  const onVisible = () => {
    if (document.visibilityState === 'visible') comeToFront()
  }
  document.addEventListener('visibilitychange', onVisible)
  onVisible()
}

/** An app that has not been looked at for long starts anew, with fresh data and the newest version. */
function comeToFront(): void {
  if ((Date.now() - lastShowTime) / HOUR > MOST_HOURS) startAnew()
  else lastShowTime = Date.now()
  handleLuanchArgs(pathOf(launchArgument))
}

/** "vandoro://pages/mall/detail?id=1" → "/pages/mall/detail?id=1" */
const pathOf = (argument: string): string => /:\/(\/.*)/.exec(argument)?.[1] ?? ''

/** Opens the page that a link from outside names. The phone names the same link at every return: it opens once. */
export function handleLuanchArgs(path: string): void {
  if (!path) return
  setTimeout(() => {
    if (!path.startsWith('/pages/') || path === $getCurrentPath() || path === lastPath) return
    lastPath = path
    void $goto(APP, path)
  }, OPEN_DELAY)
}
