import type { PageActions } from '@/services/actions/page-actions'

/** Follows a member who is not followed, and the other way round; the new state, or nothing after a failure. */
export async function toggleFollow({ $send }: PageActions, up: number | string, is_following: boolean | undefined) {
  const reply = await $send('social/follow', { up, is_following: !!is_following })
  return reply?.data
}

export const profileLink = (id: number | string | undefined): string => `/pages/social/me/index?id=${id ?? ''}`
