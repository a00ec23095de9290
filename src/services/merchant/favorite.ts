/*
 * Builds a reactive object that holds whether one object is collected and lets a view switch it.
 * The state comes from the caller or, failing that, from the server on the next tick, and changes
 * after a toggle only once the server has confirmed it.
 */
import { nextTick, reactive } from 'vue'
import { APP } from '@/runtime/pages'
import { callAny } from '@/services/api/api'
import { $busy, $query } from '@/services/dialogs/dialogs'
import type { ApiResult } from '@/types/contract'

interface FavoriteOptions {
  model: string
  objid: number | string
  /** asked of the server unless given */
  favorited?: boolean
  change?: (favorited: boolean) => void
}

/** Whether the user has collected an object, and the switch for it. */
export function $createFavorite({ model, objid, favorited, change }: FavoriteOptions) {
  const favorite = reactive({
    model,
    objid,
    favorited: !!favorited,
    async refresh(): Promise<void> {
      const reply = await callAny(APP, 'user/queryCollects', { model, objids: objid })
      // The answer is keyed by object id; a failed request therefore reads as not collected.
      favorite.favorited = !!reply?.data?.[objid]
    },
    async toggle(): Promise<ApiResult | undefined> {
      const question = model.toLowerCase() === 'user' ? '确定取消关注吗?' : '确定取消收藏吗？'
      // Only cancelling needs a confirmation; a refusal leaves the state alone and yields
      // undefined.
      if (favorite.favorited && !(await $query(APP, question))) return
      const reply = await $busy(APP, () =>
        callAny(APP, 'user/doCollect', { model, objid, action: favorite.favorited ? 'cancel' : 'collect' }),
      )
      if (!reply?.data) return
      favorite.favorited = !favorite.favorited
      change?.(favorite.favorited)
      return reply
    },
  })
  // An explicit `false` counts as known and saves the request.
  if (favorited === undefined) void nextTick(favorite.refresh)
  return favorite
}
