/*
 * Decides which stored posts the current viewer of a device may see, fetch or manage, and turns
 * them into the form that lists show. The lookups build on one another: visiblePosts filters by
 * admission, findPost searches that result, postOf turns a miss into a refusal, and ownPost adds
 * sign-in and authorship. Views are built afresh from the stored post, so likes, locks and comment
 * counts reflect the moment of the call.
 */
import { PAID, type Post } from '../../src/types/social/post'
import type { Device } from '../core/devices'
import { Refusal, signedIn, timeValue, type Context } from '../core/handlers'
import { products } from '../product/products'
import { community, isAdmitted, memberOf, TAGS, viewerOf } from './community'
import { firstProduct } from './post-goods'
import type { StoredPost } from './stored-post'

export const visiblePosts = (device: Device): StoredPost[] =>
  community(device).posts.filter((post) => isAdmitted(device, post.by, post.permission))

/**
 * Converts the id because requests may carry it as text; one that is not numeric becomes NaN,
 * equals nothing and so finds nothing.
 */
export const findPost = (device: Device, id: unknown) => visiblePosts(device).find((post) => post.id === Number(id))

/**
 * A post that is hidden from the viewer is refused with the same words as one that does not exist.
 */
export function postOf(device: Device, id: unknown): StoredPost {
  const post = findPost(device, id)
  if (!post) throw new Refusal('该作品不存在')
  return post
}

export function ownPost(context: Context, id: unknown): StoredPost {
  const { id: viewer } = signedIn(context)
  const post = postOf(context.device, id)
  if (post.by !== viewer) throw new Refusal('只能管理自己的作品')
  return post
}

/**
 * Authors never find their own paid post locked; other viewers need their id in unlocked.
 */
export const isLocked = (device: Device, post: StoredPost): boolean =>
  post.permission === PAID && post.by !== viewerOf(device) && !post.unlocked.includes(viewerOf(device))

/** What has not been paid for stays on the server. */
export const mediaOf = (device: Device, post: StoredPost): string[] =>
  isLocked(device, post)
    ? [`${device.origin}/pictures/eucalyptus-green.webp?w=750&h=1200&text=${encodeURIComponent('付费内容|解锁后查看')}`]
    : post.media

/** A post as lists tell it. */
export function postView(post: StoredPost, context: Context): Post {
  const { device } = context
  const { id, content, address, price } = post
  return {
    id,
    content,
    address,
    price,
    user: memberOf(device, post.by),
    created: timeValue(post.at),
    browse: post.views,
    image_list: mediaOf(device, post),
    showneedpay: isLocked(device, post),
    video_full: post.media[0]?.includes('/clips/'),
    tag: TAGS.find((tag) => tag.id === post.tag),
    topdate: post.pinned ? timeValue(post.pinned) : null,
    voteup: post.likes.length,
    is_voteup: post.likes.some(({ by }) => by === viewerOf(device)),
    is_myself: post.by === viewerOf(device),
    comment: community(device).comments.filter((comment) => comment.post === id).length,
    first_product: firstProduct(post, context),
  }
}

/** The newest posts that recommend flowers of a supplier. */
export function postsShowing(supplier: number | undefined, context: Context): Post[] {
  const isSuppliers = (id: number) => products(context.device).get(id)?.supplier?.id === supplier
  // Cuts to three before building views, so at most three posts are converted.
  return visiblePosts(context.device)
    .filter(({ goods }) => goods?.type === 'product' && goods.ids.some(isSuppliers))
    .slice(0, 3)
    .map((post) => postView(post, context))
}
