import { $parseInt } from '@/services/format/number'
import type { Product } from '@/types/product/product'

/** The smallest quantity that is sold. */
export const leastQuantity = (product: Pick<Product, 'minquantity'>): number => Math.max(1, $parseInt(product.minquantity))

/** The largest one, and what to say to who wants more. */
export function quantityLimit(product: Pick<Product, 'stock' | 'maxquantity'>): { most: number; message: string } {
  const stock = Math.max(0, $parseInt(product.stock))
  const limit = $parseInt(product.maxquantity)
  return limit > 0 && limit <= stock ? { most: limit, message: '已达到最大限购量' } : { most: stock, message: '库存不足' }
}

/** Nothing left, or less than one has to buy. */
export const isSoldOut = (product: Product): boolean => $parseInt(product.stock) < leastQuantity(product)
