/*
 * Sends a page view to the monitor when a page first comes on top.
 */
import { watch } from 'vue'
import { topPage, type Page } from '@/runtime/pages'
import { $monitor } from '@/services/monitor'

/** Reports every page once, when it opens. */
export function reportPageViews(): void {
  // Going back makes an earlier page the top one again, which must not count twice. Weak, so
  // closed pages can be freed.
  const seen = new WeakSet<Page>()
  watch(
    topPage,
    (page) => {
      if (!page || seen.has(page)) return
      seen.add(page)
      $monitor().catch((error) => console.error('a page view could not be reported', error))
    },
    { immediate: true },
  )
}
