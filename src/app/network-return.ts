import { networkState, onNetworkChange } from '@/runtime/network'
import { getStorage, setStorage } from '@/runtime/storage'
import { $restart } from '@/services/navigation/restart'
import { hasNothingToLose } from './fresh-start'

const DAY = 86_400_000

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
