import type { PushService } from './push-service'
import { getStorage } from './storage'

/** The public key with which the server signs its pushes. Without one nothing can be sent, so nothing is asked for. */
const serverKey = (): string => getStorage<string>('_PUSHKEY') || import.meta.env.VITE_PUSH_KEY || ''

const isAllowed = () => Notification.permission === 'granted'

let service: PushService | undefined

/** Web Push, through a worker that does nothing else; nothing where the browser has none, or it is of no use. */
export function webPush(): PushService | undefined {
  const isThere = 'serviceWorker' in navigator && 'PushManager' in window && 'Notification' in window
  if (isThere && (serverKey() || isAllowed())) service ??= start()
  return service
}

function start(): PushService {
  const { serviceWorker } = navigator
  const worker = serviceWorker.register('./push-worker.js').then(() => serviceWorker.ready)
  let newClient: (() => void) | undefined

  /** The app works without push, whatever fails here. */
  async function withWorker<T>(work: (registration: ServiceWorkerRegistration) => T): Promise<Awaited<T> | undefined> {
    try {
      return await work(await worker)
    } catch (error) {
      console.warn('push is not at hand', error)
      return undefined
    }
  }

  const subscribe = () =>
    withWorker(async ({ pushManager }) => {
      if (!serverKey() || !isAllowed() || (await pushManager.getSubscription())) return
      await pushManager.subscribe({ userVisibleOnly: true, applicationServerKey: serverKey() })
      newClient?.()
    })

  const hear = (kind: 'tap' | 'arrival', listener: (payload: unknown) => void) =>
    serviceWorker.addEventListener('message', ({ data }) => data?.kind === kind && listener(data.payload))

  void subscribe()
  return {
    client: async () => ({ ...(await withWorker(({ pushManager }) => pushManager.getSubscription()))?.toJSON() }),
    onNewClient: (listener) => void (newClient = listener),
    // a refusal can only be taken back in the browser's own settings, which no page can open
    isEnabled: () => Notification.permission !== 'default',
    openSettings: () => void Notification.requestPermission().then(subscribe),
    clear: () => void withWorker(async (registration) => (await registration.getNotifications()).forEach((each) => each.close())),
    onTap(listener) {
      hear('tap', listener)
      // the tap that has started the app waits for this
      void withWorker(({ active }) => active?.postMessage('listening'))
    },
    onArrival: (listener) => hear('arrival', listener),
    post: ({ title, content, payload }) =>
      void withWorker((registration) => registration.showNotification(title, { body: content, data: payload, silent: true })),
  }
}
