import { asList } from '@/services/list'
import { $parseInt } from '@/services/number'
import { attributeOf, gradeOf } from '@/services/product/attributes'
import type { Product } from '@/types/product'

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
