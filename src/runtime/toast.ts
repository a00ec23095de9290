import { closeToast, showToast, type ToastOptions } from 'vant'
import 'vant/es/toast/style'
import { computed, shallowRef, watch } from 'vue'
import { isAsking } from './dialogs'
import { isGone, topPage, type Actor, type Page } from './pages'

/**
 * Toast and busy overlay share one place on the screen. A toast stands for its whole time; an overlay that is due
 * meanwhile only blocks taps, and shows when the text has gone.
 */
export interface ToastRequest {
  title: string
  icon?: 'none' | 'success' | 'fail' | 'loading'
  duration?: number
  /** the page below takes no touches meanwhile */
  mask?: boolean
}

interface Overlay {
  page: Page | null
  title: string
  mask: boolean
  /** ends with its work, whatever else its page opens and closes meanwhile */
  held: boolean
}

const TOAST_TYPES = { none: 'text', success: 'success', fail: 'fail', loading: 'loading' } as const

const toast = shallowRef<ToastOptions>()
let toastTimer: ReturnType<typeof setTimeout> | undefined
const overlays = shallowRef<Overlay[]>([])

/** A page's overlay stands only over that page, and gives way to a question. */
const dueOverlays = computed(() => (isAsking.value ? [] : overlays.value.filter(({ page }) => !page || page === topPage.value)))

const shown = computed<ToastOptions | undefined>(() => {
  const forbidClick = !!toast.value?.forbidClick || dueOverlays.value.some(({ mask }) => mask)
  if (toast.value) return { ...toast.value, forbidClick }
  const overlay = dueOverlays.value.at(-1)
  return overlay && { type: 'loading', message: overlay.title, loadingType: 'spinner', forbidClick }
})

/** Whether a text or an overlay stands on the screen. */
export const isTelling = computed(() => !!shown.value)

watch(shown, (options) => (options ? showToast({ wordBreak: 'break-word', teleport: '#app', duration: 0, ...options }) : closeToast()), {
  flush: 'sync',
})

export function openToast({ title, icon = 'none', duration = 1500, mask = false }: ToastRequest): void {
  clearTimeout(toastTimer)
  toast.value = { type: TOAST_TYPES[icon], message: title, forbidClick: mask }
  if (duration > 0) toastTimer = setTimeout(hideToast, duration)
}

export function hideToast(): void {
  toast.value = undefined
}

/** Takes overlays away, and with them those of pages that have gone. */
function drop(isOver: (overlay: Overlay) => boolean, ...added: Overlay[]): void {
  overlays.value = [...overlays.value.filter((each) => !isOver(each) && !each.page?.gone), ...added]
}

/** There is no count: a page's second overlay takes the place of its first. */
export function openBusy(by: Actor, title: string, mask: boolean): void {
  if (!isGone(by)) drop(({ page, held }) => page === by.page && !held, { page: by.page, title, mask, held: false })
}

export function closeBusy(by: Actor): void {
  drop(({ page, held }) => page === by.page && !held)
}

/** An overlay that stands until the result is called. */
export function holdBusy(by: Actor, title: string): () => void {
  const overlay = { page: by.page, title, mask: true, held: true }
  drop(() => false, overlay)
  return () => drop((each) => each === overlay)
}

/** Ends the held ones too: for work that has failed and only waits for the user. */
export function closeAllBusy(by: Actor): void {
  drop(({ page }) => page === by.page)
}
