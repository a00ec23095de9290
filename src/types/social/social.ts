import type { TimeValue } from '../account/user'

/** The live room of a product or a supplier. */
export interface LiveBadge {
  id: number
  /** cover, moving when it is a ".gif" */
  image?: string
  path?: string
  /** ON_AIR while somebody is live */
  status?: number
}

export const ON_AIR = 10

/** A post of the short-video feed. */
export interface SocialPost {
  id: number
  /** pictures, or one video; the first is the cover */
  image_list?: string[]
  content?: string
  user?: { id: number; icon?: string; showname?: string } | null
  /** likes */
  voteup?: number
  /** liked by the signed-in user */
  is_voteup?: boolean
  tag?: { name?: string } | null
  /** has to be paid for before it can be seen */
  showneedpay?: boolean
  price?: number
  created?: TimeValue
  /** set while the post is pinned */
  topdate?: TimeValue | string | null
}
