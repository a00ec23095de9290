/*
 * Turns a big order into rows of name and value for display, one list for the money and one for
 * the address and remarks. Rows that do not apply are written as false and filtered out at the
 * end, which keeps the order of display readable in one place. Only the amount paid is calculated
 * here; the other amounts come from the record and are at most formatted.
 */
import { formatMoney, subtractMoney, type Amount } from '@/services/format/money'
import type { BigOrder } from '@/types/orders/order'
import type { Fact } from './fact-list.vue'

/** as the server sends it */
const yuan = (amount: Amount) => `￥${amount ?? ''}`

/**
 * Gives a note only when both amounts are equal: 5 and 5 is a refund, -5 and -5 a charge, 5 and 0
 * says nothing yet. Missing amounts become NaN, which equals nothing, so they give no note either.
 */
function settledNote({ presettlement, settlement }: BigOrder): string | undefined {
  if (Number(presettlement) !== Number(settlement)) return
  return Number(presettlement) >= 0 ? '已退款到余额' : '余额扣回补款!'
}

/** What a big order cost, piece by piece. */
export function feesOf(big: BigOrder): Fact[] {
  // Coupon and rebate can exceed the payment; 10 - 8 - 5 then shows as 0.00 instead of -3.00.
  const paid = Math.max(0, subtractMoney(big.payment, big.usercounp_money, big.rebordermoney))
  // With free transport a single row remains: the short freight if there is one, else 包邮. Packing
  // and other fees are listed only without it.
  const freight: Fact[] = big.is_free_trans
    ? [Number(big.shortfee) ? { name: '短运费：', value: yuan(big.shortfee) } : { name: '实际运费：', value: '包邮' }]
    : [
        { name: '实际运费：', value: yuan(big.alltransportfee) },
        { name: '打包费用：', value: yuan(big.packagefee) },
        { name: '其它费用：', value: yuan(formatMoney(big.otherfee)) },
      ]
  // The conditions must be real booleans, hence `!!`: the filter drops nothing but false, so a
  // bare 0 or NaN would stay in the list as a row.
  const facts: (Fact | false)[] = [
    { name: '花款合计：', value: yuan(big.productfee) },
    Number(big.buyercomm) > 0 && { name: '佣金合计：', value: yuan(big.buyercomm) },
    ...freight,
    { name: '总费用：', value: yuan(big.allfee) },
    !!Number(big.rebordermoney) && { name: '返利金抵扣：', value: yuan(formatMoney(big.rebordermoney)) },
    !!Number(big.usercounp_money) && { name: '优惠券抵扣：', value: yuan(big.usercounp_money) },
    { name: '实付费用：', value: yuan(formatMoney(paid)), strong: true },
    { name: '预收剩余：', value: yuan(big.settlement) },
    Number(big.weight) ? { name: '实际重量：', value: `${big.weight}kg` } : { name: '预估重量：', value: `${big.possibleweight ?? ''}kg` },
    !!Number(big.piecenum) && { name: '件数：', value: big.piecenum! },
    !!Number(big.presettlement) && { name: '已结金额：', value: yuan(big.presettlement), note: settledNote(big) },
  ]
  return facts.filter((fact) => fact !== false)
}

/** Where it goes and what else was said. */
export function detailsOf({ pickupsite_text, pickupsite_address, addr, receivermsg, possibleweight, remark }: BigOrder): Fact[] {
  // The same rule applies to texts: an empty remark without `!!` would leave "" among the facts.
  const facts: (Fact | false)[] = [
    !!pickupsite_text && { name: '拼单点信息：', value: pickupsite_text + (pickupsite_address ?? '') },
    !!addr && { name: '我的地址：', value: `${addr.areanames ?? ''} ${addr.address ?? ''}` },
    !!receivermsg && { name: '收件人：', value: receivermsg },
    { name: '估重：', value: `${possibleweight ?? ''}kg` },
    !!remark && { name: '备注：', value: remark },
  ]
  return facts.filter((fact) => fact !== false)
}
