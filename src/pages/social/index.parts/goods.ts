/*
 * Builds the links that lead from a post to its goods. Flowers come from a supplier and supplies
 * from a shop seller, each with pages of its own.
 */
import { emitEvent } from '@/runtime/events'
import type { PageActions } from '@/services/actions/page-actions'

export const storeLink = ({ supplier, shopseller }: { supplier?: { id: number } | null; shopseller?: { id: number } | null }): string =>
  supplier ? `/pages/mall/supplier?id=${supplier.id}` : `/pages/shop/store?id=${shopseller?.id}`

export function openProduct({ $goto }: PageActions, id: number, isSupply: boolean): void {
  // Playback listens for this event and pauses before the page changes.
  emitEvent('social-video-pause')
  void $goto(isSupply ? `/pages/shop/detail?id=${id}` : `/pages/mall/detail?pid=${id}`)
}

/** What lets the server credit a purchase to a post. */
export const sourceOf = (postId: number): string => `SocialInfo:${postId}`
