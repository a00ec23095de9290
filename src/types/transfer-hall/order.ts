import type { TimeValue } from '../account/user'

/** From where a transfer order is seen: by one who grabs it, or by its publisher. */
export type Side = '抢单' | '发单'

/** A grab at the posted price, or a counter-offer. */
export interface RobItem {
  id: number
  price: number | string
  /** 0 open, 10 accepted, 100 void */
  status: number
  updated?: TimeValue
  robber?: { icon?: string | null; showname?: string }
}

/** Where a transfer order goes. */
export interface TransferAddress {
  receiver?: string
  telphone?: string
  /** area names and detail, joined by ":" */
  address?: string
  area_id?: number | string
  /** WGS-84 */
  latitude?: number | string
  longitude?: number | string
}

/** A customer's order that one florist hands over to another. */
export interface TransOrder extends Omit<TransferAddress, 'area_id'> {
  id: number
  ordernum?: string
  /** 1 waiting, 10 grabbed, 100 delivered, 1000 finished, -1 cancelled */
  status: number
  /** 1 a fixed price, 10 counter-offers allowed */
  quoteway: number
  /** what the publisher has paid */
  payment: number | string
  /** what was agreed */
  finalprice?: number | string | null
  cancel_price?: number | string | null
  is_my_sendorder?: number
  is_my_roborder?: number
  /** km from the hall's position */
  distance?: number
  /** the viewer's own offer: "" none, 0 open, 100 void */
  bargin_status?: '' | number | null
  /** first the viewer's own offer, or the accepted one */
  accepted_robitem?: RobItem[]
  /** all offers, for the publisher */
  robitem?: RobItem[]
  /** the other side asks to cancel */
  applycancel?: unknown
  /** 1 while the viewer asks to cancel */
  applyed_cancel?: number
  reason?: string
  /** the publisher's reason, for the grabber */
  cancel_reason?: string
  orderphone?: string
  robber_phone?: string
  area?: { id: number }
  all_area?: string
  images?: string
  intro?: string
  greeting?: string
  special?: string
  arrivetime?: TimeValue
  /** until when it can be grabbed */
  endtime?: TimeValue
  pageviews?: number
  bargin_count?: number
}

export type Quoteway = '一口价' | '允许还价'

export interface TransferForm {
  intro: string
  images: string
  price: string
  quoteway: Quoteway
  receiver: string
  /** "yyyy-MM-dd hh:mm" */
  arrivetime: string
  endtime: string
  orderphone: string
  greeting: string
  special: string
}
