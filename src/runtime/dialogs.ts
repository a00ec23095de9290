import { closeDialog, showDialog } from 'vant'
import 'vant/es/dialog/style'
import { ref, watch } from 'vue'
import { coverPage, isGone, presentEra, topPage, type Actor } from './pages'

export interface ModalRequest {
  title: string
  content: string
  showCancel?: boolean
  cancelText?: string
  confirmText?: string
  cancelColor?: string
  confirmColor?: string
  /** what it says may become untrue by itself: then it goes */
  isUntrue?: () => boolean
}

export interface ModalResult {
  confirm: boolean
  cancel: boolean
}

/** Whether a question or message waits for the user. */
export const isAsking = ref(false)

let lastModal: Promise<unknown> = Promise.resolve()

/**
 * Asks with one or two buttons, one question after another. One that is closed by a step back answers neither, nor
 * does one whose page has gone or lies under another by now. A mere message is shown whatever became of its page, but
 * not to the next user.
 */
export function openModal(by: Actor, request: ModalRequest): Promise<ModalResult> {
  const era = presentEra()
  const wasOnTop = !!by.page && by.page === topPage.value
  const isOutOfSight = () => isGone(by) || (wasOnTop && by.page !== topPage.value)
  const isMoot = () => era !== presentEra() || (request.showCancel !== false && isOutOfSight()) || !!request.isUntrue?.()
  const modal = lastModal.then(() => (isMoot() ? { confirm: false, cancel: false } : showModal(request, isMoot)))
  lastModal = modal
  return modal
}

function showModal(request: ModalRequest, isMoot: () => boolean): Promise<ModalResult> {
  return new Promise((resolve) => {
    // it lies above whichever page is on top, and a step back closes it first
    const cover = () => topPage.value && coverPage(topPage.value, () => settle(null))
    let uncover = cover()
    const unwatch = watch(topPage, () => {
      uncover?.()
      uncover = cover()
    })
    const unwatchAsker = watch(isMoot, () => settle(null))
    function settle(button: 'confirm' | 'cancel' | null): void {
      if (!button) closeDialog()
      isAsking.value = false
      unwatch()
      unwatchAsker()
      uncover?.()
      resolve({ confirm: button === 'confirm', cancel: button === 'cancel' })
    }
    isAsking.value = true
    // the element that Vant names it by does not exist
    const name = { 'aria-label': request.title || request.content }
    showDialog({
      ...name,
      title: request.title,
      message: request.content,
      showCancelButton: request.showCancel ?? true,
      cancelButtonText: request.cancelText,
      confirmButtonText: request.confirmText,
      cancelButtonColor: request.cancelColor,
      confirmButtonColor: request.confirmColor,
      teleport: '#app',
      closeOnPopstate: false,
    }).then(
      () => settle('confirm'),
      () => settle('cancel'),
    )
  })
}
