/** ms within which a change counts as the doing of a tap, and for which the spot is then covered */
const AFTER_TAP = 600
const COVERED = 350
const RADIUS = 36
/** ms for which nothing takes a tap after a change that a foreign page may have timed */
const GUARDED = 1000

let lastTap: { x: number; y: number; at: number } | undefined
/** ms for which the next change is guarded, once a hosted page may have brought it about */
let guardNext = 0
/** while it stands, every tap meets the page's bare ground, on which a swipe still scrolls */
const guard = document.createElement('style')
guard.textContent = '#app *{pointer-events:none!important}#app .page-body{pointer-events:auto!important}'
let guarding: Animation | undefined
/** the finger that is or was down last; an ignored one taps nothing when it is lifted */
let finger = { isDown: false, isTouch: false, isIgnored: false }

addEventListener(
  'pointerdown',
  (event) => event.isPrimary && (finger = { isDown: true, isTouch: event.pointerType !== 'mouse', isIgnored: false }),
  true,
)
for (const end of ['pointerup', 'pointercancel'])
  addEventListener(end, (event) => (event as PointerEvent).isPrimary && (finger.isDown = false), true)

// a touch takes the focus only now, and would close a keyboard that it has just opened
for (const type of ['mousedown', 'click'] as const)
  addEventListener(
    type,
    (event) => {
      // a key that presses a button counts no clicks
      if (!finger.isIgnored || !event.detail) return
      event.preventDefault()
      event.stopImmediatePropagation()
    },
    true,
  )

addEventListener(
  'click',
  ({ clientX, clientY, detail, isTrusted, target }) => {
    lastTap = detail ? { x: clientX, y: clientY, at: performance.now() } : undefined
    if (isTrusted && !guard.isConnected && !(target instanceof HTMLElement && 'shield' in target.dataset)) guardNext = 0
  },
  true,
)

/** What a long press has opened is not tapped by the finger that comes up from it, wherever that is by then. */
export function ignoreFinger(): void {
  finger.isIgnored ||= finger.isDown
}

/**
 * A tap inside a frame cannot be seen from here. Until the next tap on the app itself, or the user's step back, nothing
 * takes a tap at first when something comes or goes: for a moment, as after any tap, and for longer where the page in the
 * frame is not trusted, for it chooses the moment.
 */
export function noteUnseenTap(isTrusted: boolean): void {
  guardNext = isTrusted ? COVERED : GUARDED
}

/**
 * The user's own step back is nothing that a hosted page has brought up. But some browsers let a page in a frame take
 * that step too, between the halves of a double tap.
 */
export function noteStepBack(): void {
  if (guardNext) guardAll(COVERED)
  guardNext = 0
}

/**
 * Called when a page, a question or a panel comes or goes: the second half of a double tap was meant for what stood
 * there before, so the spot of the first takes no tap for a moment. Nor does a finger that is down just then tap.
 */
export function shieldTap(): void {
  if (finger.isTouch) ignoreFinger()
  if (guardNext) guardAll(guardNext)
  else if (lastTap && performance.now() - lastTap.at <= AFTER_TAP) coverSpot(lastTap)
}

/**
 * Called when listed rows move or go by themselves: a finger that is down or on its way was meant for the row that stood
 * there before.
 */
export function guardRows(): void {
  if (finger.isTouch) ignoreFinger()
  guardAll(Math.max(guardNext, COVERED))
}

function coverSpot({ x, y }: { x: number; y: number }): void {
  const shield = document.createElement('div')
  shield.style.cssText = `position:fixed;z-index:2147483647;left:${x - RADIUS}px;top:${y - RADIUS}px;padding:${RADIUS}px`
  // a tap that it has swallowed is none on the app
  shield.dataset.shield = ''
  // nor does it take the focus from a field that has just got it
  shield.onmousedown = (event) => event.preventDefault()
  document.body.append(shield)
  // an animation begins with the next picture, however long a slow phone takes to draw it
  const remove = () => shield.remove()
  shield.animate({ opacity: [0, 0] }, COVERED).finished.then(remove, remove)
}

function guardAll(ms: number): void {
  document.head.append(guard)
  guarding?.cancel()
  guarding = document.body.animate(null, ms)
  // a cancelled one leaves the guard to its successor
  guarding.finished.then(
    () => guard.remove(),
    () => {},
  )
}
