/*
 * Offers the sort keys to the buyer and sorts a product list by one of them. `sortProducts` looks
 * up the key's reader in `values`, turns what it reads into a number and orders the array in
 * place.
 */
import type { SortKey } from '@/types/kit/filter'
import type { Product } from '@/types/product/product'
import { attributeOf } from '../attributes'

/** What the buyer can sort a list by. */
export const SORT_CHOICES: SortKey[] = [
  { key: 'price', name: '价格', order: true },
  { key: 'level', name: '等级', order: true },
  { key: 'maturity', name: '成熟度', order: true },
  { key: 'goodcount', name: '好评', order: true },
  { key: 'totalsales', name: '销量', order: true },
  { key: 'stock', name: '库存', order: true },
]

/**
 * Only the first character counts. Missing text gives NaN, which `valueOf` turns into 0.
 */
const firstLetter = (text: string | undefined) => String(text ?? '').charCodeAt(0)
/**
 * Gives every product the same value, so the stable sort leaves the list in the order it came in.
 */
const asListed = () => 0

const values: Record<string, (product: Product) => unknown> = {
  price: (product) => product.price,
  stock: (product) => product.stock,
  totalsales: (product) => product.totalsales,
  goodrate: (product) => product.supplier?.goodrate,
  goodcount: (product) => product.supplier?.goodcount,
  warehouses: (product) => firstLetter(product.supplier_warehouse_text),
  maturity: (product) => firstLetter(attributeOf(product, 'maturity')),
  level: (product) => firstLetter(attributeOf(product, 'level')),
  updated: (product) => product.updated?.timestamp,
  suppliername: (product) => firstLetter(product.supplier?.name),
  pproduct__ordering: asListed,
  supplier__ordering: asListed,
}

/** Sorts the list itself by a key, or downwards by "-" and a key. Equal products keep their places. */
export function sortProducts(products: Product[], orderby: string): void {
  const key = orderby.replaceAll('-', '')
  // `hasOwn` also refuses inherited names such as "toString". The error comes before the list is
  // touched.
  if (!Object.hasOwn(values, key)) throw new Error(`未知的排序${key}`)
  // Text such as "3.5" is compared as a number. Missing values count as 0, since a NaN from the
  // comparison would leave them without a proper place.
  const valueOf = (product: Product) => Number(values[key]!(product)) || 0
  const direction = orderby.startsWith('-') ? -1 : 1
  // Turning the sign, not reversing the result, keeps equal products in their order when sorting
  // downwards too.
  products.sort((a, b) => direction * (valueOf(a) - valueOf(b)))
}
