import { LIST_TAB, setCartCount } from '@/features/product/cart'
import { APP, tabBar } from '@/runtime/pages'
import type { FirstActions } from '@/services/actions/first-actions'
import { askQuietly } from '@/services/api/api'
import { loadAfterActs } from '@/services/changes/changes'

/** How many rows the purchase list has, as its tab shows it. */
export const cartBadge = (): string | undefined => tabBar.badges[LIST_TAB]

/** Asks for that number; without an answer the badge stays as it is. */
export async function loadCartBadge({ $getProfile }: FirstActions): Promise<void> {
  const reply = await $getProfile()
  if (reply?.data) setCartCount(reply.data.cartinfo?.count)
}

/** Keeps it true when rows leave the list: whichever page shows it, none has to ask. */
export function followCartBadge(): void {
  loadAfterActs('mall/getShopcart', async () => {
    const reply = await askQuietly(APP, 'user/getProfile', { itemtype: '' })
    if (reply?.data) setCartCount(reply.data.cartinfo?.count)
  })
}
