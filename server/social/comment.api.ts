/*
 * Lists, writes, likes, pins and deletes comments on posts. Comments and replies lie in one flat
 * list in the community state; a reply names its `parent`, and `commentView` turns that into a
 * tree when a list is asked for. Writing and moderating look up the post as well, since it decides
 * whether a parent fits and who may act.
 */
import type { PostComment } from '../../src/types/social/post'
import { now } from '../core/clock'
import type { Device } from '../core/devices'
import { handle, paged, Refusal, signedIn, timeValue } from '../core/handlers'
import { community, memberOf, toggleLike, viewerOf } from './community'
import { postOf } from './posts'
import type { StoredComment } from './stored-post'

/**
 * Chosen by member id, so a member keeps one region: id 6 gives 6 % 4 = 2, '广东'.
 */
const REGIONS = ['云南', '四川', '广东', '浙江']

/**
 * Gives undefined for an unknown id; each caller decides whether that is a refusal or an error
 * status.
 */
const findComment = (device: Device, id: unknown) => community(device).comments.find((comment) => comment.id === Number(id))

/**
 * Calls itself for the replies, at any depth, in stored order. It ends because a parent has to
 * exist before its reply is saved. `author` is the post's author and passes down unchanged.
 */
function commentView(device: Device, comment: StoredComment, author: number): PostComment {
  const { id, content, by, likes } = comment
  return {
    id,
    content,
    user: memberOf(device, by),
    iploc: REGIONS[by % REGIONS.length],
    created: timeValue(comment.at),
    ordering: comment.pinned ? 1 : 0,
    voteup: likes.length,
    is_voteup: likes.some((like) => like.by === viewerOf(device)),
    info_user_id: author,
    children: community(device)
      .comments.filter(({ parent }) => parent === id)
      .map((reply) => commentView(device, reply, author)),
  }
}

handle({
  'social/getInfoCommentList': (request, { device }) => {
    const post = postOf(device, request.info_id)
    // Replies are left out, as they arrive as `children`. Pinned comments come first, then the
    // most liked, then the highest id, which is the newest. Filtering has made a new array, so the
    // sort does not reorder the state.
    const comments = community(device)
      .comments.filter((comment) => comment.post === post.id && !comment.parent)
      .sort((a, b) => Number(!!b.pinned) - Number(!!a.pinned) || b.likes.length - a.likes.length || b.id - a.id)
    return paged(
      comments.map((comment) => commentView(device, comment, post.by)),
      request,
    )
  },
  'social/saveComment': ({ info_id, content, parent_id }, context) => {
    const { id: by } = signedIn(context)
    const post = postOf(context.device, info_id)
    if (!String(content ?? '').trim()) throw new Refusal('评论不能为空')
    // An unknown parent gives undefined, which differs from the post's id, so one check covers
    // both a comment that is gone and one under another post.
    if (parent_id && findComment(context.device, parent_id)?.post !== post.id) throw new Refusal('该评论不存在')
    const state = community(context.device)
    // Posts draw on the same `lastId`, so an id is not shared between a post and a comment. A
    // parent of 0 is stored as undefined and makes a top-level comment.
    state.comments.push({ id: ++state.lastId, post: post.id, parent: parent_id || undefined, content, by, at: now(), likes: [] })
    return { id: state.lastId }
  },
  'social/voteupComment': ({ comment_id }, context) => {
    const { id } = signedIn(context)
    const comment = findComment(context.device, comment_id)
    return comment ? toggleLike(comment, id, now()) : { status: 'error' }
  },
  'social/actionComment': ({ cid, action }, context) => {
    const { id } = signedIn(context)
    const comment = findComment(context.device, cid)
    if (!comment) throw new Refusal('该评论不存在')
    const isAuthor = postOf(context.device, comment.post).by === id
    // Deleting is open to the post's author and the comment's writer; pinning only to the post's
    // author, and only for comments that are not replies.
    if (action === 'del' ? !isAuthor && comment.by !== id : !isAuthor || comment.parent) throw new Refusal('没有操作权限')
    const state = community(context.device)
    // Direct replies go with their comment. In the other branch 'top' pins, and any other action
    // takes the pin away.
    if (action === 'del') state.comments = state.comments.filter((each) => each !== comment && each.parent !== comment.id)
    else comment.pinned = action === 'top'
    return {}
  },
})
