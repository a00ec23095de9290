import { exact } from '@/services/format/money'
import { $parseInt } from '@/services/format/number'
import type { CartLine, ShortFreight } from '@/types/purchase-list/cart'
import type { Goods, Selection } from './selection'

export interface Totals {
  /** yuan, before coupons and fees */
  totalPrice: number
  /** bundles */
  totalNorm: number
  /** entries */
  totalNum: number
  /** kg */
  totalWeight: number
}

/** The bundles of a line as they count: the whole number at the start of what was typed. */
export const bundlesOf = ({ quantity }: CartLine): number => Math.max(0, $parseInt(quantity))

const costOf = (line: CartLine) => exact(line.price).times(bundlesOf(line))

/** What a line costs, exact: no cent is lost where several are added up. */
export const lineSum = (line: CartLine): number => costOf(line).toNumber()

/** Adds up what is ticked, without rounding. Goods that come along for an amount count once it is reached. */
export function totalsOf({ groups, platform }: Goods, selection: Selection): Totals {
  let price = exact(0)
  let weight = exact(0)
  let bundles = 0
  let entries = 0
  const add = (count: number, each: number | undefined) => {
    bundles += count
    weight = weight.plus(exact(each).times(count))
  }

  for (const chosen of selection.groups) {
    const group = groups.find(({ supplier }) => supplier.id === chosen.id)
    if (!group) continue
    const lines = group.items.filter(({ id }) => chosen.lines.includes(id))
    const prorders = group.prorders.filter(({ id }) => chosen.prorders.includes(id))
    const sum = lines.reduce((total, line) => total.plus(costOf(line)), exact(0))
    for (const line of lines) add(bundlesOf(line), line.product.weight)
    for (const { needpaymoney, backcount, prestoreproduct } of prorders) {
      if (sum.gt(0) && sum.gte(exact(needpaymoney))) add($parseInt(backcount), prestoreproduct?.weight)
    }
    price = price.plus(sum)
    entries += lines.length + prorders.length
  }

  // in the order in which they were ticked: an offer raises the amount that the next one is measured against
  for (const id of selection.platform) {
    const row = platform.find((each) => each.id === id)
    if (!row || price.lt(exact(row.needpaymoney))) continue
    const count = $parseInt(row.backcount)
    if (row.itemtype === 'give')
      price = price.plus(
        exact(row.sellprice)
          .times(count)
          .div($parseInt(row.pretotalquantity) || 1),
      )
    add(count, row.product?.weight)
    entries++
  }
  return { totalPrice: price.toNumber(), totalNorm: bundles, totalNum: entries, totalWeight: weight.toNumber() }
}

/** What a light order costs on top; an order of nothing costs nothing. */
export function shortFee(
  rule: ShortFreight | null | undefined,
  { totalNorm, totalWeight }: Pick<Totals, 'totalNorm' | 'totalWeight'>,
): number {
  const isLight = totalNorm > 0 && totalWeight < (Number(rule?.minweight) || 0)
  return isLight ? Number(rule?.shortfee) || 0 : 0
}
