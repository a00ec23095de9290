import { clearVideoWatch } from '@/features/product/watched-videos'
import { launchScene } from '@/runtime/launch-options'
import { APP } from '@/runtime/pages'
import { setStorage } from '@/runtime/storage'
import { platform } from '@/runtime/system'
import { $callapi } from '@/services/api/api'
import { checkAppUpdate } from '@/services/update/update'
import { $checkAddress } from '@/services/user/address'
import { followCartBadge } from './cart-badge'
import { followForeground } from './foreground'
import { knowUser } from './known-user'
import { takeReferrer } from './launch-link'
import { restartOnNetworkReturn } from './network-return'
import { reportPageViews } from './page-views'
import { listenToPush, initAndroidApp } from './push'

const UPDATE_DELAY = 5000

/** What the app does once when it starts. None of it holds back the first page, and no step waits for another. */
export function launch(): void {
  setStorage('scene', launchScene())
  const ruid = takeReferrer()
  if (ruid) void $callapi(APP, 'user/setPromoteUser', { ruid })

  reportPageViews()
  clearVideoWatch()
  void loadUser()
  listenToPush()
  void initAndroidApp()
  setTimeout(() => void checkAppUpdate(APP, { awaited: false }), UPDATE_DELAY)
  if (platform === 'ios') restartOnNetworkReturn()
  followForeground()
  followCartBadge()
}

/** The store tells of the new user; here only the missing address is asked for. */
async function loadUser(): Promise<void> {
  if (await knowUser()) await $checkAddress(APP)
}
