import type { TimeValue } from '../account/user'
import type { PageRequest } from '../contract'
import type { ReceivingAddress } from '../places/address'

/** Something that points buy. */
export interface PointsProduct {
  id: number
  name: string
  image?: string
  /** further pictures, joined by ";" */
  images?: string | null
  /** points a piece */
  scoreprice: number
  /** yuan a piece, elsewhere */
  marketprice?: number
  /** yuan on top of the points, once an order */
  freightcharge?: number
  exchangedcount?: number
  spec?: string
  brand?: string
  /** HTML */
  content?: string | null
}

export interface PointsOrderDetail extends PointsProduct {
  /** 0 or absent: no limit */
  minquantity?: number
  maxquantity?: number
  genre?: string
  useraddress?: ReceivingAddress | null
}

/** Goods of these kinds are not sent: the user has them at once. */
export const isHandedOver = (genre: string | undefined): boolean => genre === 'coupons' || genre === 'vip'

export interface Redemption {
  num: string
  /** its number once more, noted by the client */
  id?: string
  trans_status?: string
  image?: string
  name: string
  scoreprice: number
  quantity: number
  /** points */
  totalprice: number
  created?: TimeValue | null
  /** of the parcel, where there is one */
  logistnumber?: string | null
}

export interface PointsEntry {
  reason: string
  created?: TimeValue | null
  /** above 0 for a gain */
  value: number
}

export type PointsGroup = [title: string, entries: PointsEntry[]]

export interface PointsFilter extends PageRequest {
  q__name__icontains?: string
  q__scoreprice__lte?: number
  /** "", "scoreprice" or "-scoreprice" */
  orderby?: string
}

declare module '../contract' {
  interface ApiContract {
    'score/getProductList': Call<PointsFilter, PagedResult<PointsProduct>>
    'score/getScoremallIndexData': Call<object, { score?: number }>
    'score/getProductDetail': Call<{ product_id: number | string }, PointsProduct>
    'score/getOrderDetail': Call<{ pid: number | string }, PointsOrderDetail>
    /** `tag`: "all", "running", "finished" or "canceled" */
    'score/getOrderList': Call<PageRequest & { tag: string }, PagedResult<Redemption>>
    'score/getScoreLog': Call<PageRequest, PagedResult<PointsGroup> & { mescore?: number }>
  }
}
