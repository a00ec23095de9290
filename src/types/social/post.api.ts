/*
 * Types the calls that list, show, publish and moderate posts and their comments.
 * `PostListRequest` selects a feed, `PostForm` carries a post to be saved, and `EditOptions`
 * supplies the topics and permissions to choose from. Routes on an existing post share `OfPost`,
 * while liking a comment or acting on it takes the comment's own id, as `comment_id` or `cid`.
 */
import type { TimeValue } from '../account/user'
import type { InfoTag, LinkedProduct, PermissionOption, Post, PostComment } from './post'

export interface PostListRequest {
  /** "recommand", "newest", "following" or "all" */
  type?: string
  q__tag_id?: number | ''
  /**
   * Only the empty string type-checks here; a member's id goes into `user_id`.
   */
  q__user_id?: ''
  keyword?: string
  needVideo?: boolean
  /** the post that comes first */
  info_id?: number | string | null
  user_id?: number | string | null
  /** ids joined by "," */
  define_list?: string | null
}

export interface PostForm {
  content: string
  tag_id?: number
  permission: number
  download_permission: number
  /** addresses joined by ";" */
  images: string
  /** the post that is shared again, or 0 */
  parent: number
  price: number | string
  d_unlock_price: number | string
  latitude?: number
  longitude?: number
  address?: string
  area_id?: number | ''
  products: LinkedProduct[]
  /**
   * Required and literally true, so a form built without it does not compile.
   */
  _reqkey: true
}

export interface EditOptions {
  topics?: { id: number; name: string }[]
  permissions?: PermissionOption[]
  download_permissions?: PermissionOption[]
  /** of the post that was asked about */
  current_pem?: number
}

/** "error": what was to be liked is gone */
export interface Liked {
  /**
   * Every field is optional, so test `status` before reading the others: an answer with "error"
   * need not carry `voteup`, and copying it unchecked could put undefined over a count.
   */
  status?: string
  is_voteup?: boolean
  voteup?: number
}

export type CommentAction = 'top' | 'notop' | 'del'

/**
 * `social/getEditInfo` takes this as `Partial`, so the options can be requested before a post has
 * an id.
 */
type OfPost = { info_id: number }

declare module '../contract' {
  interface ApiContract {
    /** ids joined by "," */
    'user/getProducts': Call<{ q__id__in: string }, { items: LinkedProduct[] }>
    'social/getInfoTags': Call<object, InfoTag[]>
    'social/getInfoList': Call<PostListRequest & PageRequest, PagedResult<Post>>
    'social/getInfoDetail': Call<OfPost & { download?: true }, Post>
    'social/getFollowingCount': Call<object, { count: number }>
    'social/clearFollowingCount': Call<object, object>
    'social/voteup': Call<OfPost, Liked>
    'social/getEditInfo': Call<Partial<OfPost> & { need_topics?: boolean }, EditOptions>
    'social/saveInfo': Call<PostForm, { id: number; status: number }>
    'social/setInfoTop': Call<OfPost, { topdate?: TimeValue | string | null }>
    'social/setInfoPermission': Call<OfPost & { permission: number; price: number }, { permission: number }>
    'social/deleteInfo': Call<OfPost, object>
    'social/getInfoCommentList': Call<OfPost & { order: string } & PageRequest, PagedResult<PostComment>>
    'social/saveComment': Call<OfPost & { content: string; parent_id?: number }, object>
    'social/voteupComment': Call<{ comment_id: number }, Liked>
    'social/actionComment': Call<{ cid: number; action: CommentAction }, object>
  }
}
