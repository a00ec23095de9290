import { ref, watch, type Ref } from 'vue'
import { onShow } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'
import { askQuietly } from '@/services/api/api'
import { $parseInt } from '@/services/format/number'

/** How many lines the supplies cart has: asked when the page comes to the front, and after the sheet that fills the cart. */
export function useShopCartCount(sheet: Ref<unknown>): Ref<number> {
  const actions = usePageActions()
  const shopcarCount = ref(0)

  let newest = 0

  async function load(): Promise<void> {
    const turn = ++newest
    const reply = await askQuietly(actions, 'user/getProfile', { itemtype: '' })
    if (reply?.data && turn === newest) shopcarCount.value = $parseInt(reply.data.shopcarcount)
  }

  onShow(load)
  watch(sheet, (isOpen) => void (!isOpen && actions.page?.shown && load()))
  return shopcarCount
}
