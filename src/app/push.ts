import { APP } from '@/runtime/pages'
import { pushService } from '@/runtime/push'
import { platform } from '@/runtime/system'
import { registerClient } from '@/services/device/push-client'
import { $query } from '@/services/dialogs/dialogs'
import { useUserStore } from '@/store/user'
import { handleNotify, readNotice } from './notices'

/** Hears taps on notifications, and messages that come while the app runs, for as long as it runs. */
export function listenToPush(): void {
  const push = pushService()
  if (!push) return
  push.clear()
  push.onTap((payload) => {
    const notice = readNotice(payload)
    if (!notice) return
    const { sound: _heardAlready, ...rest } = notice
    handleNotify(rest)
  })
  push.onNewClient?.(() => useUserStore().user.id && void registerClient())
  push.onArrival(platform === 'ios' ? postAgain : handleNotify)
}

/** An iPhone shows nothing for a message that comes while the app runs: it waits in the tray until it is tapped. */
function postAgain(payload: unknown): void {
  const notice = readNotice(payload)
  console.info('notice for the tray', notice)
  if (!notice) return
  const { link, type, title = '', content = '' } = notice
  const target = link ? { link, ...(type && { type }) } : {}
  pushService()!.post({ title, content, payload: JSON.stringify(target) })
}

/** Android phones may have the app's notifications off without the user knowing. */
export async function initAndroidApp(): Promise<void> {
  const push = pushService()
  if (!push || platform !== 'android' || (await push.isEnabled())) return
  if (await $query(APP, '打开APP通知权限，及时获取通知消息？')) push.openSettings()
}
