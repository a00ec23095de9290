import type { FirstActions } from '@/services/actions/first-actions'
import { $toast } from '@/services/dialogs/dialogs'
import { oneAtATime } from '@/services/timing/one-at-a-time'
import type { FavouriteKind } from '@/types/product/collection.api'

interface Keepable {
  id: number
  name: string
  iscollected?: boolean
}

/** Adds a thing to the user's favourites, or takes it out; tells whether the server has done so. */
export const setFavourite = oneAtATime(
  async ({ $send }: FirstActions, { id, name }: Keepable, isKept: boolean, kind: FavouriteKind = 'product') => {
    const reply = isKept
      ? await $send('user/addUserCollection', { model: kind, objid: id, title: name }, { busy: false })
      : await $send('user/delUserCollection', { ids: `${id},`, tag: kind }, { busy: false })
    return !!reply?.data
  },
  (_actions, { id }, _isKept, kind = 'product') => `${kind} ${id}`,
)

/** Switches a thing between favourite and not, and marks its record once the server has done so. */
export async function toggleFavourite(actions: FirstActions, item: Keepable, kind: FavouriteKind = 'product'): Promise<void> {
  const wasKept = !!item.iscollected
  if (!(await setFavourite(actions, item, !wasKept, kind))) return
  item.iscollected = !wasKept
  void $toast(wasKept ? '取消收藏成功' : '收藏成功')
}
