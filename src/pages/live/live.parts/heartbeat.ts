import { onScopeDispose } from 'vue'
import { onHide, onShow } from '@/runtime/pages'
import { oneAtATime } from '@/services/timing/one-at-a-time'

const START_AFTER = 500
const TICK = 1000

/** Beats once in a period while the page is on top, and soon after it has come there; never before the last is answered. */
export function useHeartbeat(period: number, beat: () => Promise<void>): void {
  let timer: ReturnType<typeof setTimeout> | undefined
  let lastHeartBeat = 0

  const send = oneAtATime(() => {
    lastHeartBeat = Date.now()
    return beat()
  })

  function tick(): void {
    timer = setTimeout(tick, TICK)
    if (Date.now() - lastHeartBeat > period) void send()
  }

  const stop = () => clearTimeout(timer)
  onShow(() => {
    stop()
    lastHeartBeat = 0
    timer = setTimeout(tick, START_AFTER + TICK)
  })
  onHide(stop)
  onScopeDispose(stop)
}
