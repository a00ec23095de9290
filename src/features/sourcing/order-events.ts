import { emitEvent, onEvent } from '@/runtime/events'

/**
 * A demand order is born with its first line, in a page above its editor. Every page that adds lines has to know it
 * from then on, or the next line would open a second order. An answer from page to page is not enough for that: the
 * user may close several at once, or leave while the line is being saved.
 */
const LINE_SAVED = 'demandLineSaved'
const FINISHED = 'chooseFinish'

export type OrderId = number | string

export const tellLineSaved = (orderId: OrderId): void => emitEvent(LINE_SAVED, orderId)
export const onLineSaved = (listener: (orderId: OrderId) => unknown) => onEvent(LINE_SAVED, listener)

/** The user has done with adding lines. */
export const tellFinished = (orderId: OrderId | null): void => emitEvent(FINISHED, orderId)
export const onFinished = (listener: (orderId: OrderId | null) => unknown) => onEvent(FINISHED, listener)
