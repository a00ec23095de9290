import { $callapi } from '@/services/api/api'
import { $doing, $done } from '@/services/dialogs/dialogs'

/** Follows a member who is not followed, and the other way round; the new state, or nothing after a failure. */
export async function toggleFollow(up: number | string, is_following: boolean | undefined) {
  $doing()
  const reply = await $callapi('social/follow', { up, is_following: !!is_following })
  $done()
  return reply?.code ? undefined : reply?.data
}

export const profileLink = (id: number | string | undefined): string => `/pages/social/me/index?id=${id ?? ''}`
