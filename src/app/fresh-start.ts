import { computed, watch } from 'vue'
import { topPage, type Page } from '@/runtime/pages'
import { requestsDone } from '@/runtime/request'
import { reloadApp } from '@/runtime/restart'
import { isTelling } from '@/runtime/toast'
import { $restart } from '@/services/navigation/restart'
import { useUserStore } from '@/store/user'

/** A buyer who is locked to a sub-station is led from the tabs to its trading hall. */
const isHome = ({ row, route }: Page) => row.tab || (route === 'pages/mall/index' && !!useUserStore().user.lockwhid?.id)

/** Any other page, and any sheet, may hold what the user has typed. */
const isFree = computed(() => !!topPage.value && isHome(topPage.value) && !topPage.value.overlays.length)

export const hasNothingToLose = (): boolean => isFree.value

let isWaiting = false

/**
 * Starts the app anew, on the home page. Where that would cost the user something it waits until he comes to such a page
 * with nothing open, and leaves him there.
 */
export function startAnew(): void {
  if (isFree.value) return void $restart()
  if (isWaiting) return
  isWaiting = true
  // the user reads first what has become of his work
  const isDue = () => isFree.value && !isTelling.value
  const stop = watch(isDue, async (due) => {
    if (!due) return
    // what has been sent on the way here is answered
    await requestsDone()
    if (!isDue()) return
    stop()
    await reloadApp()
  })
}
