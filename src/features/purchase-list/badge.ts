import { LIST_TAB, setCartCount } from '@/features/product/cart'
import { tabBar } from '@/runtime/pages'
import type { FirstActions } from '@/services/actions/first-actions'

/** How many rows the purchase list has, as its tab shows it. */
export const cartBadge = (): string | undefined => tabBar.badges[LIST_TAB]

/** Asks for that number; without an answer the badge stays as it is. */
export async function loadCartBadge({ $getProfile }: FirstActions): Promise<void> {
  const reply = await $getProfile()
  if (reply?.data) setCartCount(reply.data.cartinfo?.count)
}
