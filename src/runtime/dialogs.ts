import { closeDialog, closeToast, showDialog, showToast, type ToastOptions } from 'vant'
import 'vant/es/dialog/style'
import 'vant/es/toast/style'
import { watch } from 'vue'
import { actor, coverPage, forPage, isOutlived, stack, topPage, type Page } from './pages'

/**
 * Toast and busy overlay share one slot: each takes the place of what is there, and there is no count.
 * `closeBusy` ends the overlay only, never a text that the user is still reading.
 */
let busy = false
let busyPage: Page | undefined

// the overlay ends with the page that it was put over
watch(topPage, () => busyPage && !stack.includes(busyPage) && closeBusy(), { flush: 'sync' })

export interface ToastRequest {
  title: string
  icon?: 'none' | 'success' | 'fail' | 'loading'
  duration?: number
  /** the page below takes no touches meanwhile */
  mask?: boolean
}

const TOAST_TYPES = { none: 'text', success: 'success', fail: 'fail', loading: 'loading' } as const

export function openToast({ title, icon = 'none', duration = 1500, mask = false }: ToastRequest): void {
  busy = false
  show({ type: TOAST_TYPES[icon], message: title, duration, forbidClick: mask })
}

export function openBusy(title: string, mask: boolean): void {
  if (isOutlived()) return
  busy = true
  busyPage = topPage.value
  show({ type: 'loading', message: title, duration: 0, forbidClick: mask, loadingType: 'spinner' })
}

export function closeBusy(): void {
  if (busy) closeToast()
  busy = false
  busyPage = undefined
}

export function hideToast(): void {
  if (!busy) closeToast()
}

function show(options: ToastOptions): void {
  showToast({ wordBreak: 'break-word', teleport: '#app', ...options })
}

export interface ModalRequest {
  title: string
  content: string
  showCancel?: boolean
  cancelText?: string
  confirmText?: string
  cancelColor?: string
  confirmColor?: string
}

export interface ModalResult {
  confirm: boolean
  cancel: boolean
}

let lastModal: Promise<unknown> = Promise.resolve()

/**
 * Asks with one or two buttons, one question after another. One that is closed by a step back answers neither, nor
 * does one whose page has gone. A mere message is shown whatever became of its page.
 */
export function openModal(request: ModalRequest): Promise<ModalResult> {
  const asker = actor()
  const isMoot = () => request.showCancel !== false && asker.gone
  const modal = lastModal.then(() => (isMoot() ? { confirm: false, cancel: false } : showModal(request, isMoot)))
  lastModal = modal
  return forPage(modal)
}

function showModal(request: ModalRequest, isMoot: () => boolean): Promise<ModalResult> {
  return new Promise((resolve) => {
    // it lies above whichever page is on top, and a step back closes it first
    const cover = () => topPage.value && coverPage(topPage.value, () => settle(null))
    let uncover = cover()
    const unwatch = watch(topPage, () => {
      if (isMoot()) return settle(null)
      uncover?.()
      uncover = cover()
    })
    function settle(button: 'confirm' | 'cancel' | null): void {
      if (!button) closeDialog()
      unwatch()
      uncover?.()
      resolve({ confirm: button === 'confirm', cancel: button === 'cancel' })
    }
    showDialog({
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

/** Offers a choice of lines. Answers the index of the chosen one, -1 when the sheet is closed without one. */
export async function openActionSheet(items: string[], color?: string): Promise<number> {
  const { showActions } = await import('./action-sheet')
  return showActions(items, color)
}
