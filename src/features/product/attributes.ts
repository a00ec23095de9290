import type { AttributeName, Product } from '@/types/product/product'

/** The text of one of a flower's properties; "" when the record has none. */
export const attributeOf = (product: Product, name: AttributeName): string => product.attribute?.[name]?.value ?? ''

export const gradeOf = (product: Product): string => attributeOf(product, 'level') && `${attributeOf(product, 'level')}级`

/** The texts of those properties that a flower has, in one line. */
export const attributeLine = (
  flower: { attribute?: Partial<Record<AttributeName, { value?: string } | null>> | null } | null | undefined,
  names: AttributeName[] = ['color', 'level', 'norm', 'maturity', 'length'],
  between = ' ',
): string => names.flatMap((name) => flower?.attribute?.[name]?.value || []).join(between)
