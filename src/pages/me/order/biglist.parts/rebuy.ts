/*
 * Holds the state and arithmetic for buying the goods of an earlier order again. offer first turns
 * the server's groups into lines with a starting quantity and a cleared mark; after that,
 * choosing, stepping and typing change those line objects in place. Prices and totals are worked
 * out from the lines on each call and not stored, so they follow the current quantity.
 */
import { priceAt } from '@/features/product/tiers'
import { $toast } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import { formatMoney, multiplyMoney, addMoney } from '@/services/format/money'
import { $parseInt } from '@/services/format/number'
import type { RebuyGroup, RebuyProduct } from '@/types/orders/order.api'

/** The rules by which goods of an order are chosen again. */

const isResting = ({ supplier }: RebuyGroup) => !supplier?.supliertrade

/**
 * Negating `> 0` also covers a missing or unreadable stock, which becomes NaN; `<= 0` would let
 * that pass as available.
 */
export const isSoldOut = ({ stock }: RebuyProduct): boolean => !(Number(stock) > 0)

/**
 * A group without a supplier counts as resting, so none of its products can be chosen.
 */
export const canChoose = (group: RebuyGroup, product: RebuyProduct): boolean =>
  !isResting(group) && !!product.is_saling && !isSoldOut(product)

/**
 * A missing, zero or unreadable minimum means 1, so the result is never 0 and can stand in for an
 * empty quantity.
 */
const leastOf = ({ minquantity }: RebuyProduct) => $parseInt(minquantity) || 1

/** The groups as the server sends them, each line with the quantity that it begins with. */
export const offer = (groups: RebuyGroup[] | null | undefined): RebuyGroup[] =>
  asList(groups).map((group) => ({
    ...group,
    items: asList(group.items).map((product) => ({
      ...product,
      quantity: $parseInt(product.quantity) || leastOf(product),
      _checked: false,
    })),
  }))

/**
 * Returns the same objects as in the group, not copies, so marking them marks the group's lines.
 * It needs groups from offer, where items is a list.
 */
export const choosable = (group: RebuyGroup): RebuyProduct[] => group.items.filter((product) => canChoose(group, product))

/**
 * every is true for an empty list, so the length check keeps "all" from showing as chosen when
 * there is nothing to choose.
 */
export const isAllChosen = (products: RebuyProduct[]): boolean => products.length > 0 && products.every(({ _checked }) => _checked)

export function choose(product: RebuyProduct, chosen = true): void {
  product._checked = chosen
}

export function chooseAll(products: RebuyProduct[]): void {
  // Decided before the loop changes the marks: if some or none are chosen all become chosen, and
  // only a full choice is cleared.
  const chosen = !isAllChosen(products)
  for (const product of products) product._checked = chosen
}

/** What a bundle costs at the chosen quantity. */
export const priceOf = (product: RebuyProduct): number => priceAt(product, 'price', product.quantity)

/**
 * Counts whatever it is given without looking at _checked, so the caller passes in the chosen
 * lines. Prices go through the money helpers; weights are added as plain numbers and rounded by
 * the formatting, with a missing weight as 0.
 */
export function totalOf(products: RebuyProduct[]) {
  const weight = products.reduce((sum, product) => sum + (Number(product.weight) || 0) * $parseInt(product.quantity), 0)
  return {
    price: formatMoney(addMoney(...products.map((product) => multiplyMoney(priceOf(product), $parseInt(product.quantity))))),
    quantity: products.reduce((sum, product) => sum + $parseInt(product.quantity), 0),
    weight: formatMoney(weight),
    count: products.length,
  }
}

function mostOf({ stock, maxquantity }: RebuyProduct): { most: number; message: string } {
  const limit = $parseInt(maxquantity)
  // A limit of 0 means there is none. A limit of 10 with a stock of 12 gives 10 and the message
  // about the limit; from 12 upwards the stock decides.
  return limit && limit < stock ? { most: limit, message: `该商品限购${limit}` } : { most: $parseInt(stock), message: '库存不足' }
}

export function step(product: RebuyProduct, by: 1 | -1): void {
  const quantity = $parseInt(product.quantity)
  const { most, message } = mostOf(product)
  // Each bound is checked only in the direction of the step, so a quantity above the maximum can
  // still be lowered. A refused step leaves the quantity as it was.
  if (by < 0 && quantity <= leastOf(product)) void $toast('不能减少了')
  else if (by > 0 && quantity >= most) void $toast(message)
  else product.quantity = quantity + by
}

/** What is being typed counts at once; an emptied field counts as nothing until it is left. */
export function typing(product: RebuyProduct, text: string): void {
  const typed = $parseInt(text)
  const { most, message } = mostOf(product)
  if (typed > most) void $toast(message)
  // Holds the quantity between 0 and the maximum: 11 with a limit of 10 becomes 10. The 0 is kept
  // here on purpose, so that the field can be cleared while typing.
  product.quantity = Math.max(0, Math.min(typed, most))
}

/**
 * For when the field is left: the text is taken over as in typing, then a remaining 0 becomes the
 * least quantity.
 */
export function type(product: RebuyProduct, text: string): void {
  typing(product, text)
  product.quantity ||= leastOf(product)
}
