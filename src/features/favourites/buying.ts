/*
 * Logs a purchase, notes its quantity on the row, then publishes the product through a shallow
 * ref.
 */
import { shallowRef } from 'vue'
import { noteOnRow } from '@/services/loaders'
import { $monitor } from '@/services/monitor'
import type { Product } from '@/types/product/product'

/** The product for which the page shows `vdr-pickproduct`. */
export function useBuying() {
  const clickedProduct = shallowRef<Product>()

  function buy(product: Product): void {
    void $monitor({ content: '添加到购物车', id: product.id })
    // A quantity of 0 or none gives way to minquantity.
    noteOnRow(product, { quantity: product.quantity || product.minquantity })
    clickedProduct.value = product
  }

  return { clickedProduct, buy }
}
