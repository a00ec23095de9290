import type { TimeValue } from '../account/user'

/** What coupons and offers have in common. A red packet is either of them with `is_redpacket`. */
interface CouponBase {
  id: number
  name: string
  /** face value, yuan */
  promotionvalue: number
  /** least amount for which it can be used, yuan */
  minconsume?: number
  /** where it can be used, in words */
  usetype_text?: string
  /** the rules of its use */
  remark?: string
  start?: TimeValue | null
  end?: TimeValue | null
  is_redpacket?: boolean
  /** the user has collected it */
  isreceive?: boolean
  /** the supplier at which alone it can be used; none unless above 0 */
  subid?: number | null
  /** that is a store of the supplies mall, whose ids are not those of the suppliers */
  shop?: boolean
  subobj?: { id: number; name: string } | null
  /** one with this moment shows how long it is still good for */
  actived?: TimeValue | null
  created?: TimeValue | null
  /** own label of a red packet's button */
  rightBtnText?: string
}

/** A coupon that the user holds. */
export interface UserCoupon extends CouponBase {
  /** can be used in the user's region */
  usedarea?: boolean
  /** the region in which it can be used */
  areaname?: string
  /** how many of its kind the user holds */
  uccount?: number
  /** when it was used */
  used?: TimeValue | null
  /** what a coupon of the platform takes off the order; set when it is chosen */
  discountmoney?: number
}

/** An offer from which users collect coupons. */
export interface CouponPromotion extends CouponBase {
  /** handed out so far */
  couponcount?: number
  /** all that there are */
  maxcoupons?: number
  /** total of a red-packet offer, yuan */
  allmoney?: number
  supplier?: { id: number; icon?: string } | null
}
