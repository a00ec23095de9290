import { onScopeDispose, ref, type Ref } from 'vue'
import { afterDrawing } from '@/runtime/drawing'
import { onEvent } from '@/runtime/events'
import { onHide, onShow, usePage } from '@/runtime/pages'
import { gifManager, type AnimatedCard } from './gif-manager'

/** ms after the last scroll event */
const SETTLED = 500
/** the part of the screen, from its top, in which a card plays */
const PLAYING_PART = 0.3

function isInPlace({ top, bottom }: DOMRect): boolean {
  const limit = innerHeight * PLAYING_PART
  return (top >= 0 && top <= limit) || (bottom > 0 && bottom <= limit)
}

/**
 * Whether an animated cover should play: while its card stands in the upper part of the screen, on the page on top,
 * and no other card has begun after it. Pages that scroll tell by the event "gif-scroll-event".
 */
export function usePlayInView(element: Ref<HTMLElement | null>, animated: () => boolean): Ref<boolean> {
  const page = usePage()
  const active = ref(false)
  const card: AnimatedCard = { stop: () => (active.value = false) }
  let pending: ReturnType<typeof setTimeout> | undefined

  function stop(): void {
    clearTimeout(pending)
    card.stop()
    gifManager.clearCurrentPlaying(card)
  }

  function check(): void {
    if (!animated() || !page.shown) return
    const place = element.value?.getBoundingClientRect()
    if (!place?.height) return
    if (!isInPlace(place)) stop()
    else if (!active.value) {
      active.value = true
      gifManager.setCurrentPlaying(card)
    }
  }

  // measured only once the page stands on the screen
  onShow(() => afterDrawing(check))
  onHide(stop)
  onScopeDispose(stop)
  onEvent('gif-scroll-event', () => {
    clearTimeout(pending)
    pending = setTimeout(check, SETTLED)
  })
  return active
}
