const tagOf = (value: string) => `[${value}]`

export const hasBrand = (brands: string | null, value: string): boolean => !!brands?.includes(tagOf(value))

/** Adds a tag, or takes it out with one comma beside it; whatever else the text holds stays as it is. */
export function toggleBrand(brands: string | null, value: string): string {
  const tag = tagOf(value)
  if (!brands?.includes(tag)) return brands ? `${brands},${tag}` : tag
  return brands.replace(`,${tag},`, ',').replace(`,${tag}`, '').replace(`${tag},`, '').replace(tag, '')
}
