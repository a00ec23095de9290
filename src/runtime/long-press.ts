import type { Directive } from 'vue'
import { ignoreFinger } from './pages/tap-shield'

const LONG_ENOUGH = 500
const actions = new WeakMap<HTMLElement, () => unknown>()

/**
 * `v-long-press="act"` acts when a finger stays on the element, and at its context-menu key. The finger taps nothing when
 * it is lifted then. `v-long-press.lifted` acts only at that moment: an iPhone gives its clipboard to no other.
 */
export const vLongPress: Directive<HTMLElement, () => unknown, 'lifted'> = {
  created(element, { value, modifiers }) {
    actions.set(element, value)
    let timer: ReturnType<typeof setTimeout> | undefined
    let state: 'free' | 'down' | 'held' | 'done' = 'free'

    const act = () => {
      state = 'done'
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
    element.addEventListener('pointerdown', () => {
      state = 'down'
      clearTimeout(timer)
      timer = setTimeout(hold, LONG_ENOUGH)
    })
    for (const end of ['pointerup', 'pointercancel', 'pointerleave']) element.addEventListener(end, () => clearTimeout(timer))
    for (const end of ['touchend', 'mouseup']) element.addEventListener(end, lift)
    element.addEventListener('contextmenu', (event) => {
      event.preventDefault()
      hold()
    })
  },
  beforeUpdate: (element, { value }) => void actions.set(element, value),
}
