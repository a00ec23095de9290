import { CATEGORY_IDS } from '@/services/config/records'
import { asList } from '@/services/format/list'
import { $parseInt } from '@/services/format/number'
import type { Product } from '@/types/product/product'
import { attributeOf, gradeOf } from './attributes'

export function salesText(count: unknown): string {
  const sales = $parseInt(count)
  return sales > 10_000 ? `${(sales / 10_000).toFixed(1)}万` : String(sales)
}

/** What a buyer compares, in one line. The grade is left out where it stands beside the name. */
export function attributeTexts(product: Product, withGrade: boolean): string[] {
  const maturity = product.classifyid === CATEGORY_IDS.roses ? '' : attributeOf(product, 'maturity')
  return asList([
    attributeOf(product, 'color'),
    withGrade ? gradeOf(product) : '',
    attributeOf(product, 'norm'),
    maturity,
    attributeOf(product, 'length'),
  ]).filter(Boolean)
}
