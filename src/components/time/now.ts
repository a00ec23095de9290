import { ref, type Ref } from 'vue'
import { onShow } from '@/runtime/pages'
import { $setInterval } from '@/services/navigation/interval'

/**
 * The device's time in ms, read anew every second while the page is on top, and when it comes back. A template that
 * reads it is redrawn every second: read it in a `computed` that seldom changes, and leave figures to `qx-countdown`.
 */
export function useNow(): Readonly<Ref<number>> {
  const now = ref(Date.now())
  const read = () => void (now.value = Date.now())
  onShow(read)
  $setInterval(read, 1000)
  return now
}
