import type { Product } from '@/types/product/product'

/** One row for each grade, norm and maturity: its first product, with the stock of all sellers. */
export function dealProducts(products: Product[]): Product[] {
  const rows = new Map<string, Product>()
  for (const product of products) {
    const { level, norm, maturity } = product.attribute ?? {}
    const key = [level?.id, norm?.id, maturity?.id].join()
    const row = rows.get(key)
    rows.set(key, { ...(row ?? product), stock: (row?.stock ?? 0) + Number(product.stock) })
  }
  return [...rows.values()]
}
