import { topPage } from './stack'

/** What an element wants free above itself, for a head that sticks there. */
const marginOf = (element: Element) => parseFloat(getComputedStyle(element).scrollMarginTop) || 0

/** Scrolls the page on top, to an offset or to an element. */
export function pageScrollTo(target: { scrollTop?: number; selector?: string; duration?: number }): void {
  const scroller = topPage.value?.scroller
  if (!scroller) return
  const element = target.selector ? scroller.querySelector(target.selector) : null
  const top = element
    ? element.getBoundingClientRect().top - scroller.getBoundingClientRect().top + scroller.scrollTop - marginOf(element)
    : (target.scrollTop ?? 0)
  const calm = matchMedia('(prefers-reduced-motion: reduce)').matches || target.duration === 0
  scroller.scrollTo({ top, behavior: calm ? 'auto' : 'smooth' })
}

/** Starts the refresh of the page on top as a pull would. */
export function startPullDownRefresh(): void {
  if (topPage.value) topPage.value.refreshing = true
}

export function stopPullDownRefresh(): void {
  if (topPage.value) topPage.value.refreshing = false
}
