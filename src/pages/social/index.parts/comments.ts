/*
 * Loads the comments of the open post and sends new ones, likes and other actions on them. Opening
 * another post empties the list, drops the comment being answered and loads afresh. `send` reads
 * `text` and `target`, which the page shares, and clears both once the server has accepted the
 * comment.
 */
import { ref, shallowRef, watch } from 'vue'
import { withoutPictographs } from '@/features/social/post-text'
import { usePageActions } from '@/services/actions/page-actions'
import { $toast } from '@/services/dialogs/dialogs'
import { $Pager } from '@/services/loaders'
import { $monitor } from '@/services/monitor'
import { oneAtATime } from '@/services/timing/one-at-a-time'
import type { Post, PostComment } from '@/types/social/post'
import type { CommentAction } from '@/types/social/post.api'

/** The comments of the post for which they are open, and what is being written to it. */
export function useComments(openPost: () => Post | undefined) {
  const { $send } = usePageActions()
  const comments = $Pager({
    apiname: 'social/getInfoCommentList',
    delDuplicate: true,
    param: () => ({ info_id: openPost()?.id, order: '-ordering,-voteup,-id' }),
  })
  const text = ref('')
  /** the comment that is being answered */
  const target = shallowRef<PostComment>()
  const reload = async () => openPost() && comments.first()

  // Works as a toggle: with comment 5 as target, 5 again clears it and 8 replaces it. Called
  // without a comment, it clears the target.
  function replyTo(comment?: PostComment): void {
    void $monitor({ content: '打开二级评论' })
    target.value = comment?.id === target.value?.id ? undefined : comment
  }

  watch(openPost, (post) => {
    // Closing the comments changes nothing here; the list is emptied when the next post opens.
    if (!post) return
    comments.reset()
    replyTo()
    void $monitor({ content: '打开评论' })
    void reload()
  })

  const send = oneAtATime(async () => {
    // Held from before the request, so the count goes up on the post that was commented even if
    // another has been opened meanwhile.
    const post = openPost()
    if (!post) return
    // Blank text such as "  " is told apart from an empty field by its message.
    if (!text.value.trim()) return void $toast(text.value ? '内容格式错误' : '评论不能为空')
    void $monitor({ content: '发布评论' })
    const comment = { info_id: post.id, content: withoutPictographs(text.value), parent_id: target.value?.id }
    const reply = await $send('social/saveComment', comment, { busy: '正在评论...' })
    // Text and target are kept on failure, so the comment can be sent again.
    if (!reply?.data) return
    // The count may be missing or a text: "4" must become 5, not "41".
    post.comment = Number(post.comment ?? 0) + 1
    text.value = ''
    replyTo()
    void reload()
    void $toast('发送成功')
  })

  const like = oneAtATime(
    async (comment: PostComment) => {
      const liked = (await $send('social/voteupComment', { comment_id: comment.id }, { busy: false }))?.data
      // The comment is gone on the server, so the list is loaded again instead of being patched.
      if (liked?.status === 'error') {
        void $toast('该评论不存在！')
        replyTo()
        await reload()
      } else if (liked) Object.assign(comment, { voteup: liked.voteup, is_voteup: liked.is_voteup })
    },
    ({ id }) => id,
  )

  /** Tells whether it was done. */
  async function deal({ id }: PostComment, action: CommentAction): Promise<boolean> {
    const reply = await $send('social/actionComment', { cid: id, action })
    if (!reply?.data) return false
    // A deleted comment must not remain the parent of the next one that is sent.
    if (action === 'del' && target.value?.id === id) target.value = undefined
    void reload()
    return true
  }

  return { comments, text, target, replyTo, send, like, deal }
}
