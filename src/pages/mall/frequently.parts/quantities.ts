/*
 * Handles the quantity field of frequently bought products: steps it, corrects what was typed and
 * adds up the list. The field may hold text, a number or '' for none, so it is read through
 * `bundlesOf`, and the steps write their result straight onto the item.
 */
import { leastQuantity } from '@/features/product/bounds'
import { priceAt } from '@/features/product/tiers'
import { exact } from '@/services/format/money'
import { $parseInt } from '@/services/format/number'
import type { FrequentProduct } from '@/types/purchase-list/frequent.api'

export const bundlesOf = ({ quantity }: FrequentProduct): number => Math.max(0, $parseInt(quantity))

function limitOf(item: FrequentProduct): [most: number, message: string] {
  const [stock, limit] = [Math.max(0, $parseInt(item.stock)), $parseInt(item.maxquantity)]
  // A limit counts only above 0 and below the stock: with 30 in stock, a limit of 8 gives 8, while
  // 0 or 40 gives 30.
  return limit > 0 && limit < stock ? [limit, `该商品限购${limit}`] : [stock, '库存不足']
}

export function subtract(item: FrequentProduct): void {
  // A step down from the minimum empties the field, so stepping does not stop at an amount that is
  // too small.
  item.quantity = bundlesOf(item) > leastQuantity(item) ? bundlesOf(item) - 1 : ''
}

/** This and `checkTyped` answer what the buyer has to be told. */
export function add(item: FrequentProduct): string | undefined {
  const [most, message] = limitOf(item)
  if (bundlesOf(item) >= most) return message
  item.quantity = bundlesOf(item) ? bundlesOf(item) + 1 : leastQuantity(item)
}

export function checkTyped(item: FrequentProduct): string | undefined {
  const [most, message] = limitOf(item)
  const typed = bundlesOf(item)
  // Cuts the quantity to the upper bound and turns 0 into an empty field; a quantity below the
  // minimum is left as typed.
  item.quantity = Math.min(typed, most) || ''
  return typed > most ? message : undefined
}

/** A seller who has closed since takes the field away, and with it what was entered. */
const isOffered = ({ supliertrade, is_saling, stock }: FrequentProduct): boolean => !!supliertrade && !!is_saling && $parseInt(stock) > 0

/** What the entered quantities come to, of goods that can be bought. */
export function totalsOf(items: FrequentProduct[], isVip: boolean) {
  const counted = items.filter((item) => bundlesOf(item) && isOffered(item))
  // Multiplies each figure by the item's quantity in exact decimals and becomes a plain number
  // only at the end.
  const sum = (each: (item: FrequentProduct) => number | undefined) =>
    counted.reduce((total, item) => total.plus(exact(each(item)).times(bundlesOf(item))), exact(0)).toNumber()
  return {
    order: counted.map((item) => ({ product_id: item.id, quantity: bundlesOf(item) })),
    bundles: sum(() => 1),
    weight: sum(({ weight }) => weight),
    money: sum((item) => priceAt(item, isVip ? 'price' : 'nprice', bundlesOf(item))),
  }
}
