import type { ReceivingAddress } from '../places/address'
import type { ConfirmLine } from './confirm'
import type { LogisticsRule } from './delivery'

/** The flowers of an hour-delivery order, sold by the hour supplier of the buyer's zone. Money in yuan. */
export interface HourMallPart {
  /** there is such a part once these are given */
  cartids?: number[]
  prids?: unknown
  warehouse?: { id: number } | null
  supname?: string
  supphone?: string
  products?: { id: number; product?: { images?: string } | null; cartitem?: ConfirmLine | null }[] | null
  count?: number
  quantity?: number
  weight?: number
  sumprice?: number
  buyercomm?: number
  scpmoney?: number
  signature?: string
  /** the address lies within the seller's range */
  hoursable?: boolean
  address?: ReceivingAddress | null
  advanceruledata?: { rules?: LogisticsRule[] | null } | null
}

/** The supplies of one shop. */
export interface HourShopPart {
  shopseller?: { id: number } | null
  name?: string
  sumprice?: number
  weight?: number
  transfee?: number
  /** the logistics type; 0 is one too */
  logistics?: number | null
  remark?: string
  items?: {
    id: number
    quantity: number
    price: number
    product?: { name?: string; images?: string } | null
    /** the chosen values by the names of their attributes, beside `price`, `stock`, `quantity` and `images` */
    skudata?: Record<string, any> | null
  }[]
}

declare module '../contract' {
  interface ApiContract {
    'mall/getHourConfirmCart': Call<
      { cartids?: string; whid?: string; scpids?: string; itemtype?: string; addressid?: number },
      { mall?: HourMallPart | null; shop?: { items?: HourShopPart[] | null; address?: ReceivingAddress | null } | null }
    >
  }
}
