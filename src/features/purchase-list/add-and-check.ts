import type { PageActions } from '@/services/actions/page-actions'
import { asList } from '@/services/format/list'
import type { ApiRequest } from '@/types/contract'
import type { SettleCheck } from '@/types/purchase-list/cart'

export const CHECKING = '检测交易中，请稍后'

/** Puts several products on the purchase list; the ids of their rows, or nothing where that was refused. */
export async function addToList({ $send }: PageActions, items: { product_id: number; quantity: number }[]): Promise<number[] | undefined> {
  const reply = await $send('user/addShopCarts', { itemsjson: JSON.stringify(items) })
  return reply?.data ? asList(reply.data.carids) : undefined
}

/** The settle check of rows that were just added; nothing unless they pass it. */
export async function checkRows(
  { $send }: PageActions,
  rows: number[],
  more: Omit<ApiRequest<'mall/checkShopCarts'>, 'cartids'>,
): Promise<SettleCheck | undefined> {
  const reply = await $send('mall/checkShopCarts', { cartids: rows.join(','), ...more }, { busy: CHECKING })
  return reply?.data
}
