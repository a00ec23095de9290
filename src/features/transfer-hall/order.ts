import { itemOf, readMedia, type MediaItem } from '@/components/media/media-list'
import { pageLink } from '@/runtime/pages'
import { $logo } from '@/services/config/config'
import { $typeImage, $videoImage } from '@/services/config/image'
import type { Side, TransOrder } from '@/types/transfer-hall/order'

export const [GRAB, PUBLISH] = ['抢单', '发单'] as const
export const [WAITING, GRABBED, DELIVERED, FINISHED, CANCELLED] = [1, 10, 100, 1000, -1]
export const [OFFER_OPEN, OFFER_ACCEPTED, OFFER_VOID] = [0, 10, 100]
export const [FIXED_PRICE, OFFERS_ALLOWED] = [1, 10]

const STATES = [
  { tab: 'all', status: undefined, [GRAB]: '全部', [PUBLISH]: '全部' },
  { tab: 'waitting', status: WAITING, [GRAB]: '待抢', [PUBLISH]: '待接单' },
  { tab: 'accepted', status: GRABBED, [GRAB]: '待发货', [PUBLISH]: '已接单' },
  { tab: 'delivered', status: DELIVERED, [GRAB]: '待确认', [PUBLISH]: '已发货' },
  { tab: 'finished', status: FINISHED, [GRAB]: '已完成', [PUBLISH]: '已完成' },
  { tab: 'canceled', status: CANCELLED, [GRAB]: '已取消', [PUBLISH]: '已取消' },
]

export const tabsOf = (side: Side) => STATES.map((state) => ({ value: state.tab, text: state[side] }))

export const statusOf = (order: TransOrder): number => Number(order.status)
export const statusText = (order: TransOrder, side: Side): string => STATES.find(({ status }) => status === statusOf(order))?.[side] ?? ''

export const takesOffers = (order: TransOrder): boolean => Number(order.quoteway) === OFFERS_ALLOWED
export const asksToCancel = (order: TransOrder): boolean => Number(order.applyed_cancel) === 1

/** Whether the user stands on that side of the order. */
export function isOnSide(order: TransOrder, side: Side): boolean {
  const [publishes, holds] = [Number(order.is_my_sendorder), Number(order.is_my_roborder)]
  return side === PUBLISH ? publishes === 1 : holds === 1 || (holds === 0 && publishes === 0)
}

export const mediaOf = (order: TransOrder): MediaItem[] => readMedia(order.images, ';').map((entry) => itemOf(entry, '#video'))

export function coverOf(order: TransOrder): string {
  const [first] = mediaOf(order)
  if (!first) return $logo
  return first.mark ? $videoImage(first.address) : $typeImage(first.address, 'box')
}

export const addressText = (address: unknown): string => String(address ?? '').replace(':', ' ')

export const hallLink = (query: { order_type?: string; status?: string }): string => pageLink('/pages/transferorder/index', query)
