import { removeTabBarBadge, setTabBarBadge } from '@/runtime/pages'
import { $parseInt } from '@/services/format/number'
import { ITEM_TYPES, type ItemType, type Product } from '@/types/product/product'
import type { CartAddRequest } from '@/types/purchase-list/cart.api'

export const LIST_TAB = 3

/** A kind of purchase-list row, by name. */
export type CartKind = NonNullable<CartAddRequest['itemtype']>

/** Shows on the tab bar how many rows the purchase list has; a count that is not known, or 0, changes nothing. */
export function showCartCount(count: unknown): void {
  if ($parseInt(count) > 0) setTabBarBadge(LIST_TAB, String($parseInt(count)))
}

export const clearCartCount = (): void => removeTabBarBadge(LIST_TAB)

/** The same for a count that the server has just told: an empty list has no badge. */
export const setCartCount = (count: unknown): void => ($parseInt(count) > 0 ? showCartCount(count) : clearCartCount())

/** Records carry the code of a kind, the cart is told its name. A code without a name is handed on as it is. */
export function itemTypeName(code: number | undefined): CartKind {
  const names = Object.keys(ITEM_TYPES) as ItemType[]
  return names.find((name) => ITEM_TYPES[name] === Number(code ?? 0)) ?? code!
}

type Chosen = Pick<CartAddRequest, 'quantity' | 'price' | 'itemtype' | 'autoadd' | 'productsource'>

/** Puts a product on the purchase list: what was chosen, with what the statistics want to know of the product. */
export function cartAddRequest(product: Product, chosen: Chosen): CartAddRequest {
  const { attribute, supplier } = product
  return {
    pproduct_id: product.pproduct_id,
    pproduct_name: product.pproduct_name,
    product_color: attribute?.color?.value,
    product_level: attribute?.level?.value,
    product_length: attribute?.length?.value,
    product_maturity: attribute?.maturity?.value,
    product_place: product.place,
    product_totalsales: product.totalsales,
    product_price: product.price,
    supplier_id: supplier?.id,
    supplier_name: supplier?.name,
    product_id: product.id,
    product_name: product.name,
    ...chosen,
    itemtype: supplier?.hours ? 'hours' : chosen.itemtype,
  }
}
