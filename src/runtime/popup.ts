import { createApp, ref, watch, type VNode } from 'vue'
import { coverPage, topPage } from './pages'

export interface PopupState {
  show: boolean
  'onUpdate:show': (show: boolean) => void
  onClosed: () => void
}

/**
 * Shows a popup that no page holds, above the page on top. `draw` hands the state on to one of the kit's popups. A
 * step back closes it first, and so does a change of page. `onClose` is told as it begins to go; resolves when it has gone.
 */
export function openPopup(draw: (state: PopupState) => VNode, onClose?: () => void): Promise<void> {
  return new Promise((resolve) => {
    const show = ref(false)
    const close = () => {
      show.value = false
      uncover?.()
      onClose?.()
    }
    const uncover = topPage.value && coverPage(topPage.value, close)
    const unwatch = watch(topPage, close)
    const place = document.createElement('div')
    document.querySelector('#app')!.append(place)
    const onClosed = () => {
      unwatch()
      popup.unmount()
      place.remove()
      resolve()
    }
    const popup = createApp(() => draw({ show: show.value, 'onUpdate:show': close, onClosed }))
    popup.mount(place)
    // the kit's popups prepare themselves when they see it change
    show.value = true
  })
}
