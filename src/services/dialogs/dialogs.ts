import {
  closeBusy,
  hideToast,
  openActionSheet,
  openBusy,
  openModal,
  openToast,
  type ModalResult,
  type ToastRequest,
} from '@/runtime/dialogs'
import { $sleep } from '@/services/timing/sleep'

/** Marks a text that can be translated. */
export const $t = (text: string): string => text

/** A text over the page, which takes no touches meanwhile. Resolves when the text has gone. */
export function $toast(text: string, duration = 1000): Promise<void> {
  openToast({ title: text, duration, mask: true })
  return $sleep(duration)
}

export function $errtoast(text = '网络错误,请稍后再试'): Promise<void> {
  return $toast(text, 2000)
}

export function $showToast(title = '', icon: ToastRequest['icon'] = 'success', duration = 3000, mask = true): void {
  openToast({ title, icon, duration, mask })
}

export const $hideToast = hideToast

/** The busy overlay. There is no count: the first `$done`, and any toast, ends it. */
export function $doing(title = $t('请稍等...'), mask = true): void {
  openBusy(title, mask)
}

export const $done = closeBusy

export { $doing as $showLoading, $done as $hideLoading }

export function $msg(text: string): Promise<ModalResult> {
  return openModal({ title: $t('提示'), content: text, showCancel: false, confirmText: $t('确定') })
}

const YES_COLOR = '#10bc56'
const NO_COLOR = '#8c8c8c'

/** A yes/no question. Closed in any other way than by its "yes" it counts as no. */
export async function $query(text: string, title = $t('询问')): Promise<boolean> {
  const answer = await openModal({
    title,
    content: text,
    cancelText: $t('取消'),
    confirmText: $t('确定'),
    cancelColor: NO_COLOR,
    confirmColor: YES_COLOR,
  })
  return answer.confirm
}

export async function $showModal(options: {
  title?: string
  content: string
  onConfirm?: () => void
  onCancel?: () => void
  showCancel?: boolean
  cancelText?: string
  confirmText?: string
  cancelColor?: string
  confirmColor?: string
}): Promise<void> {
  const answer = await openModal({
    showCancel: true,
    cancelText: $t('取消'),
    confirmText: $t('确认'),
    cancelColor: '#000000',
    confirmColor: '#34B66B',
    ...options,
    title: options.title ?? $t('提示'),
  })
  if (answer.confirm) options.onConfirm?.()
  else if (answer.cancel) options.onCancel?.()
}

/** Offers a choice of lines; the index of the tapped one, -1 without a choice. */
export const $choiceAction = openActionSheet

export async function $showActionSheet(
  items: string[] = [],
  onIndex: (index: number) => void = () => {},
  onComplete: (result: { tapIndex: number }) => void = () => {},
): Promise<void> {
  const tapIndex = await openActionSheet(items)
  if (tapIndex >= 0) onIndex(tapIndex)
  onComplete({ tapIndex })
}
