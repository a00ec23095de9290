import type { AttributeName } from '@/types/product/product'
import type { Attributes } from '@/types/sites/desk.api'

/** Those of the named properties that a flower has, in that order. */
export const attributesText = (attribute: Attributes | undefined, names: AttributeName[], between = ' '): string =>
  names
    .map((name) => attribute?.[name]?.value)
    .filter(Boolean)
    .join(between)
