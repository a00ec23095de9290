import { networkState, onNetworkChange } from '@/runtime/network'
import { topPage } from '@/runtime/pages'
import { getStorage, setStorage } from '@/runtime/storage'
import { $restart } from '@/services/navigation/restart'

const DAY = 86_400_000

/** Any other page, and any sheet, may hold what the user has typed. */
const hasNothingToLose = () => !!topPage.value?.row.tab && !topPage.value.overlays.length

/** An iPhone that was without a network starts the app anew when it is back, once a day at most. */
export function restartOnNetworkReturn(): void {
  let connected = networkState().isConnected
  onNetworkChange(({ isConnected }) => {
    const returned = isConnected && !connected
    connected = isConnected
    const last = parseInt(getStorage('lastrestart'), 10) || 0
    if (!returned || !hasNothingToLose() || Date.now() - last <= DAY) return
    setStorage('lastrestart', Date.now())
    void $restart()
  })
}
