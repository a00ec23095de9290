import { setCartCount } from '@/features/product/cart'
import { APP } from '@/runtime/pages'
import { askQuietly } from '@/services/api/api'
import { loadAfterActs } from '@/services/changes/changes'

/** Rows that leave the purchase list are no longer counted on any page. What puts some there tells the new count itself. */
export function followCartBadge(): void {
  loadAfterActs('mall/getShopcart', async () => {
    const reply = await askQuietly(APP, 'user/getProfile', { itemtype: '' })
    if (reply?.data) setCartCount(reply.data.cartinfo?.count)
  })
}
