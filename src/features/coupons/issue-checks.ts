import type { CouponForm } from '@/types/coupons/seller.api'

/** The first thing that is wrong with a new coupon, in the words for its seller. */
export function faultOf({ name, startdate, enddate, promotionvalue, everyonemax }: CouponForm): string | undefined {
  if (!name.trim()) return '请输入优惠券名称'
  if (!startdate) return '请选择开始时间'
  if (!enddate) return '请选择结束时间'
  if (!Number(promotionvalue)) return '请输入优惠金额'
  if (everyonemax === '') return '请输入每人限领数量'
  if (startdate > enddate) return '开始时间不能大于结束时间'
  if (!Number.isInteger(Number(promotionvalue))) return '优惠值不能是小数'
  if (promotionvalue <= 0) return '优惠值不能小于等于0'
}
