import type { ZoneInfo } from '../account/user'
import type { ReceivingAddress } from '../places/address'
import type { LogisticsRule, PickupSite } from './delivery'

/** An order before it is placed, with what it costs. Money in yuan. */
export interface ConfirmData {
  /** told before the rest is shown */
  tips?: { text?: string; type?: string; zoneinfo?: ZoneInfo } | null
  warehouse?: { id: number; name?: string } | null
  /** absent when the buyer has none */
  address?: ReceivingAddress | null
  /** sites that serve the address */
  pickupsite?: PickupSite[] | null
  /** small enough to be packed together with others' orders */
  allowpickupsite?: boolean
  userpickupsite?: PickupSite | null
  /** where this order is packed together with others' */
  selectpickupsite?: PickupSite | null
  /** the order of the same day that this purchase is added to */
  bigorder?: { remark?: string } | null
  advanceruledata?: { rule?: LogisticsRule | null; rules?: LogisticsRule[] | null } | null
  /** names the logistics rules that can be chosen */
  rulecachekey?: string
  /** takes the place of the rule's own fee when above 0 */
  rulefee?: number
  /** the site's keeper has fixed the rule */
  forceid?: number | string
  /** goes back unchanged with the order */
  signature?: string
  /** what staff have filled in for the buyer */
  otherinfo?: { returntype?: string; remark?: string; productremark?: string; logistpackremark?: string } | null
  /** joined by "," */
  cartids?: string
  prids?: string
  /** goes back with the order, field by field */
  orderdata?: Record<string, unknown> | null
  /** kinds */
  count?: number
  /** bundles */
  quantity?: number
  /** kg, estimated */
  weight?: number
  /** the goods */
  sumprice?: number
  /** commission that the buyer pays */
  buyercomm?: number
  commdata?: { isvip?: boolean; cur?: { save?: number } | null } | null
  /** rebate that the order will earn */
  sumrbtmoney?: number
  /** rebate money that the buyer has, and how much of it one order may use */
  rebatemoney?: number
  rebaterate?: number
  /** coupons of the platform that can be used */
  cpcount?: number
  /** discount of the suppliers' coupons */
  scpmoney?: number
  is_first_buyer?: boolean
  /** of the collective-purchase station: a picture for each line */
  details?: { image?: string; quantity?: number }[] | null
}

/** One line of the order. */
export interface ConfirmLine {
  /** `PRE_STORE` marks goods that the buyer had stored */
  itemtype?: number
  productname?: string
  attrtext?: string
  suppliername?: string
  quantity?: number
  price?: number
  rbtmoney?: number
}
