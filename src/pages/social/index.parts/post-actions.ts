/*
 * Carries out the viewer's actions on a post and writes the results into the same post object that
 * the feed shows. `follow` and `voteup` go through `asMember`, whose `busy` flag they share, so
 * one is refused while the other is under way. `unlock` pays first and then has the feed fetch the
 * detail again.
 */
import { ref } from 'vue'
import { isVideo } from '@/features/social/post-rules'
import { maskSensitive } from '@/features/social/post-text'
import { usePageActions } from '@/services/actions/page-actions'
import { $videoImage } from '@/services/config/image'
import { $vibrateShort } from '@/services/device/vibrate'
import { $toast } from '@/services/dialogs/dialogs'
import { $monitor } from '@/services/monitor'
import { oneAtATime } from '@/services/timing/one-at-a-time'
import { useUserStore } from '@/store/user'
import type { Post } from '@/types/social/post'
import type { Feed } from './feed'

/** What the viewer can do to a post. */
export function usePostActions(feed: Feed, pauseVideo: () => void) {
  const { $send, $share, $startPay } = usePageActions()
  const store = useUserStore()
  /** the screen takes no touches meanwhile */
  const busy = ref(false)

  // Undefined stands for a guest, a call refused while busy and an answer without data alike, so
  // callers just stop on it.
  async function asMember<D>(call: () => Promise<{ data?: D } | null>): Promise<D | undefined> {
    if (!store.user.id) return void $toast('请先登陆')
    if (busy.value) return
    busy.value = true
    const reply = await call()
    busy.value = false
    return reply?.data
  }

  async function follow(post: Post): Promise<void> {
    const up = post.user?.id ?? 0
    void $monitor({ content: '关注', id: up, info_id: post.id })
    const state = await asMember(() => $send('social/follow', { up, is_following: !!post.is_following }, { busy: false }))
    if (!state) return
    post.is_following = state.is_following
    // The list of followed authors depends on this very state, so it starts over.
    if (feed.block.value === 'following') await feed.restart()
  }

  async function voteup(post: Post): Promise<void> {
    // A post whose detail has not come yet cannot be liked.
    if (!post.detail_load) return
    void $monitor({ content: '点赞', id: post.id })
    $vibrateShort()
    const liked = await asMember(() => $send('social/voteup', { info_id: post.id }, { busy: false }))
    if (liked?.status === 'error') {
      void $toast('该作品不存在！')
      // Loads the first page again and keeps the present index if that page reaches so far;
      // otherwise the first post is shown.
      await feed.load()
    } else if (liked) Object.assign(post, { is_voteup: liked.is_voteup, voteup: liked.voteup })
  }

  function share({ id, content, image_list }: Post): void {
    // The share picture must be an image, so a video is replaced by its `$videoImage`.
    const first = image_list?.[0]
    pauseVideo()
    $share({
      objid: id,
      title: maskSensitive(content),
      path: `/pages/social/index?id=${id}`,
      summary: 'Tavimo-花卉短视频',
      imageUrl: isVideo(first) ? $videoImage(first) : first,
      model: 'SocialInfo',
    })
  }

  const unlock = oneAtATime(async (post: Post) => {
    const data = { infoid: post.id, infoprice: post.price, permission: 'permission' }
    if (!(await $startPay({ title: '支付商圈付费内容', payfor: 'socialorder', money: post.price ?? 0, data }))) return
    void $toast('支付成功')
    // Clearing `detail_load` makes the feed ask again later should the reload below fail.
    Object.assign(post, { detail_load: false, showneedpay: false })
    // `reloadDetail` rather than a load that could join a request from before the payment, whose
    // answer may still show the lock.
    void feed.reloadDetail(post)
  })

  return { busy, follow, voteup, share, unlock }
}
