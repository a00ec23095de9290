import { onScopeDispose, ref, watch, type Ref } from 'vue'
import { $doing, $done } from '@/services/dialogs'

/** time in which the content of a panel is drawn before it slides in, ms */
const DRAWING_TIME = 100

/** Follows the wish to see a panel: it opens a moment later, under the busy overlay, and closes at once. */
export function useLateOpen(wanted: () => boolean | undefined): Ref<boolean> {
  const open = ref(false)
  let timer: ReturnType<typeof setTimeout> | undefined

  function stopWaiting(): void {
    if (!timer) return
    clearTimeout(timer)
    timer = undefined
    $done()
  }

  watch(
    wanted,
    (wish) => {
      stopWaiting()
      open.value = false
      if (!wish) return
      $doing()
      timer = setTimeout(() => {
        stopWaiting()
        open.value = true
      }, DRAWING_TIME)
    },
    { immediate: true, flush: 'post' },
  )
  onScopeDispose(stopWaiting)
  return open
}
