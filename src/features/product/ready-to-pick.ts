import { $toast } from '@/services/dialogs/dialogs'
import { $parseInt } from '@/services/format/number'
import { noteOnRow } from '@/services/loaders'
import type { Product } from '@/types/product/product'
import { leastQuantity } from './bounds'

/** Prepares a record for the pick-product sheet. False where too little is left of it; the buyer has been told. */
export function readyToPick(product: Product): boolean {
  const stock = $parseInt(product.stock)
  const least = leastQuantity(product)
  if (least > stock) {
    void $toast(stock <= 0 ? '当前商品已售罄' : `当前商品库存${stock},起订量${least}已经没法购买，请您选购其它商品`)
    return false
  }
  noteOnRow(product, { buyType: 'normal', quantity: least })
  return true
}
