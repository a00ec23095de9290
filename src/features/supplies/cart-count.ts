import { ref, type Ref } from 'vue'
import { usePageActions } from '@/services/actions/page-actions'
import { $parseInt } from '@/services/format/number'

/** The lines on the supplies cart when the page was opened. */
export function useShopCartCount(): Ref<number> {
  const { $getProfile } = usePageActions()
  const shopcarCount = ref(0)
  void $getProfile().then((reply) => (shopcarCount.value = reply?.code ? 0 : $parseInt(reply?.data?.shopcarcount)))
  return shopcarCount
}
