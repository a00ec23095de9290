import { onScopeDispose } from 'vue'
import { topPage, usePage } from '@/runtime/pages'
import { $clearInterval, $setInterval } from '@/services/navigation/interval'

const PERIOD = 5000

/** Looks for the result again and again while the paying page is on top. One look at a time. */
export function usePolling(look: () => Promise<unknown>): { start(): void; stop(): void } {
  const page = usePage()
  let id = 0

  function start(): void {
    let looking = false
    id ||= $setInterval(
      async () => {
        // another page of the same route may lie on top
        if (looking || topPage.value !== page) return
        looking = true
        await look()
        looking = false
      },
      PERIOD,
      'qx-readypay',
      page,
    )
  }

  function stop(): void {
    $clearInterval(id)
    id = 0
  }

  onScopeDispose(stop)
  return { start, stop }
}
