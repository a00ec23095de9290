import { asList } from '@/services/format/list'
import { formatMoney } from '@/services/format/money'
import { recordIn } from '@/services/format/value'
import type { PayForm } from '@/types/pay/pay'
import type { PayFields } from '@/types/pay/pay.api'

/** The terms of a purchase as one text: purpose code, what is bought, and the amount. */
export function purposeOf({ payfor, datajson, money }: PayFields, goods: PayForm['goods'] | null = recordIn(datajson)): string {
  // a signature comes anew each time the same order is loaded
  const text = goods ? JSON.stringify(goods, (key, value) => (key === 'signature' ? undefined : value)) : datajson
  return JSON.stringify([payfor, text, formatMoney(money)])
}

interface Terms {
  payfor: string
  goods?: string
  money: string
}

export function termsOf(purpose: string): Terms {
  const [payfor, goods, money] = JSON.parse(purpose)
  return { payfor, goods, money }
}

const each = (ids: unknown, kind = '') => [...String(ids ?? '').matchAll(/[^,]+/g)].map(([id]) => kind + id)
const LINE = 'line '
const linesOf = (order: any) => [...each(order?.cartids, LINE), ...each(order?.prids, 'stored ')]
const shopLinesOf = (order: any) => asList<string>(order?.supdata).flatMap((part) => each(recordIn<any>(part)?.cartids, 'shop '))

/** What tells a purchase from the next one of its purpose: ids that are paid for once. */
const IDS: Record<string, (goods: any) => string[]> = {
  cartitems: ({ orderdata }) => linesOf(orderdata),
  pfmorder: ({ orderdata }) => linesOf(orderdata),
  hoursorder: ({ orderdata }) => [...linesOf(orderdata?.mallorder), ...shopLinesOf(orderdata?.shoporder)],
  // staff may order the same goods for several customers
  dkxd: (order) => [...each(order.dkxdkey), ...linesOf(order).map((line) => `${line} to ${order.addressid}`)],
  shoporder: ({ orderids }) => each(orderids),
  depositorder: ({ oid }) => each(oid),
  transorder: ({ trans_id }) => each(trans_id),
  socialorder: ({ infoid }) => each(infoid),
  expay: ({ key }) => each(key),
}

/** What is bought again just so: it is told apart by its product and amount, and in the end by the user. */
const PRODUCTS: Record<string, (goods: any) => unknown> = {
  recharge: () => '',
  viplevel: () => '',
  prestoreproduct: ({ ptid }) => ptid,
  presellproduct: ({ pspid }) => pspid,
  scoreorder: ({ product_id }) => product_id,
  adposition: ({ apids }) => apids,
  collectproduct: ({ items }) => asList<{ cid?: number }>(items).map(({ cid }) => cid),
}

/** What is bought: ids where they tell it from every other purchase, else its product. */
export function boughtBy(purpose: string): { ids: string[]; product: string } {
  const { payfor, goods } = termsOf(purpose)
  const record = recordIn<any>(goods) ?? {}
  return { ids: record.code ? each(record.code) : (IDS[payfor]?.(record) ?? []), product: String(PRODUCTS[payfor]?.(record) ?? goods) }
}

/** The lines that leave the purchase list with it. */
export const linesBoughtBy = (purpose: string): number[] =>
  boughtBy(purpose).ids.flatMap((id) => (id.startsWith(LINE) ? Number.parseInt(id.slice(LINE.length)) : []))

/** Whether an earlier payment was for the purchase that is to be paid now; `perhaps` where only the user can tell. */
export function isSamePurchase(earlier: string, present: string): boolean | 'perhaps' {
  const [then, now] = [termsOf(earlier), termsOf(present)]
  if (then.payfor !== now.payfor) return false
  const [paid, wanted] = [boughtBy(earlier), boughtBy(present)]
  const isAmountSame = then.money === now.money
  if (!wanted.ids.length) return isAmountSame && paid.product === wanted.product && 'perhaps'
  const shared = wanted.ids.filter((id) => paid.ids.includes(id))
  // there may be more to pay: for further lines, or for a transfer order whose price was raised
  return shared.length > 0 && ((isAmountSame && shared.length === wanted.ids.length) || 'perhaps')
}
