import { leastQuantity } from '@/features/product/bounds'
import { asList } from '@/services/format/list'
import type { CartData, CartGroup, CartLine } from '@/types/purchase-list/cart'
import type { Goods } from './selection'

const lineFrom = (line: CartLine): CartLine => ({ ...line, quantity: line.quantity ?? leastQuantity(line.product) })

const groupFrom = (group: CartGroup): CartGroup => ({
  ...group,
  items: asList(group.items)
    .filter(({ product }) => !!product)
    .map(lineFrom),
  prorders: asList(group.prorders),
})

/** What a reply lists. A line without a quantity has the least one; records that lack their subject are left out. */
export const goodsFrom = ({ cartgroups, prorderssystem }: CartData): Goods => ({
  groups: asList(cartgroups)
    .filter(({ supplier }) => !!supplier)
    .map(groupFrom),
  platform: asList(prorderssystem),
})
