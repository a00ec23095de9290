import { $callapi } from '@/services/api/api'
import { $doing, $done } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import type { ApiRequest } from '@/types/contract'
import type { SettleCheck } from '@/types/purchase-list/cart'

export const CHECKING = '检测交易中，请稍后'

/** Puts several products on the purchase list; the ids of their rows, or nothing where that was refused. */
export async function addToList(items: { product_id: number; quantity: number }[]): Promise<number[] | undefined> {
  $doing()
  const reply = await $callapi('user/addShopCarts', { itemsjson: JSON.stringify(items) })
  $done()
  return reply?.data && !reply.code ? asList(reply.data.carids) : undefined
}

/** The settle check of rows that were just added; nothing unless they pass it. */
export async function checkRows(
  rows: number[],
  more: Omit<ApiRequest<'mall/checkShopCarts'>, 'cartids'>,
): Promise<SettleCheck | undefined> {
  $doing(CHECKING)
  const reply = await $callapi('mall/checkShopCarts', { cartids: rows.join(','), ...more })
  $done()
  return reply?.code ? undefined : reply?.data
}
