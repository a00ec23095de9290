import { shallowRef } from 'vue'
import { showCartCount } from '@/features/product/cart'
import type { Product } from '@/types/product/product'

/** For a page with products: the one for which the pick-product sheet stands open. */
export function usePickSheet() {
  const clickedProduct = shallowRef<Product>()

  function closePick(count: string): void {
    showCartCount(count)
    clickedProduct.value = undefined
  }

  return { clickedProduct, closePick }
}
