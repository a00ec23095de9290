import { setCartCount } from '@/features/product/cart'
import { APP, presentEra } from '@/runtime/pages'
import { askQuietly } from '@/services/api/api'
import { loadAfterActs } from '@/services/changes/changes'

/** Rows that leave the purchase list are no longer counted on any page. What puts some there tells the new count itself. */
export function followCartBadge(): void {
  let newest = 0
  loadAfterActs('mall/getShopcart', async () => {
    const [turn, era] = [++newest, presentEra()]
    const reply = await askQuietly(APP, 'user/getProfile', { itemtype: '' })
    if (reply?.data && turn === newest && era === presentEra()) setCartCount(reply.data.cartinfo?.count)
  })
}
