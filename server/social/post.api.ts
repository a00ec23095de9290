/*
 * Serves the feed and the life of a post: listing, opening, liking, publishing, pinning, changing
 * who sees it, deleting and paying to unlock it. Reading goes through `visiblePosts` or `postOf`
 * and ends in `postView`, which shapes a post for the viewer. Changes to an existing post by its
 * author go through `ownPost`. Prices are settled by `priceFor` on publishing and on later
 * changes, and the 'socialorder' payment hook compares the amount paid with that stored price.
 */
import { addMoney } from '../../src/services/format/money'
import { PAID, PUBLISHED } from '../../src/types/social/post'
import type { PostForm, PostListRequest } from '../../src/types/social/post.api'
import { now } from '../core/clock'
import type { Device } from '../core/devices'
import { handle, paged, Refusal, signedIn, timeValue } from '../core/handlers'
import { accountById } from '../core/session'
import { steerings } from '../core/steer'
import { onPaid } from '../pay/pay-orders'
import { products } from '../product/products'
import { moveMoney } from '../wallet/wallet'
import { AUDIENCE, community, isFollowing, memberOf, profileOf, TAGS, toggleLike, viewerOf } from './community'
import { newsOf } from './notices'
import { linkedProducts } from './post-goods'
import { findPost, isLocked, ownPost, postOf, postView, visiblePosts } from './posts'
import { addOlderPosts } from './seed'
import type { StoredPost } from './stored-post'

const PERMISSIONS = [
  { value: AUDIENCE.everybody, text: '所有人可见' },
  { value: AUDIENCE.followers, text: '仅粉丝可见' },
  { value: AUDIENCE.self, text: '仅自己可见' },
  { value: PAID, text: '付费解锁' },
]
/**
 * Followers are not offered here, so `priceFor` refuses that value for downloads though it accepts
 * it for viewing.
 */
const DOWNLOADS = [
  { value: AUDIENCE.everybody, text: '允许下载' },
  { value: AUDIENCE.self, text: '不允许下载' },
  { value: PAID, text: '付费下载' },
]
const TOPICS = ['产地直发', '花店日常', '包花教程', '养花技巧', '今日特价'].map((name, at) => ({ id: at + 1, name }))

const followed = (device: Device) => visiblePosts(device).filter(({ by }) => isFollowing(device, viewerOf(device), by))

/**
 * Applies the filters of the feed; those left out of the request let every post pass.
 */
function listed(device: Device, { type, q__tag_id: tag, user_id, keyword, define_list, info_id }: PostListRequest): StoredPost[] {
  const ids = define_list?.split(',').map(Number)
  // The general feed drops posts for oneself, even the viewer's own. With `user_id` they stay, as
  // far as `visiblePosts` gives them.
  const posts = (type === 'following' ? followed(device) : visiblePosts(device)).filter(
    (post) =>
      (!tag || post.tag === Number(tag)) &&
      (user_id ? post.by === Number(user_id) : post.permission !== AUDIENCE.self) &&
      (!ids || ids.includes(post.id)) &&
      (!keyword || `${post.content} ${memberOf(device, post.by).showname}`.includes(keyword.trim())),
  )
  // Sorts the new array that the filter made; equally liked posts keep their order.
  if (type === 'recommand') posts.sort((a, b) => b.likes.length - a.likes.length)
  // The post asked for leads even if the filters leave it out, and is taken from its old place so
  // that it does not appear twice: 9, 8, 7 with 8 asked for gives 8, 9, 7.
  const first = findPost(device, info_id)
  return first ? [first, ...posts.filter((post) => post !== first)] : posts
}

/**
 * Checks the permission against the given options and returns the price to store. Only `PAID`
 * keeps one, and it must be above 0; a price of 5 sent with any other permission is stored as 0.
 */
function priceFor(permission: number, price: unknown, options = PERMISSIONS): number {
  if (!options.some(({ value }) => value === permission)) throw new Refusal('权限不正确')
  const yuan = addMoney(price as number)
  if (permission === PAID && yuan <= 0) throw new Refusal('请填写解锁价格')
  return permission === PAID ? yuan : 0
}

function goodsOf({ products: linked = [] }: PostForm): StoredPost['goods'] {
  if (linked.length > 6) throw new Refusal('最多只能关联6个商品')
  // The first product decides the type for the whole list. With an empty list `linked[0]` is
  // undefined, and the post has no goods.
  return linked[0] && { type: linked[0].shopseller ? 'shopproduct' : 'product', ids: linked.map(({ id }) => id) }
}

handle({
  'user/getProducts': ({ q__id__in }, { device }) => ({
    items: q__id__in.split(',').flatMap((id) => products(device).get(Number(id)) ?? []),
  }),
  'social/getInfoTags': () => TAGS,
  'social/getInfoList': (request, context) => {
    // Paged before `postView`, which then runs for the posts of one page only.
    const page = paged(listed(context.device, request), request)
    return { ...page, items: page.items.map((post) => postView(post, context)) }
  },
  'social/getInfoDetail': ({ info_id }, context) => {
    const { device } = context
    const post = postOf(device, info_id)
    // Counts each opening, repeated ones and the author's own included.
    post.views++
    return {
      ...postView(post, context),
      products: linkedProducts(post, context),
      is_following: isFollowing(device, viewerOf(device), post.by),
      d_unlock_price: post.downloadPrice,
      messagecount: newsOf(device, viewerOf(device)),
    }
  },
  'social/getFollowingCount': (_request, { device }) => ({
    count: followed(device).filter(({ at }) => at > (profileOf(device, viewerOf(device)).seen.posts ?? 0)).length,
  }),
  'social/clearFollowingCount': (_request, { device }) => {
    // `social/getFollowingCount` counts posts later than this time. Guests share the profile of
    // viewer 0.
    profileOf(device, viewerOf(device)).seen.posts = now()
    return {}
  },
  'social/voteup': ({ info_id }, context) => {
    const { id } = signedIn(context)
    const post = findPost(context.device, info_id)
    // An unknown post is answered with an error status, not with a refusal.
    return post ? toggleLike(post, id, now()) : { status: 'error' }
  },
  'social/getEditInfo': ({ info_id, need_topics = true }, context) => ({
    permissions: PERMISSIONS,
    download_permissions: DOWNLOADS,
    topics: need_topics ? TOPICS : undefined,
    current_pem: info_id ? ownPost(context, info_id).permission : undefined,
  }),
  'social/saveInfo': (form, context) => {
    const { id: by } = signedIn(context)
    const state = community(context.device)
    // The media arrive as one text: 'a;;b;' gives a and b, and a text of nothing but semicolons
    // counts as no media.
    const media = String(form.images ?? '')
      .split(';')
      .filter(Boolean)
    if (!media.length) throw new Refusal('请上传图片或视频')
    if (!TAGS.some(({ id }) => id === form.tag_id)) throw new Refusal('请选择发布类型')
    // Without this, a repost could be made of a paid post that the user has not unlocked. `postOf`
    // also resolves the parent first.
    if (form.parent && isLocked(context.device, postOf(context.device, form.parent))) throw new Refusal('付费作品解锁后才能转发')
    // `priceFor` and `goodsOf` may still refuse while this object is built. The post is not in the
    // list yet, so all that remains is a number skipped in `lastId`, which comments share.
    const post: StoredPost = {
      id: ++state.lastId,
      by,
      at: now(),
      media,
      content: String(form.content ?? ''),
      tag: form.tag_id!,
      address: form.address,
      permission: form.permission,
      price: priceFor(form.permission, form.price),
      goods: goodsOf(form),
      downloadPrice: priceFor(form.download_permission, form.d_unlock_price, DOWNLOADS),
      parent: form.parent || undefined,
      views: 0,
      likes: [],
      unlocked: [],
    }
    // New posts go to the front, which keeps the stored list newest first.
    state.posts.unshift(post)
    return { id: post.id, status: PUBLISHED }
  },
  'social/setInfoTop': ({ info_id }, context) => {
    const post = ownPost(context, info_id)
    // Toggles. The time is stored instead of a flag because the member page sorts pinned posts by
    // it.
    post.pinned = post.pinned ? undefined : now()
    return { topdate: post.pinned ? timeValue(post.pinned) : null }
  },
  'social/setInfoPermission': ({ info_id, permission, price }, context) => {
    // Ownership and price are both checked before anything is assigned, so a refusal changes
    // nothing. `unlocked` is not touched: those who have paid stay listed when the price changes.
    Object.assign(ownPost(context, info_id), { price: priceFor(permission, price), permission })
    return { permission }
  },
  'social/deleteInfo': ({ info_id }, context) => {
    const post = ownPost(context, info_id)
    const state = community(context.device)
    state.posts = state.posts.filter((each) => each !== post)
    // The comments go too; a notice about one of them would otherwise look for a post that is
    // gone.
    state.comments = state.comments.filter((comment) => comment.post !== post.id)
    return {}
  },
})

onPaid('socialorder', ({ device }, { account, data, money, fromWallet }) => {
  // All checks come before the first change, so a refused payment neither unlocks the post nor
  // pays its author.
  const post = postOf(device, data?.infoid)
  if (!isLocked(device, post)) throw new Refusal('该作品已解锁')
  // The two parts together must equal the price as it is now: 5 paid and 3 from the wallet unlock
  // a post at 8, but not if its author has since raised it to 10.
  if (addMoney(money, fromWallet) !== post.price) throw new Refusal('解锁价格已变化，请刷新后重试')
  post.unlocked.push(account.id)
  // The author receives the full price, whichever way the buyer split the payment.
  moveMoney(device, accountById(device, post.by)!, post.price, '付费作品收入')
})

/** makes the feed longer by so many posts */
steerings.morePosts = (device, count: number) => addOlderPosts(device, community(device), count)
