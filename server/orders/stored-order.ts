import type { TimeValue } from '../../src/types/account/user'
import type { AftersalesMessage } from '../../src/types/claims/claim.api'
import type { AftersalesClaim, BigOrder, Order, OrderDetail, OrderItem } from '../../src/types/orders/order'
import type { ReceivingAddress } from '../../src/types/places/address'
import type { CartRow } from '../../src/types/product/product'

/** A claim with what the list of claims tells of it. */
export interface FiledClaim extends AftersalesClaim {
  created: TimeValue
  aftersalereason: string
  /** the ids of the problem types that `aftersalereason` names */
  reasons: string[]
  /** yuan that the supplier would pay */
  offer: number
  communicate: AftersalesMessage[]
  handled?: TimeValue
}

export interface StoredItem extends OrderItem {
  aftersales?: FiledClaim
  secaftersales?: FiledClaim
}

export interface StoredOrder extends Order, Pick<OrderDetail, 'created' | 'finalpaid' | 'comment'> {
  items: StoredItem[]
}

export interface StoredBigOrder extends BigOrder {
  orders: StoredOrder[]
  /** where the buyer collects it */
  pickupsite?: Purchase['pickupsite']
}

/** What has been paid for. Fees are yuan and 0 unless given. */
export interface Purchase {
  /** the bought rows; taking them off the purchase list and out of the stock is the caller's */
  rows: CartRow[]
  /** the default address unless given */
  address?: ReceivingAddress | null
  at?: number
  transportfee?: number
  /** brought to the shop for nothing, or for what a light order pays */
  freeFreight?: boolean
  shortfee?: number
  packagefee?: number
  otherfee?: number
  /** the buyer's commission */
  buyercomm?: number
  /** deductions */
  rebate?: number
  coupon?: number
  pickupsite?: { id: number; name: string; address?: string }
  remark?: string
  /** how it is sent, in words */
  logistics?: string
  paytype?: string
}
