import { $getStorage } from '@/services/device/storage'
import { $monitor } from '@/services/monitor'

/** The lists that the settle check of the purchase list has left, entry by entry one product each. */
type CheckedProducts = Record<string, unknown[] | undefined>
export const CHECKED_PRODUCTS = 'checkShopCarts'

export const checkedProducts = () => $getStorage<CheckedProducts>(CHECKED_PRODUCTS) || null
export const entries = (list: unknown): unknown[] => (Array.isArray(list) ? list : [])

const SETTLED = ['pproduct_ids', 'pproduct_names', 'product_names', 'product_ids', 'supplier_names', 'supplier_ids']

export function reportSettlement(): void {
  const products = checkedProducts()
  if (!products) return
  const joined = Object.fromEntries(SETTLED.map((name) => [`n${name}`, entries(products[name]).join(',')]))
  void $monitor({ event: 'goSettlement', content: '去结算', name: 'conirmacart', ...joined })
}
