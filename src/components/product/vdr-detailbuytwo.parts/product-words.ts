import { asList } from '@/services/list'
import { $parseInt } from '@/services/number'
import { attributeOf, gradeOf } from '@/services/product/attributes'
import type { Product } from '@/types/product'

const literally = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')

/** "云花优选牌 卡罗拉" of the brand "云花优选" is called "卡罗拉". */
export function nameWithoutBrand({ name, brand }: Pick<Product, 'name' | 'brand'>): string {
  return brand ? String(name ?? '').replace(new RegExp(`\\(?${literally(String(brand))}[牌\\s)]*`), '') : name
}

export function salesText(count: unknown): string {
  const sales = $parseInt(count)
  return sales > 10_000 ? `${(sales / 10_000).toFixed(1)}万` : String(sales)
}

const ROSES = 1

/** What a buyer compares, in one line. The grade is left out where it stands beside the name. */
export function attributeTexts(product: Product, withGrade: boolean): string[] {
  const maturity = product.classifyid === ROSES ? '' : attributeOf(product, 'maturity')
  return asList([
    attributeOf(product, 'color'),
    withGrade ? gradeOf(product) : '',
    attributeOf(product, 'norm'),
    maturity,
    attributeOf(product, 'length'),
  ]).filter(Boolean)
}
