import { shallowRef, type ShallowRef } from 'vue'
import { usePageActions } from '@/services/actions/page-actions'
import { onActElsewhere } from '@/services/changes/changes'
import type { ShopSkuData } from '@/types/supplies/shop-product'

/** For a page with goods of the supplies mall: what the sheet stands open for in which a variant is picked. */
export function useShopSku(): {
  curProSku: ShallowRef<ShopSkuData | undefined>
  getProductSku: (id: number) => Promise<void>
  dealSku: (action: string) => void
} {
  const { $send, page } = usePageActions()
  const curProSku = shallowRef<ShopSkuData>()

  async function getProductSku(spid: number): Promise<void> {
    const reply = await $send('shop/getReadyAddCartProduct', { spid })
    if (reply?.data) curProSku.value = reply.data
  }

  function dealSku(action: string): void {
    if (action === 'close') curProSku.value = undefined
  }

  // it has been bought from there; who is choosing goes on
  onActElsewhere('shop/getOrders', () => page?.shown || dealSku('close'))
  return { curProSku, getProductSku, dealSku }
}
