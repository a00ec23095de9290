import { addMoney, multiplyMoney, subtractMoney, type Amount } from '@/services/format/money'
import type { ConfirmData } from '@/types/confirm/confirm'
import type { LogisticsRule } from '@/types/confirm/delivery'
import type { UserCoupon } from '@/types/coupons/coupon'

/** What the buyer has chosen to pay less, or to pay for. */
export interface Choices {
  rule?: LogisticsRule | null
  /** a coupon of the platform */
  coupon?: UserCoupon | null
  /** rebate money */
  rebate?: Amount
}

export interface Sums {
  /** taken off by the coupon, by the suppliers' coupons, by rebate money */
  discount: number
  supplierDiscount: number
  rebate: number
  /** most rebate money that this order may use; 0 when none can be used */
  maxRebate: number
  /** everything that the order costs, before rebate money */
  total: number
  /** what is paid now */
  payable: number
  /** what the order is placed with: the server takes the coupons off by itself */
  ordered: number
  /** all that the buyer saves */
  saved: number
}

/** Every figure of an order, from one answer of the server: what is shown is what is paid. */
export function sumsOf(data: ConfirmData, { rule, coupon, rebate: wanted }: Choices): Sums {
  const { sumprice, buyercomm, commdata } = data
  const discount = addMoney(coupon?.discountmoney)
  const supplierDiscount = Math.max(0, addMoney(data.scpmoney))
  const maxRebate = mostRebate(data, subtractMoney(sumprice, discount, supplierDiscount))
  // what was chosen before a change of address or site can be more than may be used now
  const rebate = Math.min(Math.max(0, addMoney(wanted)), maxRebate)
  const everything = addMoney(sumprice, buyercomm, rule?.transfee)
  const total = subtractMoney(everything, supplierDiscount, discount)
  const saved = commdata?.isvip ? commdata.cur?.save : Math.min(0, addMoney(buyercomm))
  return {
    discount,
    supplierDiscount,
    rebate,
    maxRebate,
    total,
    payable: subtractMoney(total, rebate),
    ordered: subtractMoney(everything, rebate),
    saved: addMoney(saved, discount, supplierDiscount, rebate),
  }
}

/** `goods` is what is left of the goods' price. Where the server names no rate, one yuan can be used. */
function mostRebate({ rebatemoney, rebaterate }: ConfirmData, goods: number): number {
  const owned = addMoney(rebatemoney)
  if (owned <= 0 || goods <= 0) return 0
  return Math.min(goods, owned, multiplyMoney(owned, rebaterate) || 1)
}

/** The prepaid freight alone: the fee without packing and warming. */
export const freightOf = ({ transfee, packfee, warmfee }: LogisticsRule): number => Math.max(0, subtractMoney(transfee, packfee, warmfee))
