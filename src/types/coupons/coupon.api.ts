import type { PageRequest } from '../contract'
import type { CouponPromotion, UserCoupon } from './coupon'

export type CouponModel = 'usercoupon' | 'couponpromotion' | 'redpacket'

export interface SupCouponRequest extends PageRequest {
  /** coupons held, offers of coupons, or offers of red packets */
  model: CouponModel
  /** the supplier or store that they belong to */
  supid?: number | string
  /** the amount that they are to be taken off */
  needmoney?: number
  /** only those that can be used for it, or only the others */
  tag?: 'activation' | 'unactivation'
  /** the chosen delivery address */
  addid?: number | string
  /** ids of purchase-list rows, joined by "," */
  cartids?: string
  /** coupons of supplies stores */
  subtype?: 'shop'
}

declare module '../contract' {
  interface ApiContract {
    /** with how many of the coupons can be used, and how many cannot */
    'user/getSupCoupon': Call<SupCouponRequest, PagedResult<UserCoupon | CouponPromotion> & { activate?: number; unactivate?: number }>
    /** `code` -20 with a `msg` refuses a red packet */
    'user/pickCouponPromotion': Call<{ cpid: number; is_redpacket?: boolean }, { id?: number; code?: number; msg?: string }>
  }
}
