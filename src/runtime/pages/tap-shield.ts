/** ms within which a change counts as the doing of a tap, and for which the spot is then covered */
const AFTER_TAP = 600
const COVERED = 350
const RADIUS = 36

let lastTap: { x: number; y: number; at: number } | undefined

// a key that presses a button counts no clicks
addEventListener(
  'click',
  ({ clientX, clientY, detail }) => (lastTap = detail ? { x: clientX, y: clientY, at: performance.now() } : undefined),
  true,
)

/**
 * Called when a page, a question or a panel comes or goes: the second half of a double tap was meant for what stood
 * there before, so the spot of the first takes no tap for a moment.
 */
export function shieldTap(): void {
  const tap = lastTap
  lastTap = undefined
  if (!tap || performance.now() - tap.at > AFTER_TAP) return
  const shield = document.createElement('div')
  shield.style.cssText = `position:fixed;z-index:2147483647;left:${tap.x - RADIUS}px;top:${tap.y - RADIUS}px;padding:${RADIUS}px`
  // nor does it take the focus from a field that has just got it
  shield.onmousedown = (event) => event.preventDefault()
  document.body.append(shield)
  // an animation begins with the next picture, however long a slow phone takes to draw it
  const remove = () => shield.remove()
  shield.animate({ opacity: [0, 0] }, COVERED).finished.then(remove, remove)
}
