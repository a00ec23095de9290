import { platform } from './system'

/**
 * An iPhone magnifies the whole page for a field with text below 16 px, and leaves it so. It lets a page forbid that;
 * two fingers can still magnify.
 */
export function keepPageSize(): void {
  const viewport = document.querySelector<HTMLMetaElement>('meta[name=viewport]')
  if (viewport && platform === 'ios') viewport.content += ', maximum-scale=1'
}

/** Before Chrome 108 there is no "dvh", and "vh" counts the address bar in: the styles get the window's height from here. */
export function measureWindow(): void {
  if (CSS.supports('height', '1dvh')) return
  const measure = () => document.documentElement.style.setProperty('--dvh', `${innerHeight / 100}px`)
  addEventListener('resize', measure)
  measure()
}

/**
 * The keyboard never hides the field being typed in. Most phones make the window smaller for it; where it only covers
 * the window, the app gives way by itself. Then the field is scrolled to where it can be seen.
 */
export function keepFieldsInView(): void {
  const viewport = window.visualViewport
  const root = document.documentElement

  viewport?.addEventListener('resize', () => {
    // a magnified page shows less of itself too
    if (viewport.scale > 1.01) return
    const covered = Math.max(0, Math.round(root.clientHeight - viewport.height))
    root.style.setProperty('--keyboard', `${covered}px`)
    root.style.setProperty('--safe-bottom', covered ? '0px' : '')
    // the phone has moved the whole window up to show the field
    if (covered) window.scrollTo(0, 0)
    const field = document.activeElement
    if (field?.matches('input, textarea, [contenteditable]') && isCovered(field)) field.scrollIntoView({ block: 'center' })
  })
}

/** Outside the screen, or below something else such as a bar at the bottom. */
function isCovered(field: Element): boolean {
  const { left, top, width, height } = field.getBoundingClientRect()
  return !field.contains(document.elementFromPoint(left + width / 2, top + height / 2))
}
