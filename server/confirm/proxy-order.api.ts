/*
 * Lets staff keep a checkout under a key, and lets whoever opens that key take the goods onto
 * their own purchase list. The key from the first call is what the second one looks up; takeOver
 * then answers the new row ids.
 */
import { ITEM_TYPES, type CartRow } from '../../src/types/product/product'
import { handle, Refusal, signedIn } from '../core/handlers'
import { purchaseList, type ListRow } from '../product/products'
import { keepForCustomer } from './place-order'
import { proxyOrderOf } from './proxy-orders'

/** The chosen goods take the place of the same ones on a list, at the prices that staff have set. */
function takeOver(list: ReturnType<typeof purchaseList>, chosen: CartRow[]): number[] {
  const isChosen = (row: ListRow) => chosen.some(({ product_id, itemtype }) => product_id === row.product_id && itemtype === row.itemtype)
  // Copies the rows under ids from this list's own counter: with lastId at 7, two rows become 8
  // and 9, and the kept order's rows keep theirs.
  const rows = chosen.map((row) => ({ ...row, id: ++list.lastId }))
  list.rows = [...list.rows.filter((row) => !isChosen(row)), ...rows]
  return rows.map(({ id }) => id)
}

handle({
  'mall/doMakeOrderPfm': ({ cids, ...request }, context) => {
    const account = signedIn(context)
    if (!account.user.makeorder) throw new Refusal('没有代客下单权限')
    return keepForCustomer(context, account, { ...request, cartids: cids }, 'collects')
  },
  'mall/confirmMakeorder': ({ key }, { device }) => {
    const { rows, whid, paid, telphone, remarks } = proxyOrderOf(key) ?? {}
    if (!rows || paid) throw new Refusal('代客订单不存在或已失效')
    // Without an account there is no list to fill, so only the noted phone is answered.
    if (!device.account) return { telphone }
    return {
      whid,
      zrid: rows.some(({ itemtype }) => itemtype === ITEM_TYPES.collects) ? 'collects' : '',
      cids: takeOver(purchaseList(device, device.account), rows).join(','),
      otherinfo: remarks ? key : undefined,
    }
  },
})
