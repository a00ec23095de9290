import { nextTick, useTemplateRef, watch } from 'vue'
import { runHooks, type Page } from '@/runtime/pages'

/** Tells the page how it is scrolled, and puts it back where it was when it comes on top again. */
export function usePageScroll(page: Page) {
  const scroller = useTemplateRef<HTMLElement>('scroller')
  let toldAtHeight = 0

  function onScroll(): void {
    const element = scroller.value
    if (!element || !page.shown) return
    page.scrollTop = element.scrollTop
    runHooks(page.hooks.scroll, { scrollTop: element.scrollTop })
    const rest = element.scrollHeight - element.scrollTop - element.clientHeight
    if (rest > page.bottomDistance) toldAtHeight = 0
    else if (element.scrollHeight !== toldAtHeight) {
      toldAtHeight = element.scrollHeight
      runHooks(page.hooks.bottom)
    }
  }

  // known before anything on the page is mounted
  watch(scroller, (element) => (page.scroller = element), { flush: 'sync' })

  // some phones forget the offset of what they do not show
  watch(
    () => page.shown,
    async (shown) => {
      if (!shown) return
      await nextTick()
      const element = scroller.value
      if (element && element.scrollTop !== page.scrollTop) element.scrollTop = page.scrollTop
    },
  )

  return { onScroll }
}
