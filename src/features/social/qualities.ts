import type { AttributeName } from '@/types/product/product'

const NAMES: AttributeName[] = ['color', 'level', 'norm', 'maturity', 'length']

/** The five qualities of a flower in one line, from records or from plain texts. */
export const qualitiesOf = (attributes: Partial<Record<AttributeName, { value: string } | string>> | null | undefined): string =>
  NAMES.map((name) => attributes?.[name])
    .map((quality) => (typeof quality === 'object' ? quality?.value : quality))
    .filter(Boolean)
    .join(' ')
