import { networkState } from '@/runtime/network'
import { APP, type Actor } from '@/runtime/pages'
import type { ApiName, ApiRequest } from '@/types/contract'

/**
 * The acts that give away goods, money or paper once more each time they arrive, and what each is about: one that shares
 * none of it is another. Nothing where a request may arrive twice. What the server refuses the second time, and what only
 * lies there twice, is none of them.
 */
const REPEATING: { [N in ApiName]?: (request: ApiRequest<N>) => unknown[] | false | undefined } = {
  'user/addShopCart': ({ autoadd, product_id, itemtype }) => autoadd && [`${product_id} ${itemtype}`],
  'shop/addShopCart': ({ autoadd, product_id, sku }) => autoadd && [`${product_id} ${sku}`],
  'shop/addShopCarts': ({ itemsjson }) => [itemsjson],
  'mall/addPurchase': ({ form, isadd }) => isadd && [form.fkey],
  'mall/doFastPurchase': ({ puid, action }) => action === 'export' && [puid],
  'user/doBatchStockOrder': ({ items }) => items.map(({ itemid }) => itemid),
  // a new product of one's own, whose stock would be on sale twice
  'trans/editTransferItem': (form) =>
    !('action' in form) && !form.pproduct && !form.id && [`${form.pproduct_id} ${JSON.stringify(form.attribute)}`],
  'sup/bindDMProduct': ({ srcpid, dstpid }) => !dstpid && [srcpid],
  'trans/doOrderAction': ({ oid, action }) => action === 'copy' && [oid],
  'sup/createSupCoupon': ({ form }) => [JSON.stringify(form)],
  'shop/createSupCoupon': ({ form }) => [JSON.stringify(form)],
  'user/makeCouponPacketV2': ({ items }) => items.map(({ cid }) => cid),
  'pickup/printOrder': ({ boid }) => [boid],
  'pickup/printAllOrders': ({ bodate }) => [bodate],
}

/** Acts without an answer, by the page that sent them. */
const unanswered = new WeakMap<object, Set<string>>()

export interface Repeat {
  /** the same has been sent before, and may have been done */
  isOpen: boolean
  settle(hasAnswer: boolean): void
}

/** What is known of earlier sends of the same; nothing for what may be sent again. */
export function repeatOf(by: Actor, name: ApiName, request: object = {}): Repeat | undefined {
  const about = (REPEATING[name] as ((request: object) => unknown[] | false | undefined) | undefined)?.(request)
  if (!about) return undefined
  const sender = by.page ?? APP
  const acts = unanswered.get(sender) ?? new Set()
  unanswered.set(sender, acts)
  const parts = about.map((part) => `${name} ${part}`)
  // without a network nothing leaves the phone
  const { isConnected } = networkState()
  return {
    isOpen: parts.some((part) => acts.has(part)),
    settle(hasAnswer) {
      for (const part of parts) {
        if (hasAnswer) acts.delete(part)
        else if (isConnected) acts.add(part)
      }
    },
  }
}
