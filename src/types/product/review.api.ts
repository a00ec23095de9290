/*
 * Merges the paged call for a product's reviews into the shared `ApiContract`; one answer can
 * bring rows and counts together.
 */
import type { TimeValue } from '../account/user'

/** What a buyer said of a product. */
export interface Review {
  id: number
  user?: { icon?: string; name?: string } | null
  /** 1 to 5 */
  product_star: number
  created?: TimeValue
  content?: string
}

/**
 * Comes as `infodata`, which may be null or absent even when rows arrive.
 */
export interface ReviewCounts {
  good: number
  normal: number
  bad: number
}

/** -1 all, 0 satisfied, 1 neutral, 2 bad */
export type ReviewKind = -1 | 0 | 1 | 2

declare module '../contract' {
  interface ApiContract {
    'mall/getProductComments': Call<
      PageRequest & { supid?: number; productid: number; type: ReviewKind },
      PagedResult<Review> & { infodata?: ReviewCounts | null; desc?: string }
    >
  }
}
