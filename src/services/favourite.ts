import type { FavouriteKind } from '@/types/api/collection'
import { $callapi } from './api'
import { $toast } from './dialogs'

interface Keepable {
  id: number
  name: string
  iscollected?: boolean
}

/** Adds a thing to the user's favourites, or takes it out again, and marks the record once the server has done so. */
export async function toggleFavourite(item: Keepable, kind: FavouriteKind = 'product'): Promise<void> {
  const wasKept = !!item.iscollected
  const reply = wasKept
    ? await $callapi('user/delUserCollection', { ids: `${item.id},`, tag: kind })
    : await $callapi('user/addUserCollection', { model: kind, objid: item.id, title: item.name })
  if (!reply?.data) return
  item.iscollected = !wasKept
  void $toast(wasKept ? '取消收藏成功' : '收藏成功')
}
