import { subtractMoney, type Amount } from '@/services/format/money'
import type { UserCoupon } from '@/types/coupons/coupon'

/** What a coupon is measured against: the chosen goods of one store, and the amount that the server was asked about. */
export interface Payable {
  shopmoney?: Amount
  needmoney?: Amount
}

const isGiven = (amount: Amount): boolean => amount !== undefined && amount !== null && amount !== ''
const reaches = (amount: Amount, least: Amount): boolean => isGiven(amount) && subtractMoney(amount, least) >= 0

/** The smaller of two amounts; one that is not known sets no limit. */
const limited = (amount: Amount, limit: Amount): number =>
  subtractMoney(isGiven(limit) && subtractMoney(amount, limit) > 0 ? limit : amount)

export const isUsable = ({ usedarea, minconsume }: UserCoupon, { shopmoney, needmoney }: Payable): boolean =>
  !!usedarea && (reaches(shopmoney, minconsume) || reaches(needmoney, minconsume))

/** Whether a store's goods still cost enough for the coupon that was chosen for them. */
export const isReached = ({ minconsume, promotionvalue }: Pick<UserCoupon, 'minconsume' | 'promotionvalue'>, goods: Amount): boolean =>
  reaches(goods, minconsume) && reaches(goods, promotionvalue)

/** Why a coupon cannot be used; the amount goes before the region. */
export function whyNot(coupon: UserCoupon, { needmoney }: Payable): string {
  const { minconsume, usedarea, areaname } = coupon
  if (subtractMoney(minconsume, needmoney) > 0) return `所结算商品未满${minconsume}元`
  return usedarea ? '' : `该地区无法使用${areaname ? `，需要在${areaname}使用` : ''}`
}

/** A store's coupon takes off its face value, but never more than the store's goods cost. */
export const forStore = (coupon: UserCoupon, { shopmoney }: Payable): UserCoupon => ({
  ...coupon,
  promotionvalue: limited(coupon.promotionvalue, shopmoney),
})

/** The platform's coupon keeps its face value; what it takes off the order is told beside it. */
export const forOrder = (coupon: UserCoupon, { needmoney }: Payable): UserCoupon => ({
  ...coupon,
  discountmoney: limited(coupon.promotionvalue, needmoney),
})
