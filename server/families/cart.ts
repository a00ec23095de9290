/*
 * Puts a product on the signed-in user's list and answers the resulting line with the list's
 * count. An unknown kind is refused while the arguments are worked out, before putOnList runs.
 */
import { ITEM_TYPES, type ItemType } from '../../src/types/product'
import { Refusal, signedIn, type Family } from '../family'
import { listCount, putOnList } from '../market'

/** A kind comes by its name; lists that hand on a record's code are understood too. */
function kindOf(itemtype: unknown): ItemType {
  // Whether the key or the value of ITEM_TYPES matches, the result is the key.
  const kind = (Object.keys(ITEM_TYPES) as ItemType[]).find((name) => name === itemtype || ITEM_TYPES[name] === itemtype)
  if (!kind) throw new Refusal('未知的商品类型')
  return kind
}

export const cart: Family = {
  'user/addShopCart': (request, context) => {
    const account = signedIn(context)
    const { id, quantity, price } = putOnList(
      context.world,
      account,
      request.product_id,
      Number(request.quantity),
      kindOf(request.itemtype),
      !!request.autoadd,
    )
    // Counted after putOnList, so that this addition is included.
    return { item: { id, quantity, price }, cartinfo: listCount(context.world, account) }
  },
}
