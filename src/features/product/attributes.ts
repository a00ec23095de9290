import type { AttributeName, Product } from '@/types/product/product'

/** The text of one of a flower's properties; "" when the record has none. */
export const attributeOf = (product: Product, name: AttributeName): string => product.attribute?.[name]?.value ?? ''

export const gradeOf = (product: Product): string => attributeOf(product, 'level') && `${attributeOf(product, 'level')}级`
