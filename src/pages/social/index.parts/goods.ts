import { emitEvent } from '@/runtime/events'
import { $goto } from '@/services/links/goto'

export const storeLink = ({ supplier, shopseller }: { supplier?: { id: number } | null; shopseller?: { id: number } | null }): string =>
  supplier ? `/pages/mall/supplier?id=${supplier.id}` : `/pages/shop/store?id=${shopseller?.id}`

export function openProduct(id: number, isSupply: boolean): void {
  emitEvent('social-video-pause')
  void $goto(isSupply ? `/pages/shop/detail?id=${id}` : `/pages/mall/detail?pid=${id}`)
}

/** What lets the server credit a purchase to a post. */
export const sourceOf = (postId: number): string => `SocialInfo:${postId}`
