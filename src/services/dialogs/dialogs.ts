import { openActionSheet } from '@/runtime/action-sheet'
import { openModal, type ModalResult } from '@/runtime/dialogs'
import { APP, isGone, type Actor } from '@/runtime/pages'
import { closeBusy, hideToast, holdBusy, openBusy, openToast, type ToastRequest } from '@/runtime/toast'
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

const WAIT = $t('请稍等...')

/** The page's busy overlay. There is no count: the page's first `$done` ends it. */
export function $doing(by: Actor, title = WAIT, mask = true): void {
  openBusy(by, title, mask)
}

export function $done(by: Actor): void {
  closeBusy(by)
}

/** The busy overlay for as long as a work of several steps takes, however that ends. */
export async function $busy<T>(by: Actor, work: () => Promise<T>, title = WAIT): Promise<T> {
  const release = holdBusy(by, title)
  try {
    return await work()
  } finally {
    release()
  }
}

const unread = new Map<string, Promise<ModalResult>>()

/** A message to be confirmed. One that still waits for that is not put up again, however often a scanner brings it. */
export function $msg(text: string): Promise<ModalResult> {
  const request = { title: $t('提示'), content: text, showCancel: false, confirmText: $t('确定') }
  const read = unread.get(text) ?? openModal(APP, request).finally(() => unread.delete(text))
  unread.set(text, read)
  return read
}

const YES_COLOR = '#10bc56'
const NO_COLOR = '#8c8c8c'

/** A yes/no question. Closed in any other way than by its "yes" it counts as no. */
export async function $query(by: Actor, text: string, title = $t('询问')): Promise<boolean> {
  const answer = await openModal(by, {
    title,
    content: text,
    cancelText: $t('取消'),
    confirmText: $t('确定'),
    cancelColor: NO_COLOR,
    confirmColor: YES_COLOR,
  })
  return answer.confirm
}

export async function $showModal(
  by: Actor,
  options: {
    title?: string
    content: string
    onConfirm?: () => void
    onCancel?: () => void
    showCancel?: boolean
    cancelText?: string
    confirmText?: string
    cancelColor?: string
    confirmColor?: string
  },
): Promise<void> {
  const answer = await openModal(by, {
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
export async function $choiceAction(by: Actor, items: string[], color?: string): Promise<number> {
  return isGone(by) ? -1 : openActionSheet(items, color)
}

export async function $showActionSheet(
  by: Actor,
  items: string[] = [],
  onIndex: (index: number) => void = () => {},
  onComplete: (result: { tapIndex: number }) => void = () => {},
): Promise<void> {
  const tapIndex = await $choiceAction(by, items)
  if (tapIndex >= 0) onIndex(tapIndex)
  onComplete({ tapIndex })
}
