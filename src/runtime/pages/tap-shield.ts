/** ms within which a change counts as the doing of a tap, and for which the spot is then covered */
const AFTER_TAP = 600
const COVERED = 350
const RADIUS = 36
/** ms for which the whole screen is covered */
const ALL_COVERED = 1000

let lastTap: { x: number; y: number; at: number } | undefined
let isTapUnseen = false

addEventListener(
  'click',
  ({ clientX, clientY, detail, isTrusted, target }) => {
    // a key that presses a button counts no clicks
    lastTap = detail ? { x: clientX, y: clientY, at: performance.now() } : undefined
    if (isTrusted && !(target instanceof HTMLElement && 'shield' in target.dataset)) isTapUnseen = false
  },
  true,
)

/**
 * A tap inside a frame cannot be seen from here, and the page in it chooses the moment. Until the next tap on the app
 * itself, whatever comes or goes takes no tap anywhere at first.
 */
export function noteUnseenTap(): void {
  isTapUnseen = true
}

/**
 * Called when a page, a question or a panel comes or goes: the second half of a double tap was meant for what stood
 * there before, so the spot of the first takes no tap for a moment.
 */
export function shieldTap(): void {
  const tap = lastTap
  lastTap = undefined
  if (isTapUnseen) cover('inset:0', ALL_COVERED)
  else if (tap && performance.now() - tap.at <= AFTER_TAP)
    cover(`left:${tap.x - RADIUS}px;top:${tap.y - RADIUS}px;padding:${RADIUS}px`, COVERED)
}

function cover(place: string, ms: number): void {
  const shield = document.createElement('div')
  shield.style.cssText = `position:fixed;z-index:2147483647;${place}`
  // a tap that it has swallowed is none on the app
  shield.dataset.shield = ''
  // nor does it take the focus from a field that has just got it
  shield.onmousedown = (event) => event.preventDefault()
  document.body.append(shield)
  // an animation begins with the next picture, however long a slow phone takes to draw it
  const remove = () => shield.remove()
  shield.animate({ opacity: [0, 0] }, ms).finished.then(remove, remove)
}
