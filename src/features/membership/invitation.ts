import type { PageActions } from '@/services/actions/page-actions'
import type { VipInvitation } from '@/types/membership/vip.api'

export const inviteLink = (userId: number | undefined): string => `/pages/home/home?_ruid=${userId ?? ''}`

/** A stored picture in the size of a shared card. */
export const cardPicture = (picture: string | null | undefined): string => (picture ? `${picture}!normal` : '')

/** Shares the page on which VIP is bought to the member's credit. */
export function shareVipInvitation(
  { $share }: PageActions,
  { title, content, ruid, uid }: VipInvitation,
  picture: string | undefined,
): void {
  $share({
    title: title || '加入VIP享双倍交易返利',
    imageUrl: cardPicture(picture),
    content: content || '邀请用户开通VIP返利',
    path: `/pages/me/vip/buyvip?rebateuid=${ruid ?? ''}`,
    _promote_user_id: uid,
  })
}

/** Where each figure of the invitations is told in full. */
export const recordLink = (key: string): string => `/pages/me/vip/record?${key === 'trade' ? 'tab=trade' : `subtab=${key}&tab=inviter`}`
