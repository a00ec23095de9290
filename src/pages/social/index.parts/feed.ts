import { computed, onScopeDispose, ref, watch } from 'vue'
import { usePageActions } from '@/services/actions/page-actions'
import { askQuietly } from '@/services/api/api'
import { refreshAfterActs } from '@/services/changes/changes'
import { asList } from '@/services/format/list'
import { $Pager } from '@/services/loaders'
import { $monitor } from '@/services/monitor'
import type { LinkedProduct, Post } from '@/types/social/post'

/** ms for which a post stays on screen before its detail is asked for */
const AFTER_MOVE = 300
const AFTER_LOAD = 800
/** posts before the end at which the next page is asked for */
const AHEAD = 3
const BLOCK_NAMES: Record<string, string> = { newest: '最新', recommand: '推荐', following: '关注' }

export type Feed = ReturnType<typeof useFeed>

/** The list of posts, and which of them is on screen. */
export function useFeed(query: Record<string, string | undefined>) {
  const actions = usePageActions()
  const { $callapi } = actions
  const block = ref(query.block || 'newest')
  const tagId = ref(Number(query.tagId) || 0)
  let infoId = query.id ?? null

  const posts = $Pager({
    apiname: 'social/getInfoList',
    showLoadding: false,
    delDuplicate: true,
    // no post moves away from under its viewer
    stays: true,
    onSignedIn: () => load(),
    param: () => ({
      type: block.value,
      info_id: infoId,
      user_id: query.userId ?? null,
      define_list: query.defineList ?? null,
      q__tag_id: tagId.value || ('' as const),
    }),
  })
  const index = ref(0)
  const current = computed((): Post | undefined => posts.items[index.value])
  /** the viewer's messages, as the newest detail told them */
  const unread = ref(0)

  const detailsUnderWay = new Map<Post, Promise<void>>()

  /** Only the newest answer counts: an older one may tell of a lock that has been paid for since. */
  function reloadDetail(post: Post, unseen = false): Promise<void> {
    const ask = unseen
      ? askQuietly(actions, 'social/getInfoDetail', { info_id: post.id })
      : $callapi('social/getInfoDetail', { info_id: post.id })
    const request: Promise<void> = ask.then((reply) => {
      if (detailsUnderWay.get(post) !== request) return detailsUnderWay.get(post)
      detailsUnderWay.delete(post)
      if (!reply?.data) return
      // an unlocked record need not name the lock at all
      Object.assign(post, { showneedpay: false }, reply.data, { detail_load: true })
      unread.value = Number(reply.data.messagecount) || 0
    })
    detailsUnderWay.set(post, request)
    return request
  }

  async function loadDetail(post: Post): Promise<void> {
    if (!post.detail_load) await (detailsUnderWay.get(post) ?? reloadDetail(post))
  }

  // what was done on other pages to the post on screen, or to its author; the others are asked for as they come
  refreshAfterActs(['social/getInfoDetail'], async () => {
    for (const post of posts.items) if (post !== current.value) post.detail_load = false
    if (current.value) await reloadDetail(current.value, true)
  })

  /** The whole records of a post's products, which its detail brings; nothing when that fails, or the viewer has moved on. */
  async function productsOf(post: Post): Promise<LinkedProduct[] | undefined> {
    if (asList(post.products).length) return asList(post.products)
    await loadDetail(post)
    if (post.detail_load && post === current.value) return asList(post.products)
  }

  const update = (post: Post, fields: Partial<Post>) => void Object.assign(post, fields)

  let browseTimer: ReturnType<typeof setTimeout> | undefined
  function browseAfter(ms: number): void {
    clearTimeout(browseTimer)
    browseTimer = setTimeout(() => current.value && loadDetail(current.value), ms)
  }
  onScopeDispose(() => clearTimeout(browseTimer))

  watch(
    index,
    (at) => {
      if (at >= posts.items.length - AHEAD) void posts.more()
      browseAfter(AFTER_MOVE)
    },
    { flush: 'sync' },
  )

  /** Loads the first page, and shows the post at that place of it. */
  async function load(at = index.value): Promise<void> {
    if (!(await posts.first())) return
    index.value = at < posts.items.length ? at : 0
    browseAfter(AFTER_LOAD)
  }

  function restart(): Promise<void> {
    posts.reset()
    index.value = 0
    return load()
  }

  function changeBlock(key: string): void {
    block.value = key
    tagId.value = 0
    infoId = null
    if (key === 'following') void $callapi('social/clearFollowingCount')
    void $monitor({ content: BLOCK_NAMES[key] ?? '未知选项卡' })
    void restart()
  }

  function changeTag(id: number): void {
    tagId.value = id === tagId.value ? 0 : id
    infoId = null
    void $monitor({ content: 'Tag切换', id: tagId.value })
    void restart()
  }

  return { posts, index, current, block, tagId, unread, load, reloadDetail, productsOf, update, restart, changeBlock, changeTag }
}
