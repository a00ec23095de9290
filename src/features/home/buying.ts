/*
 * Keeps the product and item type of the purchase under way. A page calls buy to open the sheet
 * and cancel to close it, which also passes the new cart count on.
 */
import { ref, shallowRef, type Ref, type ShallowRef } from 'vue'
import { showCartCount } from '@/features/product/cart'
import { noteOnRow } from '@/services/loaders'
import { $monitor } from '@/services/monitor'
import type { ItemType, Product } from '@/types/product/product'

/** For a page with goods: which product the pick-product sheet stands open for. */
export function useBuying(): {
  clickedProduct: ShallowRef<Product | undefined>
  itemtype: Ref<ItemType>
  buy: (product: Product) => void
  cancel: (count: string) => void
} {
  const clickedProduct = shallowRef<Product>()
  const itemtype = ref<ItemType>('normal')

  function buy(product: Product): void {
    void $monitor({ content: '商品购买', id: product.id })
    // The page can write to this ref, so a type left from an earlier purchase is reset first.
    itemtype.value = 'normal'
    noteOnRow(product, { quantity: product.quantity || product.minquantity })
    clickedProduct.value = product
  }

  function cancel(count: string): void {
    showCartCount(count)
    // Without a product the sheet is closed.
    clickedProduct.value = undefined
  }

  return { clickedProduct, itemtype, buy, cancel }
}
