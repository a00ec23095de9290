import type { Supplier } from '@/types/product/product'

export const NO_RATING = '暂无评分'

/** How many buyers are content with a supplier: "98.50%". Deliveries by the hour are not rated: "". */
export function satisfactionOf(supplier: Supplier | null | undefined): string {
  const { hours, is_new, satisfaction } = supplier ?? {}
  if (hours) return ''
  if (is_new || !Number(satisfaction)) return NO_RATING
  return Number(satisfaction) === 100 ? '100%' : `${Number(satisfaction).toFixed(2)}%`
}
