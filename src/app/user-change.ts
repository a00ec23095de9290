import { watch } from 'vue'
import { APP, dismissPages, renewTabs, resetTabBar, topPage } from '@/runtime/pages'
import { followAccount, onExpiry, onUserLeft } from '@/services/api/account'
import { $lazy, forgetLazyApiData } from '@/services/api/lazy'
import { noteBuyer } from '@/services/changes/buyer'
import { registerClient } from '@/services/device/push-client'
import { $showToast } from '@/services/dialogs/dialogs'
import { $getQxTrack } from '@/services/monitor'
import { checkUserArea, followZone } from '@/services/user/zone'
import { onUserSet } from '@/store/user'
import type { User } from '@/types/account/user'
import { isUserKnown } from './known-user'
import { attachUser, followNoticeBus } from './notice-bus'

let lastUserId = 0
/** the settings have had no answer for him */
let lacksSettings = false

export function followUser(): void {
  onUserLeft(resetTabBar)
  onUserLeft(dismissPages)
  onExpiry(() => {
    $showToast('登录已过期', 'none', 3000, false)
    if (!lastUserId) return
    resetTabBar()
    renewTabs()
  })
  onUserSet((user) => void handleUserChange(user))
  watch(topPage, () => lacksSettings && void followSettings(lastUserId))
  // another tab may change the account or the zone; one that sleeps meanwhile is not told
  for (const event of ['storage', 'pageshow', 'visibilitychange']) addEventListener(event, followTabs, true)
}

function followTabs(): void {
  void followAccount()
  followZone()
}

/** Runs once for every change of the signed-in user. Where one follows another, only the newest is told further. */
async function handleUserChange(user?: User | null): Promise<void> {
  const id = user?.id || 0
  if (id === lastUserId) return
  lastUserId = id
  // what came before the user was known came for him
  if (isUserKnown.value) noteBuyer()
  forgetLazyApiData()
  void tellTracker()
  void registerClient()
  await followSettings(id)
}

/** Notices reach the user from now on, and his zone is known. Without an answer it is tried again on the next page. */
async function followSettings(id: number): Promise<void> {
  lacksSettings = false
  const setting = await $lazy('setting').catch(() => undefined)
  if (setting) followNoticeBus(setting.eventbus)
  if (id !== lastUserId) return
  lacksSettings = !setting
  await attachUser(id)
  if (setting) await checkUserArea(APP)
}

async function tellTracker(): Promise<void> {
  const tracker = await $getQxTrack()
  if (lastUserId) tracker?.login(lastUserId)
  else tracker?.logout()
}
