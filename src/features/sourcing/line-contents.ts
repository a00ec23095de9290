import type { AttributeRecord, DemandItem } from '@/types/sourcing/demand'

interface Contents {
  /** its id */
  variety: unknown
  attribute: Partial<AttributeRecord>
  quantity: unknown
  remark?: string | null
}

/** What a demand line says, in a text that is the same for one that is sent and one that is loaded. */
export function contentsOf({ variety, attribute, quantity, remark }: Contents): string {
  const set = Object.entries(attribute).filter(([, id]) => Number(id))
  return JSON.stringify([Number(variety), set.map(([name, id]) => `${name} ${id}`).sort(), Number(quantity), remark ?? ''])
}

export const contentsOfItem = ({ product, quantity, remark }: Pick<DemandItem, 'product' | 'quantity' | 'remark'>): string =>
  contentsOf({
    variety: product?.pproduct?.id,
    attribute: Object.fromEntries(Object.entries(product?.attribute ?? {}).map(([name, entry]) => [`${name}_id`, entry?.id])),
    quantity,
    remark,
  })
