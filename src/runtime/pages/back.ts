import { onScopeDispose, watch } from 'vue'
import { ENTRY_PAGE } from './address'
import { earlier, leaveOnlyPage } from './earlier'
import { usePage } from './hooks'
import { runHooks, type Page } from './page'
import { navigateBack, stack, topPage } from './stack'
import { noteStepBack, shieldTap } from './tap-shield'

/**
 * The user's step back, by the phone's button, a gesture or the title bar: it closes what lies open above the page
 * first; then the page may refuse it. Tells whether there is still something to go back from.
 */
export function requestBack(): boolean {
  const page = topPage.value
  if (!page) return false
  noteStepBack()
  const close = page.overlays[page.overlays.length - 1]
  if (close) {
    close()
    return true
  }
  if (runHooks(page.hooks.back).includes(true)) return true
  if (stack.length + earlier.length < 2) return false
  page.steppedBack = true
  if (stack.length > 1) navigateBack()
  else leaveOnlyPage(ENTRY_PAGE)
  return true
}

/** The title bar's arrow: where no page is or was below, it leads to the home tab. */
export function tapBack(home: string): void {
  if (!requestBack()) leaveOnlyPage(home)
}

/** Marks something open above a page, so that a step back closes it first. The result ends the mark. */
export function coverPage(page: Page, close: () => void): () => void {
  page.overlays.push(close)
  shieldTap()
  return () => {
    const index = page.overlays.indexOf(close)
    if (index < 0) return
    page.overlays.splice(index, 1)
    shieldTap()
  }
}

/** The same for a component that shows and hides a sheet, a drawer or a dialog. */
export function useBackClose(isOpen: () => boolean, close: () => void): void {
  const page = usePage()
  let end: (() => void) | undefined
  const release = () => {
    end?.()
    end = undefined
  }
  watch(
    isOpen,
    (open) => {
      release()
      if (open) end = coverPage(page, close)
    },
    { immediate: true },
  )
  onScopeDispose(release)
}
