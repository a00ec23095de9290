import { shallowRef, type ShallowRef } from 'vue'
import { $callapi } from '@/services/api/api'
import { $doing, $done } from '@/services/dialogs/dialogs'
import type { ShopSkuData } from '@/types/supplies/shop-product'

/** For a page with goods of the supplies mall: what the sheet stands open for in which a variant is picked. */
export function useShopSku(): {
  curProSku: ShallowRef<ShopSkuData | undefined>
  getProductSku: (id: number) => Promise<void>
  dealSku: (action: string) => void
} {
  const curProSku = shallowRef<ShopSkuData>()

  async function getProductSku(spid: number): Promise<void> {
    $doing()
    const reply = await $callapi('shop/getReadyAddCartProduct', { spid })
    $done()
    if (reply?.data && !reply.code) curProSku.value = reply.data
  }

  function dealSku(action: string): void {
    if (action === 'close') curProSku.value = undefined
  }

  return { curProSku, getProductSku, dealSku }
}
