import type { TimeValue } from '../account/user'
import type { Call, PagedResult, PageRequest } from '../contract'
import type { CouponPromotion } from './coupon'

export const IN_USE = 3
export const STOPPED = 1

/** A coupon as the seller who issued it sees it. */
export interface IssuedCoupon extends CouponPromotion {
  /** `IN_USE`, `STOPPED`, or a state in which nothing can be done */
  cpstatus?: number
  /** collected by users */
  activatecount?: number
  usedcount?: number
}

export interface CouponClaim {
  icon?: string
  /** the user's name */
  user?: string
  date?: TimeValue | null
}

export type IssuedState = 'useing' | 'locked' | 'overdue'

/** A first page counts the coupons of each state. */
type IssuedList = Call<PageRequest & { tag: IssuedState }, PagedResult<IssuedCoupon> & Partial<Record<IssuedState, number>>>

export interface CouponForm {
  name: string
  /** "2026-03-05 09:07" */
  startdate?: string | null
  enddate?: string | null
  minconsume: number
  promotionvalue: number
  /** days for which a collected one is good; 0: until the end */
  validates: number
  everyonemax: number | string
  /** -1: as many as are asked for */
  maxcoupons?: number
}

export interface CouponChoices {
  minprices?: number[] | null
  promotionvalue?: number[] | null
  validates?: number[] | null
  sup?: { name?: string } | null
  shop?: { name?: string } | null
}

declare module '../contract' {
  interface ApiContract {
    'sup/getSupCoupon': IssuedList
    'shop/getSupCoupon': IssuedList
    'sup/getCouponDetails': Call<{ cpid: number }, { items?: CouponClaim[] | null }>
    'sup/actionSupCoupon': Call<{ cpid: number; action: 'locked' | 'normal' }, object>
    'sup/getMinPrice': Call<{ newapi: true; shop?: true }, CouponChoices>
    'sup/createSupCoupon': Call<{ form: CouponForm }, { id?: number }>
    'shop/createSupCoupon': Call<{ form: CouponForm }, { id?: number }>
  }
}
