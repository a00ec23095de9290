/*
 * Types the calls about members of the social feed: their profile and posts, who follows whom,
 * privacy settings, cover picture and notices. The shapes are declared first and then merged into
 * `ApiContract`, where a route is tied to its request and its answer. `Call`, `PageRequest` and
 * `PagedResult` need no import, because the merging block resolves names in the contract module.
 */
import type { TimeValue } from '../account/user'
import type { Member, PermissionOption, Post } from './post'

export interface SocialUserInfo {
  cover?: string
  icon?: string
  showname?: string
  code?: string
  /** present when WeChat is bound */
  openid?: string
  vipflag?: number
  vipflag_text?: string
  followers?: number
  following?: number
  show_following?: boolean
  voteup_sum?: number
  show_votedup?: boolean
  is_following?: boolean
  message?: { comment?: number; following?: number } | null
}

export interface FollowUser extends Member {
  name?: string
  code?: string
  /** seen from the signed-in member */
  is_following?: boolean
  is_follower?: boolean
  is_both?: boolean
  created?: TimeValue
}

export type FollowKind = 'followers' | 'following'

/**
 * Loading and saving both take this as `Partial`: either choice may be missing from the answer,
 * and one can be saved without sending the other.
 */
export interface PrivacyChoices {
  voteuppem: number
  followpem: number
}

export interface SocialCover {
  id: number
  value: string
}

/**
 * A missing key is undefined, not 0, so a sum over the counts needs a fallback: undefined + 2
 * gives NaN.
 */
export type MessageCounts = Partial<Record<'comment' | 'share' | 'following', number>>

export interface Notice {
  info?: Pick<Post, 'id' | 'image_list'> | null
  user?: Member | null
  created?: TimeValue
}

/**
 * `info_id` is required while `info` may be null, so take the post's id from here rather than from
 * `info`.
 */
export interface CommentNotice extends Notice {
  id: number
  info_id: number
  content?: string
  /** present when it answers another comment */
  parent?: unknown
}

export interface VoteupNotice extends Notice {
  /** "share" a repost, "info" a like of a post; else a like of a comment */
  type: string
}

/**
 * `user_id` may be left out, so the compiler does not catch a caller that forgets it.
 */
type OfMember = { user_id?: number | string }

declare module '../contract' {
  interface ApiContract {
    /** `is_following` is the state before the tap */
    'social/follow': Call<{ up: number | string; is_following?: boolean }, { is_following: boolean; is_both: boolean }>
    'social/getSocialUserInfo': Call<OfMember, SocialUserInfo>
    'social/getInfoNumber': Call<OfMember, { production: number; privacy: number; votedup: number }>
    'social/getProduction': Call<OfMember & PageRequest, PagedResult<Post>>
    'social/getPrivacyInfo': Call<OfMember & PageRequest, PagedResult<Post>>
    'social/getVotedupInfo': Call<OfMember & PageRequest, PagedResult<Post>>
    'social/getFollowInfo': Call<OfMember & { type: FollowKind } & PageRequest, PagedResult<FollowUser>>
    'social/getUserPermission': Call<object, Partial<PrivacyChoices> & { permissions: PermissionOption[] }>
    'social/setUserPermission': Call<Partial<PrivacyChoices>, object>
    'social/getSocialCover': Call<object, { cover_list: SocialCover[]; cur_cover?: string }>
    'social/setSocialCover': Call<{ cover: SocialCover }, object>
    'social/getMessages': Call<object, MessageCounts>
    'social/getComments': Call<PageRequest, PagedResult<CommentNotice>>
    'social/getVoteups': Call<PageRequest, PagedResult<VoteupNotice>>
  }
}
