/** Brings pushed notices to the app, or into the tray while it is not in front. It answers no requests and keeps nothing. */
const home = self.registration.scope
const LONGEST_START = 30_000

/** gets the app's window as soon as that listens */
let onListening

async function appWindows() {
  const windows = await self.clients.matchAll({ type: 'window', includeUncontrolled: true })
  return windows.filter(({ url, frameType }) => frameType !== 'nested' && [home, `${home}index.html`].includes(url.split(/[?#]/)[0]))
}

function noticeOf(payload) {
  try {
    return JSON.parse(payload) ?? {}
  } catch {
    return { content: payload }
  }
}

async function arrive(payload) {
  const inFront = (await appWindows()).find(({ visibilityState }) => visibilityState === 'visible')
  if (inFront) return inFront.postMessage({ kind: 'arrival', payload })
  const { title, content } = noticeOf(payload)
  await self.registration.showNotification(title || 'Vandoro', { body: content || '', icon: 'static/images/logo.png', data: payload })
}

async function tap(payload) {
  const [open] = await appWindows()
  if (open) {
    open.postMessage({ kind: 'tap', payload })
    return open.focus().catch(() => {})
  }
  // not in the address, where anybody's link could put a notice
  const started = new Promise((resolve) => {
    onListening = resolve
    setTimeout(resolve, LONGEST_START)
  })
  await self.clients.openWindow(home)
  const app = await started
  app?.postMessage({ kind: 'tap', payload })
}

self.addEventListener('install', () => self.skipWaiting())
self.addEventListener('message', ({ data, source }) => data === 'listening' && onListening?.(source))
self.addEventListener('push', (event) => event.waitUntil(arrive(event.data?.text() ?? '')))
self.addEventListener('notificationclick', (event) => {
  event.notification.close()
  event.waitUntil(tap(event.notification.data))
})
