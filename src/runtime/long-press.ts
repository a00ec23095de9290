import type { Directive } from 'vue'

const LONG_ENOUGH = 500
const actions = new WeakMap<HTMLElement, () => unknown>()

/**
 * `v-long-press="act"` acts when a finger stays on the element, and at its context-menu key. The tap that ends the
 * press does not count as one.
 */
export const vLongPress: Directive<HTMLElement, () => unknown> = {
  created(element, { value }) {
    actions.set(element, value)
    let timer: ReturnType<typeof setTimeout> | undefined
    let held = false

    const act = () => {
      clearTimeout(timer)
      if (held) return
      held = true
      void actions.get(element)?.()
    }
    element.addEventListener('pointerdown', () => {
      held = false
      clearTimeout(timer)
      timer = setTimeout(act, LONG_ENOUGH)
    })
    for (const end of ['pointerup', 'pointercancel', 'pointerleave']) element.addEventListener(end, () => clearTimeout(timer))
    element.addEventListener('contextmenu', (event) => {
      event.preventDefault()
      act()
    })
    element.addEventListener(
      'click',
      (event) => {
        // a click by the keyboard has no count
        if (held && event.detail) event.stopImmediatePropagation()
        held = false
      },
      true,
    )
  },
  beforeUpdate: (element, { value }) => void actions.set(element, value),
}
