import type { PageActions } from '@/services/actions/page-actions'
import { MAIN_STATION } from '@/services/config/records'
import { asList } from '@/services/format/list'
import type { ApiRequest, ApiResult } from '@/types/contract'
import type { CartData, SettleCheck } from '@/types/purchase-list/cart'

export type StationId = number | string

/** What sets one purchase list apart from another. */
export interface Station {
  load: (actions: PageActions, whid: StationId | null) => Promise<ApiResult<CartData> | null>
  check: (actions: PageActions, chosen: ApiRequest<'mall/checkShopCarts'>) => Promise<ApiResult<SettleCheck> | null>
  /** where the moment is kept at which the zone's notice was closed */
  noticeKey: string
  /** The collective-purchase station: its groups are batches, without stores, coupons or goods paid for earlier. */
  zrid?: 'collects'
}

export const MARKET: Station = {
  load: ({ $callapi }, whid) => $callapi('mall/getShopcart', { whid, itemtype: '' }),
  check: ({ $callapi }, chosen) => $callapi('mall/checkShopCarts', chosen),
  noticeKey: 'hide-shopcart-notice',
}

export const COLLECTIVE: Station = {
  async load({ $callapi }) {
    const reply = await $callapi('pfm/getShopcart', { whid: String(MAIN_STATION), itemtype: 'collects' })
    if (!reply?.data) return reply
    const cartgroups = asList(reply.data.cartgroups).map((group) => ({ ...group, prorders: [] }))
    return { ...reply, data: { ...reply.data, cartgroups, prorderssystem: [], acrule: null } }
  },
  async check({ $callapi }, chosen) {
    const reply = await $callapi('pfm/checkShopCarts', { ...chosen, zrid: 'collects' })
    return reply?.data ? { ...reply, data: { ...reply.data, iscollect: true } } : reply
  },
  noticeKey: 'hide-colshopcart-notice',
  zrid: 'collects',
}
