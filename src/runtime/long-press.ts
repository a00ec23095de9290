import type { Directive } from 'vue'
import { ignoreFinger } from './pages/tap-shield'

const LONG_ENOUGH = 500
/** px that a resting finger may move; browsers do not tell of every swipe, as where nothing scrolls */
const STILL = 10
/** bound to what is pressed long: the phone's own menu would lie over the app's */
export const withoutSystemMenu = {
  style: { '-webkit-touch-callout': 'none' },
  onContextmenu: (event: MouseEvent) => (event as PointerEvent).pointerType === 'touch' && event.preventDefault(),
}
const actions = new WeakMap<HTMLElement, () => unknown>()

/**
 * `v-long-press="act"` acts when a finger rests on the element, and at its context-menu key. The finger taps nothing when
 * it is lifted then. `v-long-press.lifted` acts only at that moment: an iPhone gives its clipboard to no other.
 */
export const vLongPress: Directive<HTMLElement, () => unknown, 'lifted'> = {
  created(element, { value, modifiers }) {
    actions.set(element, value)
    element.style.setProperty('-webkit-touch-callout', 'none')
    let timer: ReturnType<typeof setTimeout> | undefined
    let state: 'free' | 'down' | 'held' | 'over' = 'free'
    let start = { x: 0, y: 0 }

    const end = () => {
      clearTimeout(timer)
      state = 'over'
    }
    const act = () => {
      end()
      void actions.get(element)?.()
    }
    const hold = () => {
      clearTimeout(timer)
      ignoreFinger()
      if (state === 'down' && modifiers.lifted) state = 'held'
      else if (state === 'down' || state === 'free') act()
    }
    const lift = () => {
      if (state === 'held') act()
      state = 'free'
    }
    element.addEventListener('pointerdown', ({ clientX: x, clientY: y }) => {
      start = { x, y }
      state = 'down'
      clearTimeout(timer)
      timer = setTimeout(hold, LONG_ENOUGH)
    })
    element.addEventListener('pointermove', ({ clientX, clientY }) => {
      if (state !== 'free' && Math.hypot(clientX - start.x, clientY - start.y) > STILL) end()
    })
    element.addEventListener('pointercancel', end)
    for (const type of ['pointerup', 'pointerleave']) element.addEventListener(type, () => clearTimeout(timer))
    for (const type of ['touchend', 'mouseup']) element.addEventListener(type, lift)
    element.addEventListener('contextmenu', (event) => {
      event.preventDefault()
      hold()
    })
  },
  beforeUpdate: (element, { value }) => void actions.set(element, value),
}
