/*
 * Turns the claims stored on order items into a list, numbers them, words the supplier's offer and
 * takes back open ones. An item has room for two claims, aftersales and secaftersales, which count
 * as types 1 and 2. claimsOf returns each list entry together with the stored objects behind it,
 * so that a caller can find a claim by its entry and then change it in place.
 */
import { formatMoney } from '../../src/services/format/money'
import { formatDate } from '../../src/services/format/time'
import type { AftersalesMessage } from '../../src/types/claims/claim.api'
import type { AftersalesEntry } from '../../src/types/orders/order.api'
import { now } from '../core/clock'
import { Refusal } from '../core/handlers'
import type { FiledClaim, StoredBigOrder, StoredItem, StoredOrder } from '../orders/stored-order'

interface Filed {
  big: StoredBigOrder
  order: StoredOrder
  claim: FiledClaim
  entry: AftersalesEntry
}

/** All claims on a user's orders, as the list of claims tells of them, the newest first. */
export function claimsOf(bigOrders: StoredBigOrder[]): Filed[] {
  // The position in the pair plus one becomes the claim type, and an absent claim gives an empty
  // array that flatMap drops.
  const filed = bigOrders.flatMap((big) =>
    big.orders.flatMap((order) =>
      order.items.flatMap((item) =>
        [item.aftersales, item.secaftersales].flatMap((claim, at) =>
          claim ? [{ big, order, claim, entry: entryOf(order, item, claim, at + 1) }] : [],
        ),
      ),
    ),
  )
  return filed.sort((a, b) => b.claim.created.timestamp - a.claim.created.timestamp)
}

/**
 * The last digit holds the type: item 57 has 571 for its first claim and 572 for its second.
 */
export const claimIdOf = ({ id }: StoredItem, type: unknown): number => id * 10 + (Number(type) === 2 ? 2 : 1)

export const offerMessage = ({ supplier }: StoredOrder, offer: number, at = now()): AftersalesMessage => ({
  genre: 'supplier',
  name: supplier?.name,
  time: formatDate(new Date(at), 'yyyy-MM-dd hh:mm:ss'),
  text: `实在抱歉，给您添麻烦了。我们核对过了，愿意赔付${formatMoney(offer)}元，同意后直接退到您的余额。`,
})

const entryOf = ({ id, supplier }: StoredOrder, item: StoredItem, claim: FiledClaim, aftersalestype: number): AftersalesEntry => ({
  id: claimIdOf(item, aftersalestype),
  supplier,
  status: claim.status ? '已处理' : '处理中',
  product: { name: item.name, images: item.image },
  orderitem: { id: item.id, attr: item.attribute, price: item.price, quantity: item.quantity, sumprice: item.sumprice },

  order: { id },
  quantity: claim.quantity,
  created: claim.created,
  data: { expect: claim.expect },
  aftersalereason: claim.aftersalereason,
  uservalue: claim.uservalue,
  handled: claim.handled ?? null,
  aftersalestype,
})

/** Takes back the claim on a line that is still being handled. */
export function cancelClaim(order: StoredOrder, item: StoredItem): void {
  // The second claim is tried first. Comparing with 0 spares handled claims, and a line without an
  // open claim ends in the refusal.
  if (item.secaftersales?.status === 0) delete item.secaftersales
  else if (item.aftersales?.status === 0) delete item.aftersales
  else throw new Refusal('售后已经处理，不能取消了')
  // Any remaining claim, handled or not, on any line of the order keeps the mark.
  if (!order.items.some(({ aftersales, secaftersales }) => aftersales ?? secaftersales)) delete order.aftersales_id
}
