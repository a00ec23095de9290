import { ref, type Ref } from 'vue'
import { $parseInt } from '@/services/format/number'
import { $getProfile } from '@/services/user/user'

/** The lines on the supplies cart when the page was opened. */
export function useShopCartCount(): Ref<number> {
  const shopcarCount = ref(0)
  void $getProfile().then((reply) => (shopcarCount.value = reply?.code ? 0 : $parseInt(reply?.data?.shopcarcount)))
  return shopcarCount
}
