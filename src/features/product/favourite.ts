import { emitEvent, onEvent } from '@/runtime/events'
import type { FirstActions } from '@/services/actions/first-actions'
import { $toast } from '@/services/dialogs/dialogs'
import { oneAtATime } from '@/services/timing/one-at-a-time'
import type { FavouriteKind } from '@/types/product/collection.api'

interface Keepable {
  id: number
  name: string
  iscollected?: boolean
}

interface Change {
  kind: FavouriteKind
  ids: number[]
  isKept: boolean
}

const CHANGED = 'favourites-changed'

/** Tells every page what has become a favourite, or is none any more. */
export const tellOfFavourites = (change: Change): void => emitEvent(CHANGED, change)

/** Marks the records that a page shows when that is done on another one. */
export function followFavourites(records: () => Pick<Keepable, 'id' | 'iscollected'>[], kind: FavouriteKind = 'product'): void {
  onEvent<Change>(CHANGED, (change) => {
    if (change.kind !== kind) return
    for (const record of records()) if (change.ids.includes(record.id)) record.iscollected = change.isKept
  })
}

/** Adds a thing to the user's favourites, or takes it out; tells whether the server has done so. */
export const setFavourite = oneAtATime(
  async ({ $send }: FirstActions, { id, name }: Keepable, isKept: boolean, kind: FavouriteKind = 'product') => {
    const reply = isKept
      ? await $send('user/addUserCollection', { model: kind, objid: id, title: name }, { busy: false })
      : await $send('user/delUserCollection', { ids: `${id},`, tag: kind }, { busy: false })
    if (reply?.data) tellOfFavourites({ kind, ids: [id], isKept })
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
