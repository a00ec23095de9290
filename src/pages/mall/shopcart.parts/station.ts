import { $callapi } from '@/services/api/api'
import type { ApiRequest, ApiResult } from '@/types/contract'
import type { CartData, SettleCheck } from '@/types/purchase-list/cart'

export type StationId = number | string

/** What sets one purchase list apart from another. */
export interface Station {
  load: (whid: StationId | null) => Promise<ApiResult<CartData> | null>
  check: (chosen: ApiRequest<'mall/checkShopCarts'>) => Promise<ApiResult<SettleCheck> | null>
  /** where the moment is kept at which the zone's notice was closed */
  noticeKey: string
  /** names the station to calls that serve several */
  zrid?: 'collects'
}

export const MARKET: Station = {
  load: (whid) => $callapi('mall/getShopcart', { whid, itemtype: '' }),
  check: (chosen) => $callapi('mall/checkShopCarts', chosen),
  noticeKey: 'hide-shopcart-notice',
}
