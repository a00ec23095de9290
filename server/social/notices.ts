/*
 * Works out a member's news from the posts, comments and follows at each call. No notices are
 * stored; only the times in the profile's `seen` tell read from unread. `noticesOf` gathers the
 * deeds in three kinds, `unreadOf` counts those later than the last look, and `newsOf` adds up two
 * of the counts.
 */
import type { MessageCounts } from '../../src/types/social/member.api'
import type { Device } from '../core/devices'
import { community, profileOf } from './community'
import type { Deed } from './stored-post'

/** What others did to a member's posts, comments and account; newest first. */
export function noticesOf(device: Device, member: number) {
  const { posts, comments, follows } = community(device)
  // A set, because it is asked once or more for each post and comment.
  const own = new Set(posts.filter(({ by }) => by === member).map(({ id }) => id))
  const said = comments.filter(({ by }) => by === member)
  // Leaves out the member's own deeds, so liking one's own post is no news. The filter copies, so
  // sorting does not disturb the state.
  const ofOthers = <T extends Deed>(deeds: T[]) => deeds.filter(({ by }) => by !== member).sort((a, b) => b.at - a.at)
  // A comment counts if it is under an own post or answers an own comment, and appears once even
  // if both hold. `share` joins likes on posts, reposts and likes on comments, told apart by
  // `type`; `post` is always the one to show, which for a repost is the original.
  return {
    comment: ofOthers(comments.filter(({ post, parent }) => own.has(post) || said.some(({ id }) => id === parent))),
    share: ofOthers([
      ...posts.flatMap(({ id, likes }) => (own.has(id) ? likes.map((like) => ({ ...like, type: 'info', post: id })) : [])),
      ...posts.flatMap(({ by, at, parent = 0 }) => (own.has(parent) ? [{ by, at, type: 'share', post: parent }] : [])),
      ...said.flatMap(({ likes, post }) => likes.map((like) => ({ ...like, type: 'comment', post }))),
    ]),
    following: ofOthers(follows.filter(({ up }) => up === member)),
  }
}

/** As the badges count them: likes and reposts call for no answer. */
export function newsOf(device: Device, member: number): number {
  const { comment, following } = unreadOf(device, member)
  return comment + following
}

export function unreadOf(device: Device, member: number): Required<MessageCounts> {
  const notices = noticesOf(device, member)
  const { seen } = profileOf(device, member)
  // A kind never looked at counts from 0, so everything is unread. With a last look at 100, deeds
  // at 90, 100 and 120 count as 1.
  const count = (kind: keyof MessageCounts) => notices[kind].filter(({ at }) => at > (seen[kind] ?? 0)).length
  return { comment: count('comment'), share: count('share'), following: count('following') }
}
