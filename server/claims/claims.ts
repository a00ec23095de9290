import type { AftersalesEntry } from '../../src/types/orders/order.api'
import { Refusal } from '../core/handlers'
import type { FiledClaim, StoredBigOrder, StoredItem, StoredOrder } from '../orders/orders'

interface Filed {
  big: StoredBigOrder
  claim: FiledClaim
  entry: AftersalesEntry
}

/** All claims on a user's orders, as the list of claims tells of them, the newest first. */
export function claimsOf(bigOrders: StoredBigOrder[]): Filed[] {
  const filed = bigOrders.flatMap((big) =>
    big.orders.flatMap((order) =>
      order.items.flatMap((item) =>
        [item.aftersales, item.secaftersales].flatMap((claim, at) =>
          claim ? [{ big, claim, entry: entryOf(order, item, claim, at + 1) }] : [],
        ),
      ),
    ),
  )
  return filed.sort((a, b) => b.claim.created.timestamp - a.claim.created.timestamp)
}

const entryOf = ({ id, supplier }: StoredOrder, item: StoredItem, claim: FiledClaim, aftersalestype: number): AftersalesEntry => ({
  ...{
    id: item.id * 10 + aftersalestype,
    supplier,
    status: claim.status ? '已处理' : '处理中',
    product: { name: item.name, images: item.image },
  },
  orderitem: { id: item.id, attr: item.attribute, price: item.price, quantity: item.quantity, sumprice: item.sumprice },
  ...{
    order: { id },
    quantity: claim.quantity,
    created: claim.created,
    data: { expect: claim.expect },
    aftersalereason: claim.aftersalereason,
  },
  ...{ uservalue: claim.uservalue, handled: claim.status ? claim.created : null, aftersalestype },
})

/** Takes back the claim on a line that is still being handled. */
export function cancelClaim(order: StoredOrder, item: StoredItem): void {
  if (item.secaftersales?.status === 0) delete item.secaftersales
  else if (item.aftersales?.status === 0) delete item.aftersales
  else throw new Refusal('售后已经处理，不能取消了')
  if (!order.items.some(({ aftersales, secaftersales }) => aftersales ?? secaftersales)) delete order.aftersales_id
}
