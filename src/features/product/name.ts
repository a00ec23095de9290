import type { Product } from '@/types/product/product'

const literally = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')

/** "云花优选牌 卡罗拉" of the brand "云花优选" is called "卡罗拉". */
export function nameWithoutBrand({ name, brand }: Pick<Product, 'name' | 'brand'>): string {
  return brand ? String(name ?? '').replace(new RegExp(`\\(*${literally(String(brand))}[牌\\s)]*`), '') : name
}
