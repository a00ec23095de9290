/*
 * Serves member pages: follows, profile, shelves of posts, privacy choices, cover and notices.
 * `subjectOf` settles whose page is meant, while relations and unread counts are taken from the
 * viewer's side. What others may see passes through `visiblePosts` and `isAdmitted`. Fetching
 * notices through `read` also stamps them as seen, which brings the counts of `unreadOf` down.
 */
import type { PageRequest } from '../../src/types/contract'
import type { MessageCounts } from '../../src/types/social/member.api'
import type { Account } from '../core/accounts'
import { now } from '../core/clock'
import type { Device } from '../core/devices'
import { handle, paged, Refusal, signedIn, timeValue, type Context } from '../core/handlers'
import { accountById } from '../core/session'
import { AUDIENCE, community, isAdmitted, isFollowing, memberOf, profileOf, viewerOf } from './community'
import { noticesOf, unreadOf } from './notices'
import { mediaOf, postView, visiblePosts } from './posts'
import type { Deed, StoredPost } from './stored-post'

/**
 * Also the list of values that `social/setUserPermission` accepts.
 */
const CHOICES = [
  { value: AUDIENCE.everybody, text: '所有人' },
  { value: AUDIENCE.followers, text: '我的粉丝' },
  { value: AUDIENCE.self, text: '仅自己' },
]

/**
 * The id is the position in the list, and a profile stores it as `cover`. `profileOf` starts
 * members on 0 to 3, so fewer than four entries would leave some without a cover.
 */
const coversOf = ({ origin }: Device) =>
  ['hydrangea-blue', 'rose-pink', 'sunflower-yellow', 'lisianthus-purple'].map((name, id) => ({
    id,
    value: `${origin}/pictures/${name}.webp?w=750&h=400`,
  }))

/** The member that is asked about; oneself unless given. */
function subjectOf(context: Context, id: unknown): Account {
  // An absent id, 0 or text that is no number all mean oneself, and then somebody must be signed
  // in.
  const account = Number(id) ? accountById(context.device, id) : signedIn(context)
  if (!account) throw new Refusal('用户不存在')
  return account
}

/**
 * Sorts posts into the three shelves of a member page. Everything starts from `visiblePosts`, so
 * counts and lists depend on who is looking.
 */
function shelvesOf(device: Device, member: number) {
  const posts = visiblePosts(device)
  // `pinned` holds the time of pinning, so the latest pin leads; unpinned posts count as 0 and
  // keep their order.
  const own = posts.filter(({ by }) => by === member).sort((a, b) => (b.pinned ?? 0) - (a.pinned ?? 0))
  // `votedup` holds posts by any author that the member liked, and is empty for viewers whom the
  // member's choice does not admit.
  return {
    production: own.filter(({ permission }) => permission !== AUDIENCE.self),
    privacy: own.filter(({ permission }) => permission === AUDIENCE.self),
    votedup: isAdmitted(device, member, profileOf(device, member).voteuppem)
      ? posts.filter(({ likes }) => likes.some(({ by }) => by === member))
      : [],
  }
}

/**
 * Makes a handler for one shelf. Posts are paged raw, and `postView` runs only for the page that
 * is sent.
 */
const shelf = (name: keyof ReturnType<typeof shelvesOf>) => (request: { user_id?: unknown } & PageRequest, context: Context) => {
  const page = paged<StoredPost>(shelvesOf(context.device, subjectOf(context, request.user_id).id)[name], request)
  return { ...page, items: page.items.map((post) => postView(post, context)) }
}

function relationTo(device: Device, id: number) {
  // Both directions are seen from the viewer: the first is the viewer following `id`, the second
  // `id` following the viewer.
  const [is_following, is_follower] = [isFollowing(device, viewerOf(device), id), isFollowing(device, id, viewerOf(device))]
  return { is_following, is_follower, is_both: is_following && is_follower }
}

/** Who has fetched a kind of notices has read them. */
function read<K extends keyof MessageCounts>(context: Context, kind: K) {
  const { id } = signedIn(context)
  // `noticesOf` does not look at `seen`, so the notices marked as read here are still in the list
  // returned.
  profileOf(context.device, id).seen[kind] = now()
  return noticesOf(context.device, id)[kind]
}

function noticeView(device: Device, { by, at, post }: Deed & { post: number }) {
  // The post is there because notices are derived from existing posts, and deleting a post takes
  // its comments along.
  const info = community(device).posts.find(({ id }) => id === post)!
  return { user: memberOf(device, by), created: timeValue(at), info: { id: post, image_list: mediaOf(device, info) } }
}

handle({
  'social/follow': ({ up, is_following }, context) => {
    const { id: by } = signedIn(context)
    const { id } = subjectOf(context, up)
    // Also catches a request without `up`, which `subjectOf` resolves to the caller.
    if (id === by) throw new Refusal('不能关注自己')
    const state = community(context.device)
    // Removed in either case and added again only when needed, so a pair is never stored twice.
    // `is_following` is the state before the tap: true ends the follow, false starts it.
    state.follows = state.follows.filter((follow) => follow.by !== by || follow.up !== id)
    if (!is_following) state.follows.unshift({ by, up: id, at: now() })
    return relationTo(context.device, id)
  },
  'social/getSocialUserInfo': ({ user_id }, context) => {
    const { device } = context
    const { id, user } = subjectOf(context, user_id)
    const { follows, posts } = community(device)
    const { cover, followpem, voteuppem } = profileOf(device, id)
    // `following` is left undefined for viewers who are not admitted, and `show_following` tells
    // the page why. `voteup_sum` adds up likes on posts, not on comments. `message` counts the
    // viewer's own news, whoever the page is about.
    return {
      ...memberOf(device, id),
      cover: coversOf(device)[cover]!.value,
      code: user.code,
      vipflag: user.vipflag,
      vipflag_text: user.vipflag_text,
      followers: follows.filter(({ up }) => up === id).length,
      following: isAdmitted(device, id, followpem) ? follows.filter(({ by }) => by === id).length : undefined,
      voteup_sum: posts.reduce((sum, { by, likes }) => sum + (by === id ? likes.length : 0), 0),
      show_following: isAdmitted(device, id, followpem),
      show_votedup: isAdmitted(device, id, voteuppem),
      is_following: relationTo(device, id).is_following,
      message: unreadOf(device, viewerOf(device)),
    }
  },
  'social/getInfoNumber': ({ user_id }, context) => {
    // Counted from the same shelves that the lists use, so numbers and lists agree for the same
    // viewer.
    const { production, privacy, votedup } = shelvesOf(context.device, subjectOf(context, user_id).id)
    return { production: production.length, privacy: privacy.length, votedup: votedup.length }
  },
  'social/getProduction': shelf('production'),
  'social/getPrivacyInfo': shelf('privacy'),
  'social/getVotedupInfo': shelf('votedup'),
  'social/getFollowInfo': (request, context) => {
    const { device } = context
    const { id } = subjectOf(context, request.user_id)
    const isFans = request.type === 'followers'
    // Only the list of those whom the member follows is restricted; followers are open to
    // everybody.
    if (!isFans && !isAdmitted(device, id, profileOf(device, id).followpem)) throw new Refusal('权限不足')
    // Called for its time stamp alone: opening one's own followers clears that news, opening
    // another member's does not.
    if (isFans && id === viewerOf(device)) read(context, 'following')
    // `isFans` picks the side to match, and the row shows the opposite one. If 7 follows 3, the
    // followers of 3 show 7, and the list of whom 7 follows shows 3.
    const rows = community(device)
      .follows.filter(({ by, up }) => (isFans ? up : by) === id)
      .map(({ by, up, at }) => {
        const member = memberOf(device, isFans ? by : up)
        return {
          ...member,
          ...relationTo(device, member.id),
          name: member.showname,
          code: accountById(device, member.id)?.user.code,
          created: timeValue(at),
        }
      })
    return paged(rows, request)
  },
  'social/getUserPermission': (_request, context) => {
    const { voteuppem, followpem } = profileOf(context.device, signedIn(context).id)
    return { permissions: CHOICES, voteuppem, followpem }
  },
  'social/setUserPermission': (request, context) => {
    const profile = profileOf(context.device, signedIn(context).id)
    for (const key of ['voteuppem', 'followpem'] as const) {
      // A key that is left out keeps its present value. The comparison below is strict, so a
      // number sent as text is refused.
      const value = request[key] ?? profile[key]
      if (!CHOICES.some((choice) => choice.value === value)) throw new Refusal('权限不正确')
      profile[key] = value
    }
    return {}
  },
  'social/getSocialCover': (_request, context) => {
    const cover_list = coversOf(context.device)
    return { cover_list, cur_cover: cover_list[profileOf(context.device, signedIn(context).id).cover]!.value }
  },
  'social/setSocialCover': ({ cover }, context) => {
    const profile = profileOf(context.device, signedIn(context).id)
    // Keeps the stored cover within the list, on which the lookups by position in
    // `social/getSocialCover` and `social/getSocialUserInfo` rely.
    if (!coversOf(context.device).some(({ id }) => id === cover?.id)) throw new Refusal('封面不存在')
    profile.cover = cover.id
    return {}
  },
  'social/getMessages': (_request, context) => unreadOf(context.device, signedIn(context).id),
  'social/getComments': (request, context) =>
    paged(
      read(context, 'comment').map((comment) => ({
        ...noticeView(context.device, comment),
        id: comment.id,
        info_id: comment.post,
        content: comment.content,
        parent: comment.parent && { id: comment.parent },
      })),
      request,
    ),
  'social/getVoteups': (request, context) =>
    paged(
      read(context, 'share').map((deed) => ({ ...noticeView(context.device, deed), type: deed.type })),
      request,
    ),
})
