import type { LinkedProduct } from '@/types/social/post'

const kindOf = ({ supplier, shopseller }: LinkedProduct) => (supplier ? 'flowers' : shopseller ? 'supplies' : undefined)

/** Each product once, and all of the kind that comes first; `mixed` when another kind had to go. */
export function ofOneKind(products: LinkedProduct[]): { kept: LinkedProduct[]; mixed: boolean } {
  const single = products.filter(({ id }, at) => products.findIndex((other) => other.id === id) === at)
  const kind = single.map(kindOf).find(Boolean)
  const kept = single.filter((product) => (kindOf(product) ?? kind) === kind)
  return { kept, mixed: kept.length < single.length }
}
