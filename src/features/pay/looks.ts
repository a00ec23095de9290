import { onScopeDispose } from 'vue'

/** ms until the first look, and between two when nothing has happened for long */
const SOON = 5000
export const SELDOM = 180_000

/**
 * When the server is asked whether money has come: soon after the user has done something, then more and more rarely.
 * There is one rhythm for all sheets and the cashier desk, and each look asks only about what its page awaits.
 */
const looks = new Set<(isAnew: boolean) => unknown>()
let timer: ReturnType<typeof setTimeout> | undefined
/** ms from the next look to the one after it */
let pause = SOON
let lastAt = -SOON
let isTapped = false

function lookIn(ms: number): void {
  clearTimeout(timer)
  timer = setTimeout(lookAround, ms)
}

function lookAround(): void {
  lastAt = performance.now()
  lookIn(pause)
  pause = Math.min(2 * pause, SELDOM)
  for (const look of looks) void look(isTapped)
  isTapped = false
}

/** The rhythm begins anew: a payment has begun, or the user is back. */
export function beginLooks(): void {
  lookIn(SOON)
  pause = 2 * SOON
}

/** The same after a tap or a key, with a look at once unless there was one a moment ago. */
function lookAfterTap(): void {
  if (!looks.size) return
  lookIn(performance.now() - lastAt < SOON ? SOON : 0)
  pause = SOON
  isTapped = true
}
for (const type of ['click', 'keydown']) addEventListener(type, lookAfterTap, true)

/** Takes part for as long as the component stands whose setup asks for it. `isAnew`: the first look after a tap. */
export function useLooks(look: (isAnew: boolean) => unknown): void {
  looks.add(look)
  onScopeDispose(() => {
    looks.delete(look)
    if (!looks.size) clearTimeout(timer)
  })
}
