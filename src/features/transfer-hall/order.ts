/*
 * Reads the loosely typed fields of a transfer order: its status, offers, cancellation, side and
 * pictures. States and flags pass through `Number`, so "10" and 10 compare alike, while
 * `ownOfferStatus` keeps the value as it came. One table of words for each side serves both the
 * tabs and the status text of a single order.
 */
import { itemOf, readMedia, type MediaItem } from '@/components/media/media-list'
import { pageLink } from '@/runtime/pages'
import { $logo } from '@/services/config/config'
import { $typeImage, $videoImage } from '@/services/config/image'
import type { Side, TransOrder } from '@/types/transfer-hall/order'
import { OFFERS_ALLOWED, STATUS_OF_TAB } from '@/types/transfer-hall/states'

export const [GRAB, PUBLISH] = ['抢单', '发单'] as const

/**
 * The keys are also looked up in `STATUS_OF_TAB`, so their spelling must agree with it; their
 * order is that of the tabs.
 */
const TEXTS: Record<string, Record<Side, string>> = {
  all: { [GRAB]: '全部', [PUBLISH]: '全部' },
  waitting: { [GRAB]: '待抢', [PUBLISH]: '待接单' },
  accepted: { [GRAB]: '待发货', [PUBLISH]: '已接单' },
  delivered: { [GRAB]: '待确认', [PUBLISH]: '已发货' },
  finished: { [GRAB]: '已完成', [PUBLISH]: '已完成' },
  canceled: { [GRAB]: '已取消', [PUBLISH]: '已取消' },
}

export const tabsOf = (side: Side) => Object.entries(TEXTS).map(([value, texts]) => ({ value, text: texts[side] }))

export const statusOf = (order: TransOrder): number => Number(order.status)
/**
 * A status that belongs to no tab gives an empty text.
 */
export const statusText = (order: TransOrder, side: Side): string =>
  tabsOf(side).find(({ value }) => STATUS_OF_TAB[value] === statusOf(order))?.text ?? ''

export const takesOffers = (order: TransOrder): boolean => Number(order.quoteway) === OFFERS_ALLOWED
/** "" for none, which is not the 0 of an open one. */
export const ownOfferStatus = (order: TransOrder) => order.bargin_status ?? ''
export const asksToCancel = (order: TransOrder): boolean => Number(order.applyed_cancel) === 1

/** Whether the user stands on that side of the order. */
export function isOnSide(order: TransOrder, side: Side): boolean {
  // A missing field becomes NaN and matches neither 0 nor 1, so an order without both fields is on
  // no side. An order with 0 in both belongs to the grabbing side, as one still to be taken.
  const [publishes, holds] = [Number(order.is_my_sendorder), Number(order.is_my_roborder)]
  return side === PUBLISH ? publishes === 1 : holds === 1 || (holds === 0 && publishes === 0)
}

export const mediaOf = (order: TransOrder): MediaItem[] => readMedia(order.images, ';').map((entry) => itemOf(entry, '#video'))

export function coverOf(order: TransOrder): string {
  const [first] = mediaOf(order)
  if (!first) return $logo
  return first.mark ? $videoImage(first.address) : $typeImage(first.address, 'box')
}

/**
 * Only the first colon is replaced: "a:b:c" becomes "a b:c".
 */
export const addressText = (address: unknown): string => String(address ?? '').replace(':', ' ')

export const hallLink = (query: { order_type?: string; status?: string }): string => pageLink('/pages/transferorder/index', query)
