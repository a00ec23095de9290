/*
 * Shapes of what a market's community keeps: posts, comments and follows, each recording who acted
 * and when, and one shared id counter.
 */
import type { ProductSummary } from '../../src/types/social/post'

/** Who did something, and when. */
export interface Deed {
  by: number
  at: number
}

export interface StoredPost extends Deed {
  id: number
  content: string
  media: string[]
  tag: number
  permission: number
  price: number
  downloadPrice: number
  goods?: { type: ProductSummary['type']; ids: number[] }
  address?: string
  parent?: number
  /**
   * The time of pinning, not a flag as on comments.
   */
  pinned?: number
  views: number
  likes: Deed[]
  /** who has paid to see it */
  unlocked: number[]
}

export interface StoredComment extends Deed {
  id: number
  post: number
  parent?: number
  content: string
  pinned?: boolean
  likes: Deed[]
}

export interface Community {
  /** newest first */
  posts: StoredPost[]
  comments: StoredComment[]
  follows: (Deed & { up: number })[]
  /**
   * The id given out last; raise it before use.
   */
  lastId: number
}
