/*
 * Decides from an order's fields what its buyer may do with it, and where that leads. The
 * predicates are independent of each other; claimBadge combines those about claims into one text
 * and link. Statuses pass through Number because they may arrive as strings.
 */
import { CLAIM_HANDLED, CLAIM_OPEN, CLAIMED, FINISHED, type ShopOrder } from '@/types/supplies/order.api'

export const isPayable = ({ finalpaid, canceled, status }: ShopOrder): boolean => !finalpaid && !canceled && Number(status) !== FINISHED
/**
 * A claim needs a sent order that is not finished and has no claim yet; commenting, by contrast,
 * needs a finished one.
 */
export const mayClaim = ({ aftersales, sent, status }: ShopOrder): boolean => !aftersales && !!sent && Number(status) !== FINISHED
export const mayComment = ({ received, commentable, status }: ShopOrder): boolean =>
  !!received && !!commentable && Number(status) === FINISHED

export const isClaimOpen = ({ aftersales }: ShopOrder): boolean => Number(aftersales?.status) === CLAIM_OPEN
export const isClaimHandled = ({ aftersales }: ShopOrder): boolean => Number(aftersales?.status) === CLAIM_HANDLED

export const detailLink = ({ id }: ShopOrder): string => `/pages/shop/order/detail?oid=${id}`
export const claimLink = ({ id }: ShopOrder): string => `/pages/shop/order/aftersales?oid=${id}`
/**
 * The order goes as "id" here, but as "oid" in the other two links.
 */
export const commentLink = ({ id }: ShopOrder): string => `/pages/shop/order/comment?id=${id}`

/** What a card of the list says of claims, and where that leads. */
export function claimBadge(order: ShopOrder): { text: string; link: string } | undefined {
  // A new claim comes first. Past this line a sent order is finished or has a claim already, and
  // only the claimed status still gets a badge.
  if (mayClaim(order)) return { text: '售后', link: claimLink(order) }
  if (!order.sent || Number(order.status) !== CLAIMED) return
  if (isClaimOpen(order)) return { text: '售后处理中', link: claimLink(order) }
  if (isClaimHandled(order)) return { text: '售后已处理', link: detailLink(order) }
}
