import { ref, watch, type Ref } from 'vue'
import { onShow } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'
import { $parseInt } from '@/services/format/number'

/** How many lines the supplies cart has: asked when the page comes to the front, and after the sheet that fills the cart. */
export function useShopCartCount(sheet: Ref<unknown>): Ref<number> {
  const { $getProfile } = usePageActions()
  const shopcarCount = ref(0)

  async function load(): Promise<void> {
    const data = (await $getProfile())?.data
    if (data) shopcarCount.value = $parseInt(data.shopcarcount)
  }

  onShow(load)
  watch(sheet, (isOpen) => isOpen || void load())
  return shopcarCount
}
