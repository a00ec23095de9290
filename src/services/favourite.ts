import type { FavouriteKind } from '@/types/api/collection'
import { $callapi } from './api'
import { $toast } from './dialogs'

interface Keepable {
  id: number
  name: string
  iscollected?: boolean
}

/** Adds a thing to the user's favourites, or takes it out; tells whether the server has done so. */
export async function setFavourite({ id, name }: Keepable, isKept: boolean, kind: FavouriteKind = 'product'): Promise<boolean> {
  const reply = isKept
    ? await $callapi('user/addUserCollection', { model: kind, objid: id, title: name })
    : await $callapi('user/delUserCollection', { ids: `${id},`, tag: kind })
  return !!reply?.data
}

/** Switches a thing between favourite and not, and marks its record once the server has done so. */
export async function toggleFavourite(item: Keepable, kind: FavouriteKind = 'product'): Promise<void> {
  const wasKept = !!item.iscollected
  if (!(await setFavourite(item, !wasKept, kind))) return
  item.iscollected = !wasKept
  void $toast(wasKept ? '取消收藏成功' : '收藏成功')
}
