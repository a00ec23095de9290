import type { Actor } from './actor'
import { pageOf } from './stack'

/** What an element wants free above itself, for a head that sticks there. */
const marginOf = (element: Element) => parseFloat(getComputedStyle(element).scrollMarginTop) || 0

/** Scrolls a page, to an offset or to an element. */
export function pageScrollTo(by: Actor, target: { scrollTop?: number; selector?: string; duration?: number }): void {
  const scroller = pageOf(by)?.scroller
  if (!scroller) return
  const element = target.selector ? scroller.querySelector(target.selector) : null
  const top = element
    ? element.getBoundingClientRect().top - scroller.getBoundingClientRect().top + scroller.scrollTop - marginOf(element)
    : (target.scrollTop ?? 0)
  const calm = matchMedia('(prefers-reduced-motion: reduce)').matches || target.duration === 0
  scroller.scrollTo({ top, behavior: calm ? 'auto' : 'smooth' })
}
